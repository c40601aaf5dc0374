// What the host keeps for a child, and what the packaged files say of a level.
#pragma once
#include "engine/storage/JsonRecord.h"

namespace mirror {

struct PlayerProgressData {
    void Describe(engine::JsonMembers& members) {
        members("Version", Version);
        members("CurrentLevelIndex", CurrentLevelIndex);
        members("RunCount", RunCount);
    }
    // A replay changes nothing.
    void UpdateProgress(int levelIndex) { CurrentLevelIndex += levelIndex == CurrentLevelIndex; }

    std::optional<std::string> Version;
    int CurrentLevelIndex = 0, RunCount = 0;
};

// From the map's grid.
struct LevelPointCfg {
    int LevelIndex = 0;
    int ImageIndex = 0;       // its location
    int IntroSoundIndex = -1; // below 0: nothing is said
};

struct LevelConfig {
    void Describe(engine::JsonMembers& members) {
        members("EnemiesCount", EnemiesCount);
        members("EnemyDustAttackDiameter", EnemyDustAttackDiameter);
        members("MinEnemyLiveArea", MinEnemyLiveArea);
        members("MinCleanArea", MinCleanArea);
    }

    int EnemiesCount = 0;
    float EnemyDustAttackDiameter = 0;
    float MinEnemyLiveArea = 0; // a spider leaves when its dust reaches no further than this in any direction
    float MinCleanArea = 0;     // a greater share wins
};

}
