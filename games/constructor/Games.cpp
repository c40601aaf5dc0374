/*
 * Offers the constructor as a single game and hands AddComponents along with it, the function
 * through which the component types the game needs are registered, the shared ones first and then
 * those of this folder.
 */
#include "games/constructor/Games.h"
#include "engine/scene/Components.h"
#include "games/constructor/ColorMushroom.h"
#include "games/constructor/EndAnimation.h"
#include "games/constructor/GameLoop.h"
#include "games/constructor/GameRoot.h"
#include "games/constructor/MapController.h"
#include "games/shared/Shared.h"

namespace constructor {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<GameRoot, MapController, MapIsland, RockSpawner>();
    components.Add<GameLoop, ColorMushroom, EndAnimation>();
}

std::vector<kit::Game> Games() {
    return {{"constructor-cindral", shared::Folders("constructor"), "ConstructorRoot", "Constructor/mock_dto", AddComponents}};
}

}
