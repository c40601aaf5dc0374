// How far a child has come, for each difficulty.
#pragma once
#include "engine/storage/Json.h"
#include <map>

namespace engine {
class JsonMembers;
}

namespace blocks {

struct UserProgressDifficultyData {
    void Describe(engine::JsonMembers& members);
    void Complete(int levelIdx);
    bool AllCompleted(int levelCount) const { return MaxLevelIdx >= levelCount - 1; }
    // Brings a stored record in line with a level list, and draws slot ids anew unless there is a known one for each level.
    void Mend(int levelCount, const std::vector<std::string>& slotIds);

    int LastCompletedLevelIdx = -1;
    int MaxLevelIdx = -1; // all up to it are completed, and the next is open
    std::vector<std::string> SlotIds;
};

struct UserProgressData {
    void Describe(engine::JsonMembers& members);

    std::map<std::string, UserProgressDifficultyData> progressByDifficulty;
    engine::Json currentDifficulty = engine::Json::Members(); // stored records have it; the host says which one is played
};

}
