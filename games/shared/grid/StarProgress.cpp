/*
 * Stores a player's progress as JSON and updates it after a win, keeping the best result of each
 * level.
 */
#include "games/shared/grid/StarProgress.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/storage/JsonRecord.h"
#include <algorithm>

using namespace engine;

namespace shared {

void StarProgress::Describe(JsonMembers& members) {
    members("Version", Version).IgnoreNull();
    members("CurrentLevelIndex", CurrentLevelIndex);
    members("levelsProgress", levelsProgress);
    members("RunCount", RunCount);
}

void StarProgress::UpdateProgress(int starsCount, int levelIndex) {
    // Moves on before the stars are stored, so a second win of the same level arrives as a replay
    // and needs its entry in the map.
    if (levelIndex == CurrentLevelIndex) ++CurrentLevelIndex;
    else if (!levelsProgress.contains(levelIndex))
        return LogError(Format("[PlayerProgress.UpdateProgress]passed not current level! "
                               "levelsProgress not contains data for level with index: {0}",
                               levelIndex));
    // An entry that exists is left alone here and raised below: 2 kept and 3 won gives 3, 2 kept
    // and 1 won stays 2.
    int& stars = levelsProgress.try_emplace(levelIndex, starsCount).first->second;
    stars = std::max(stars, starsCount);
}

}
