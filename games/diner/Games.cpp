/*
 * Gives the kit the single entry that describes the restaurant: its name, folders, root scene,
 * data path and the function that registers its components.
 */
#include "games/diner/Games.h"
#include "engine/scene/Components.h"
#include "games/diner/GameRoot.h"
#include "games/diner/MoneyPig.h"
#include "games/diner/Neon.h"
#include "games/diner/menu/MapController.h"
#include "games/diner/restaurant/Decor.h"
#include "games/diner/restaurant/GameLoop.h"
#include "games/diner/restaurant/Gravik.h"
#include "games/diner/restaurant/Tutorial.h"
#include "games/diner/restaurant/VictoryScreen.h"
#include "games/shared/Shared.h"

namespace diner {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<GameRoot, MoneyPig, Neon, MapController, MapItem>();
    // A new component class of this game belongs in these lists, beside the shared ones added
    // above.
    components.Add<GameLoop, Customer, Table, Dish, Gravik, Tutorial, VictoryScreen, CounterDoor, Seagull, WetFloor>();
}

std::vector<kit::Game> Games() {
    return {{"diner", shared::Folders("diner"), "Diner_RootScene", "diner/mock_dto", AddComponents}};
}

}
