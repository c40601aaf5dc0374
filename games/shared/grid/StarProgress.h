// What the host keeps for a game whose levels are won one after the other, each with up to three stars.
#pragma once
#include "engine/base/Names.h"
#include <map>
#include <string>

namespace engine {
class JsonMembers;
}

namespace shared {

NAMED_ENUM(LevelStatus, none, Passed, Current, NotPassed);

// For a map on which all before the current level counts as passed.
constexpr LevelStatus StatusOf(int level, int current) {
    return level < current ? LevelStatus::Passed : level == current ? LevelStatus::Current : LevelStatus::NotPassed;
}

struct StarProgress {
    void Describe(engine::JsonMembers& members);
    // Winning the current level opens the next; a replay adds stars but takes none away.
    // Any other level is logged and changes nothing.
    void UpdateProgress(int starsCount, int levelIndex);
    // -1 for a level that was never won.
    int StarsOf(int level) const { return levelsProgress.contains(level) ? levelsProgress.at(level) : -1; }

    std::string Version = "default_app_version";
    int CurrentLevelIndex = 0;
    std::map<int, int> levelsProgress;
    int RunCount = 0;
};

}
