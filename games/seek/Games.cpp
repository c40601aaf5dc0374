/*
 * Describes the two brands to the kit as separate games. They share the component list and the
 * mock data and differ in name, folders and root scene; what else sets them apart comes from their
 * resources, Brand among them.
 */
#include "games/seek/Games.h"
#include "engine/scene/Components.h"
#include "games/seek/GameRoot.h"
#include "games/seek/level/Character.h"
#include "games/seek/level/DecorationsSwitcher.h"
#include "games/seek/level/GravikController.h"
#include "games/seek/level/Icons.h"
#include "games/seek/level/LevelController.h"
#include "games/seek/level/LevelScrollController.h"
#include "games/seek/level/LevelTutorialController.h"
#include "games/seek/map/BookController.h"
#include "games/seek/tools/ImageContiniousEnabler.h"
#include "games/seek/tools/SearchController.h"
#include "games/shared/Shared.h"

namespace seek {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<GameRoot, BookController, PageController, TileController>();
    components.Add<LevelController, LevelScrollController, LevelTutorialController, DecorationsSwitcher, GravikController>();
    components.Add<Hideout, Character, CharacterIconsDisplayer, LevelProgressBar>();
    components.Add<SearchTool, SearchToolPanel, SearchController, ImageContiniousEnabler>();
}

// Both brands ask for the same paths; what a brand has of its own is found first.
static std::vector<std::string> FoldersOf(const std::string& brand) {
    std::vector<std::string> folders = shared::Folders("seek");
    // It goes to the front because folders are searched in order; at the end, a shared file with
    // the same path would win.
    folders.insert(folders.begin(), "games/seek/resources/brands/" + brand);
    return folders;
}

std::vector<kit::Game> Games() {
    // The order counts: the tests choose a brand by its position, 0 for kovinks and 1 for pomko.
    return {{"ko-ko-kovinks", FoldersOf("kovinks"), "KovinksRoot", "Kovinks/mock_dto", AddComponents},
            {"po-po-pomko", FoldersOf("pomko"), "PomkoRoot", "Kovinks/mock_dto", AddComponents}};
}

}
