// The packaged tuning and the catalogue of dishes, and how the tuning follows the child's luck.
#pragma once
#include <string>
#include <vector>

namespace engine {
class JsonMembers;
}

namespace diner {

// A value that moves between two bounds. In the file: NAME, NAMEMin, NAMEMax, NAMESuccessDelta and NAMEFailDelta.
struct Adaptive {
    void Describe(engine::JsonMembers& members, const std::string& name);
    void Adapt(bool success);

    float value = 0, min = 0, max = 0, successDelta = 0, failDelta = 0;
};

struct LevelConfig {
    void Describe(engine::JsonMembers& members);

    float maxCoins = 0, tutorialDelay = 0, levelDuration = 0;
    float customerEatDuration = 0, customerThinkDuration = 0, customerSpawnInterval = 0, seagullSpawnInterval = 0;
    std::vector<float> phaseDurations; // content, annoyed, angry
    float customerFailCount = 0, customerSuccessCount = 0;
    Adaptive menuLenght, dishSpeed, dishSpawnInterval;
};

// Departures of one kind in a row. A run that is long enough makes the level harder, or easier.
class Streak {
public:
    void Count(bool served, LevelConfig& level);

private:
    bool ofServed = false;
    int length = 0;
};

struct DishConfig {
    void Describe(engine::JsonMembers& members);

    int idx = 0, price = 0; // what costs nothing is bought from the start
    std::string name;
};

struct GameConfig {
    void Describe(engine::JsonMembers& members);

    std::vector<LevelConfig> levels; // every level is played with the first
    std::vector<DishConfig> dishes;
};

}
