/*
 * Describes the map to the kit as one game, with its folders, its scene and the function that
 * registers its components.
 */
#include "games/gamemap/Games.h"
#include "engine/scene/Components.h"
#include "games/gamemap/GameRoot.h"
#include "games/gamemap/scene/MapController.h"
#include "games/gamemap/scene/MapGravikNavigator.h"
#include "games/gamemap/scene/MapItem.h"
#include "games/gamemap/scene/Scenery.h"
#include "games/shared/Shared.h"

namespace gamemap {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<GameRoot, MapController, MapItem, MapGravikNavigator, FarWaveAnimator, YSortableDisplayObject>();
}

// The map's tests take the front entry, so the map must stay first.
std::vector<kit::Game> Games() {
    return {{"game-map", shared::Folders("gamemap"), "GameMap_RootsScene", "GameMap/mock_dto", AddComponents}};
}

}
