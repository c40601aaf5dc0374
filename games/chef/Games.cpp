#include "games/chef/Games.h"
#include "engine/scene/Components.h"
#include "games/chef/GameRoot.h"
#include "games/chef/level/BurgerHero.h"
#include "games/chef/level/GameLoop.h"
#include "games/chef/level/IndicatorPanel.h"
#include "games/chef/level/Ingredient.h"
#include "games/chef/map/MapController.h"
#include "games/chef/map/MapDecoration.h"
#include "games/shared/Shared.h"

namespace chef {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<GameRoot>();
    components.Add<GameLoop, BurgerHero, Ingredient, Spider, IndicatorPanel>();
    components.Add<MapController, MapItem, MapDecoration>();
}

std::vector<kit::Game> Games() {
    return {{"gravikchef", shared::Folders("chef"), "GravikChef_2_0_RootScene", "gravikchef/mock_dto", AddComponents}};
}

}
