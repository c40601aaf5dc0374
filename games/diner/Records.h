// What the host keeps for the restaurant, and what analytics learn of it.
#pragma once
#include "kit/Analytics.h"
#include "kit/GameProgress.h"

namespace diner {

struct DishConfig;

struct GameProgressDish {
    void Describe(engine::JsonMembers& members);

    int idx = 0;
    bool purchased = false;
};

struct DinerProgressData {
    void Describe(engine::JsonMembers& members);
    bool IsDishPurchased(const DishConfig& dish) const;
    void MarkDishAsPurchased(int idx);

    int gameVersion = 1;
    bool metaTutorialPlayed = false, levelTutorialPlayed = false;
    int money = 0, metaScreenIterations = 0, GravikFed = 0, analyticsCoinsAll = 0;
    bool soldOut = false;
    std::vector<GameProgressDish> dishes;
};

struct DinerAnalyticProperties {
    void Describe(engine::JsonMembers& members);

    int PenguinOmissions = 0, FoodOmissions = 0, CoinsGame = 0, CoinsAll = 0, GravikFed = 0, GameMetaScreenIterationNum = 0;
    bool AllLevelsCompleted = false;
};

using DinerProgress = kit::GameProgress<DinerProgressData>;
using DinerAnalytics = kit::Analytics<DinerAnalyticProperties>;

}
