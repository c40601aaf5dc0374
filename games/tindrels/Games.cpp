/*
 * Describes the game to the kit as a single entry: its name, folders, root scene, mock record and
 * the function that registers components, the shared ones first and then the game's own.
 */
#include "games/tindrels/Games.h"
#include "engine/scene/Components.h"
#include "games/shared/Shared.h"
#include "games/tindrels/GameRoot.h"
#include "games/tindrels/NavigationController.h"

namespace tindrels {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<GameRoot, NavigationController, MapController, MapItemView>();
    components.Add<CutsceneController, Doors, VictoryController, GameEndViewController>();
    components.Add<GameController, LevelView, GameNodeView, LineView, HeroViewController>();
}

std::vector<kit::Game> Games() {
    return {{"tindrels", shared::Folders("tindrels"), "Tindrels_RootScene", "Tindrels/mock_dto", AddComponents}};
}

}
