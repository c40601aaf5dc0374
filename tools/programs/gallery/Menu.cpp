/*
 * Builds a tile for each exhibit's name and switches between that page and one exhibit at a time.
 * A tapped tile opens a scope and loads the exhibit's scene into it; ending the scope brings the
 * page back. The reference to the scope also tells the back key whether to return to the page or
 * to quit.
 */
#include "tools/programs/gallery/Menu.h"
#include "engine/base/Strings.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Panel.h"
#include "engine/canvas/TextField.h"
#include "engine/scene/Settings.h"
#include "tools/programs/gallery/Gallery.h"

using namespace engine;

namespace gallery {

void Menu::Settings(SettingList& list) {
    list("page", page)("tiles", tiles)("backButton", backButton)("tile", tile)("pictures", pictures)("colors", colors);
    list.Operation("Back", [this] { Back(); });
}

void Menu::Created() {
    object->KeepAcrossScenes(); // an exhibit may load another scene
    for (std::size_t place = 0; const std::string& name : Exhibits()) AddTile(name, place++);
    Engine::Current().Get<Input>().keyPressed.Subscribe(*this, &Menu::OnKey);
}

void Menu::AddTile(const std::string& name, std::size_t place) {
    Object& made = tiles->Add(tile);
    made.name = name;
    made.Get<Panel>().fill = colors[place % colors.size()];
    made.FindBelow<Image>()->sprite = pictures[place % pictures.size()];
    // "text-card" becomes "T" and "ext card", so the tile reads "Text card".
    made.FindBelow<Label>()->text = ToUpper(Substring(name, 0, 1)) + Replace(Substring(name, 1), "-", " ");
    made.Get<Button>().clicked.Subscribe(*this, [this, name] { Show(name); });
}

void Menu::Show(const std::string& name) {
    // Ends an exhibit that is still open. It also shows the page, so the page can be hidden only
    // after it.
    Back();
    page->SetActive(false);
    backButton->SetActive(true);
    exhibit = OpenScope(Engine::Current());
    exhibit->AddScene("exhibits/" + name);
}

void Menu::Back() {
    // Nothing here clears the reference, so OnKey counts on it testing false once its scope has
    // ended.
    if (exhibit) exhibit->End();
    page->SetActive(true);
    backButton->SetActive(false);
}

void Menu::OnKey(Key key) {
    const bool typing = std::ranges::any_of(FindAllInScene<TextField>(), [](const auto& field) { return field->Editing(); });
    if (key != Key::Back || typing) return;
    if (exhibit) Back();
    else Engine::Current().Quit();
}

}
