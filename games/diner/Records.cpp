#include "games/diner/Records.h"
#include "games/diner/Config.h"

using namespace engine;

namespace diner {

void GameProgressDish::Describe(JsonMembers& members) {
    members("idx", idx);
    members("purchased", purchased);
}

void DinerProgressData::Describe(JsonMembers& members) {
    members("gameVersion", gameVersion);
    members("metaTutorialPlayed", metaTutorialPlayed);
    members("levelTutorialPlayed", levelTutorialPlayed);
    members("money", money);
    members("metaScreenIterations", metaScreenIterations);
    members("GravikFed", GravikFed);
    members("analyticsCoinsAll", analyticsCoinsAll);
    members("soldOut", soldOut);
    members("dishes", dishes);
}

bool DinerProgressData::IsDishPurchased(const DishConfig& dish) const {
    const auto entry = std::ranges::find(dishes, dish.idx, &GameProgressDish::idx);
    return dish.price == 0 || (entry != dishes.end() && entry->purchased);
}

void DinerProgressData::MarkDishAsPurchased(int idx) {
    if (std::ranges::count(dishes, idx, &GameProgressDish::idx) == 0) dishes.push_back({idx});
    for (GameProgressDish& entry : dishes)
        if (entry.idx == idx) entry.purchased = true;
}

void DinerAnalyticProperties::Describe(JsonMembers& members) {
    members("PenguinOmissions", PenguinOmissions);
    members("FoodOmissions", FoodOmissions);
    members("CoinsGame", CoinsGame);
    members("CoinsAll", CoinsAll);
    members("GravikFed", GravikFed);
    members("GameMetaScreenIterationNum", GameMetaScreenIterationNum);
    members("AllLevelsCompleted", AllLevelsCompleted);
}

}
