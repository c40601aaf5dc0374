// What the host keeps for a child.
#pragma once
#include <vector>

namespace engine {
class JsonMembers;
}

namespace shapes {

struct GameProgressLevel {
    void Describe(engine::JsonMembers& members);

    int idx = 0, plays = 0;
};

struct GameProgress {
    void Describe(engine::JsonMembers& members);

    bool IsLevelPlayed(int level) const;
    // Says whether that was the first time.
    bool MarkLevelAsPlayed(int level);

    int gameVersion = 1;
    int lastPlayedLevelIdx = -1;
    int lastUnlockedSector = -1;  // the fog has lifted from it
    bool firstGameLaunch = true;  // the map has not greeted the child yet
    int fullCycles = 0;           // how often the last house was built
    int metaScreenIterations = 0; // how often any was
    std::vector<GameProgressLevel> levels;
};

}
