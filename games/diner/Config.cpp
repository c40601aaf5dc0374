/*
 * Maps the tuning and the dish catalogue to their JSON members, and shifts the tuning as customers
 * leave. Streak counts departures of one kind and, at the level's threshold, has three adaptive
 * values take one step each.
 */
#include "games/diner/Config.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;

namespace diner {

void Adaptive::Describe(JsonMembers& members, const std::string& name) {
    members(name, value);
    members(name + "Min", min);
    members(name + "Max", max);
    members(name + "SuccessDelta", successDelta);
    members(name + "FailDelta", failDelta);
}

void Adaptive::Adapt(bool success) {
    // Needs min <= max. With value 3, bounds 1.5 to 4 and a fail delta of -2, the sum 1 is raised
    // to 1.5.
    value = std::clamp(value + (success ? successDelta : failDelta), min, max);
}

void LevelConfig::Describe(JsonMembers& members) {
    members("maxCoins", maxCoins);
    members("tutorialDelay", tutorialDelay);
    members("levelDuration", levelDuration);
    members("customerEatDuration", customerEatDuration);
    members("customerThinkDuration", customerThinkDuration);
    members("phaseDurations", phaseDurations);
    members("customerSpawnInterval", customerSpawnInterval);
    members("seagullSpawnInterval", seagullSpawnInterval);
    members("customerFailCount", customerFailCount);
    members("customerSuccessCount", customerSuccessCount);
    menuLenght.Describe(members, "menuLenght");
    dishSpeed.Describe(members, "dishSpeed");
    dishSpawnInterval.Describe(members, "dishSpawnInterval");
}

void Streak::Count(bool served, LevelConfig& level) {
    if (std::exchange(ofServed, served) != served) length = 0;
    // With a success count of 3, the third served customer in a row passes this line; the length
    // then returns to zero, so the next step takes three more.
    if (float(++length) < (served ? level.customerSuccessCount : level.customerFailCount)) return;
    length = 0;
    for (Adaptive* one : {&level.menuLenght, &level.dishSpeed, &level.dishSpawnInterval}) one->Adapt(served);
}

void DishConfig::Describe(JsonMembers& members) {
    members("idx", idx);
    members("price", price);
    members("name", name);
}

void GameConfig::Describe(JsonMembers& members) {
    members("levels", levels);
    members("dishes", dishes);
}

}
