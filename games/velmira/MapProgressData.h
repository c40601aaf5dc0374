// What the building map saves, and which level of the block game comes next.
#pragma once
#include "engine/storage/Json.h"

namespace engine {
class JsonMembers;
}

namespace velmira {

// One launch of the block game.
struct VelmiraBlocksLaunchData {
    void Describe(engine::JsonMembers& members);
    engine::Json GameParams() const;

    std::string Building;
    int Level = 0; // from 1
    std::string Zone;
};

struct MapState {
    void Describe(engine::JsonMembers& members);

    std::vector<std::string> OwnedBuildings; // one for each place at most
};

struct MapProgressData {
    void Describe(engine::JsonMembers& members);
    // After the list's last but two it goes on from the second.
    int NextLevel(int levelCount) const;

    int LevelsCompleted = 0, LastCompletedLevel = 0;
    std::optional<std::string> LastSelectedBuilding;
    std::optional<VelmiraBlocksLaunchData> ExpectedGameCompletion;
    MapState PlayerMapState;
    bool IntroPlayed = false;

    // Only kept.
    bool FirstStart = true, Checkpoint200 = false, Checkpoint300 = false, Checkpoint500 = false, OnboardingTutorialPlayed = false;
    std::vector<int> PlayedLevels;
    std::int64_t MapIterationPlayTime = 0;
};

}
