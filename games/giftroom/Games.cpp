#include "games/giftroom/Games.h"
#include "engine/scene/Components.h"
#include "games/giftroom/GameLoop.h"
#include "games/giftroom/GameRoot.h"
#include "games/giftroom/fridge/FoodView.h"
#include "games/giftroom/fridge/FridgeController.h"
#include "games/giftroom/fridge/FridgeGravikView.h"
#include "games/giftroom/hive/HiveCell.h"
#include "games/giftroom/hive/HiveController.h"
#include "games/giftroom/hive/HiveDetailsView.h"
#include "games/giftroom/room/Characters.h"
#include "games/giftroom/room/GiftView.h"
#include "games/giftroom/room/SpriteButton.h"
#include "games/shared/Shared.h"

namespace giftroom {

static void AddComponents(engine::Components& components) {
    shared::AddSharedComponents(components);
    components.Add<GameRoot, GameLoop, GiftView, GravikView, RoomFlyView, SpriteButton, FanAnimator>();
    components.Add<HiveController, HiveCell, HiveDetailsView, FridgeController, FoodView, FridgeGravikView>();
}

std::vector<kit::Game> Games() {
    return {{"meta-game", shared::Folders("giftroom"), "MetaRootScene", "mock_dto", AddComponents}};
}

}
