/*
 * Hands the digging game over as a list with a single entry, made of its name, folders, root scene
 * and the function that registers its components.
 */
#include "games/dig/Games.h"
#include "engine/scene/Components.h"
#include "games/dig/AppManager.h"
#include "games/dig/CfgManager.h"
#include "games/dig/level/Ball.h"
#include "games/dig/level/BonusTrigger.h"
#include "games/dig/level/Dish.h"
#include "games/dig/level/EntitiesFactory.h"
#include "games/dig/level/FieldCamera.h"
#include "games/dig/level/MainGameManager.h"
#include "games/dig/level/Mill.h"
#include "games/dig/level/ObjectGenerator.h"
#include "games/dig/level/RestartButton.h"
#include "games/dig/level/Shovel.h"
#include "games/dig/map/LevelPoint.h"
#include "games/dig/map/MapController.h"
#include "games/shared/Shared.h"

namespace dig {

// Games() passes this function on without calling it, so nothing is registered until the holder of
// the entry calls it with a registry of its own.
static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<AppManager, CfgManager, MapController, LevelPoint>();
    components.Add<MainGameManager, ObjectGenerator, EntitiesFactory, FieldCamera, Shovel, RestartButton>();
    components.Add<Ball, BonusTrigger, Dish, Mill>();
}

std::vector<kit::Game> Games() {
    return {{"dig", shared::Folders("dig"), "Dig_2_0_RootScene", "mock_dto", AddComponents}};
}

}
