/*
 * Records which levels were played and how often, and names the members under which that is stored
 * as JSON.
 */
#include "games/shapes/GameProgress.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;

namespace shapes {

void GameProgressLevel::Describe(JsonMembers& members) {
    members("idx", idx);
    members("plays", plays);
}

void GameProgress::Describe(JsonMembers& members) {
    members("gameVersion", gameVersion);
    members("lastPlayedLevelIdx", lastPlayedLevelIdx);
    members("lastUnlockedSector", lastUnlockedSector);
    members("firstGameLaunch", firstGameLaunch);
    members("fullCycles", fullCycles);
    members("metaScreenIterations", metaScreenIterations);
    members("levels", levels);
}

bool GameProgress::IsLevelPlayed(int level) const {
    return std::ranges::count(levels, level, &GameProgressLevel::idx) > 0;
}

bool GameProgress::MarkLevelAsPlayed(int level) {
    lastPlayedLevelIdx = level;
    // Asked before the entry is added, or no level would count as first.
    const bool first = !IsLevelPlayed(level);
    if (first) levels.push_back({.idx = level});
    // A new entry starts with 0 plays and gets its first here, like a repeated one.
    for (GameProgressLevel& one : levels) one.plays += one.idx == level;
    return first;
}

}
