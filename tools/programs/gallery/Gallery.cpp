/*
 * Lists the exhibits, builds the scope that their files come from and opens the menu in it. Open
 * registers the components before it adds the menu's scene.
 */
#include "tools/programs/gallery/Gallery.h"
#include "tools/programs/gallery/Menu.h"

using namespace engine;

namespace gallery {

namespace {

constexpr const char* folder = "tools/programs/gallery/resources";
const std::vector<std::string> borrowedPictures{"games/memory/resources", "games/shared/resources"};

}

std::vector<std::string> Exhibits() {
    std::vector<std::string> names;
    for (const std::filesystem::path path : Resources({folder}).List("exhibits", {".json"})) names.push_back(path.filename());
    return names;
}

Scope& OpenScope(Engine& engine) {
    Scope& scope = engine.OpenScope(borrowedPictures);
    // Each SearchFirst goes ahead of what was there, so the gallery's own folder is searched
    // first, then the app's, then the borrowed pictures. Swapping the two lines would change which
    // file wins where names are equal.
    scope.resources.SearchFirst("app/resources");
    scope.resources.SearchFirst(folder);
    return scope;
}

void Open(Engine& engine, const std::string& exhibit) {
    AddComponents(engine.components);
    Menu& menu = OpenScope(engine).AddScene("menu/Menu")->Get<Menu>();
    if (!exhibit.empty()) menu.Show(exhibit);
}

}
