/*
 * Loads a dish by its kind and picks the tuning that fits the child's progress.
 */
#include "games/chef/Dish.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"
#include "games/shared/visit/Lasting.h"

using namespace engine;

namespace chef {

void LevelConfig::Settings(SettingList& list) {
    list("fallingSpeed", fallingSpeed)("spawnInterval", spawnInterval)("density", density)("platesCount", platesCount);
    list("topBunThreshold", topBunThreshold)("topBunFrequency", topBunFrequency);
    list("spiderChance", spiderChance)("spiderAscend", spiderAscend)("spiderDescend", spiderDescend);
}

Dish Dish::Load(Scope& scope, DishKind kind) {
    return LoadRecord<Dish>(scope, "gravikchef/dishes/" + ToLower(NameOf(kind))).value();
}

void Dish::Settings(SettingList& list) {
    list("skin", skin)("startPhrase", startPhrase)("kitchen", kitchen)("top", top)("fillings", fillings);
    list("pieceScale", pieceScale)("levels", levels);
}

Tuning& Tuning::Of(const Dish& dish, int timesCompleted) {
    // With three levels, 5 completed gives index 2, the last. A dish needs at least one level, or
    // the upper bound of clamp falls below the lower.
    const int level = std::clamp(timesCompleted, 0, int(dish.levels.size()) - 1);
    Tuning& tuning = shared::Lasting<Tuning>(dish.skin + std::to_string(level));
    // Filled only while empty, so changed values outlive the next call.
    if (tuning.levelConfigs.empty()) tuning = {dish.levels[level], int(dish.levels[level].size())};
    return tuning;
}

}
