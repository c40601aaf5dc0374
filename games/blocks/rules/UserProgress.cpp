/*
 * Keeps the progress record: Complete enters a win, and Mend repairs a record that does not fit
 * the level list. The names in the Describe methods are the keys of stored records.
 */
#include "games/blocks/rules/UserProgress.h"
#include "engine/base/Random.h"
#include "engine/storage/JsonRecord.h"
#include <algorithm>

namespace blocks {

void UserProgressDifficultyData::Describe(engine::JsonMembers& members) {
    members("LastCompletedLevelIdx", LastCompletedLevelIdx);
    members("MaxLevelIdx", MaxLevelIdx);
    members("SlotIds", SlotIds);
}

void UserProgressDifficultyData::Complete(int levelIdx) {
    // Replaying level 2 after level 5 leaves 2 here and 5 in MaxLevelIdx.
    LastCompletedLevelIdx = levelIdx;
    MaxLevelIdx = std::max(MaxLevelIdx, levelIdx);
}

void UserProgressDifficultyData::Mend(int levelCount, const std::vector<std::string>& slotIds) {
    // This comes first because clamp needs an upper bound of at least -1. With a maximum of 3, a
    // stored last level of 7 becomes 3.
    MaxLevelIdx = std::max(MaxLevelIdx, -1);
    LastCompletedLevelIdx = std::clamp(LastCompletedLevelIdx, -1, MaxLevelIdx);
    const auto known = [&](const std::string& id) { return std::ranges::find(slotIds, id) != slotIds.end(); };
    if (std::ssize(SlotIds) == levelCount && std::ranges::all_of(SlotIds, known)) return;
    // One wrong id or a wrong count redraws the whole list, known ids included, and an id may come
    // up more than once.
    SlotIds.resize(levelCount);
    for (std::string& id : SlotIds) id = engine::Random(slotIds);
}

void UserProgressData::Describe(engine::JsonMembers& members) {
    members("progressByDifficulty", progressByDifficulty);
    members("currentDifficulty", currentDifficulty);
}

}
