#include "tools/programs/gallery/Gallery.h"

using namespace engine;

namespace gallery {

namespace {

constexpr const char* folder = "tools/programs/gallery/resources";
constexpr const char* borrowedPictures = "games/memory/resources";

}

std::vector<std::string> Exhibits() {
    std::vector<std::string> names;
    for (const std::filesystem::path path : Resources({folder}).List("exhibits", {".json"})) names.push_back(path.filename());
    return names;
}

void Open(Engine& engine, const std::string& exhibit) {
    AddComponents(engine.components);
    Scope& scope = engine.OpenScope(borrowedPictures);
    scope.resources.SearchFirst(folder);
    scope.AddScene("exhibits/" + (exhibit.empty() ? Exhibits().front() : exhibit));
}

}
