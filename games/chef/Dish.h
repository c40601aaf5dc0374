// What can be cooked: the resources "gravikchef/dishes/burger", "cake" and "waffle". The code calls each of them a burger.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Scope.h"
#include "games/chef/GameProgress.h"

namespace chef {

// The tuning for one burger of a level.
struct LevelConfig {
    void Settings(engine::SettingList& list);

    float fallingSpeed = 2;  // eighths of the view's height a second
    float spawnInterval = 1; // seconds
    int density = 1;         // the most pieces in play at once
    float spiderChance = 0;
    int platesCount = 3;     // at least 3
    int topBunThreshold = 3; // from so many caught pieces on, tops fall too:
    int topBunFrequency = 2; // one in so many
    float spiderAscend = 1;  // seconds of the climb with its loot
    float spiderDescend = 2; // like fallingSpeed
};

struct Dish {
    static Dish Load(engine::Scope& scope, DishKind kind);
    void Settings(engine::SettingList& list);

    std::string skin, startPhrase;
    engine::Sprite kitchen, top;
    std::vector<engine::Sprite> fillings;
    float pieceScale = 1;
    // One after the other as the child finishes them; then the last again and again.
    std::vector<std::vector<LevelConfig>> levels;
};

// One level's tuning. What a developer changes in it lasts while the app runs.
struct Tuning {
    static Tuning& Of(const Dish& dish, int timesCompleted);

    std::vector<LevelConfig> levelConfigs;
    int levelsAmount = 0; // so many of them are played
};

}
