/*
 * Turns the saved progress into what the map shows. Complete writes a finished level into it,
 * SlotStates derives a state for each figure in the map's order, and CurrentSlot picks from those
 * states where the map opens. Nothing derived is stored, so the states follow the list of figures
 * when that changes.
 */
#include "games/mosaic/UserProgress.h"
#include "engine/storage/JsonRecord.h"
#include <algorithm>

namespace mosaic {

void UserProgress::LevelProgress::Describe(engine::JsonMembers& members) {
    members("Name", Name);
    members("Stars", Stars);
}

void UserProgress::Describe(engine::JsonMembers& members) {
    members("CompletedLevels", CompletedLevels);
    members("LastPlayedLevelName", LastPlayedLevelName);
    members("IntroTutorCompleted", IntroTutorCompleted);
}

void UserProgress::Complete(const std::string& name, int stars) {
    IntroTutorCompleted = true;
    LastPlayedLevelName = name;
    // A figure has one entry at most: a second win with fewer stars leaves it as it is, one with
    // more raises it.
    const auto known = std::ranges::find(CompletedLevels, name, &LevelProgress::Name);
    if (known == CompletedLevels.end()) CompletedLevels.push_back({name, stars});
    else known->Stars = std::max(known->Stars, stars);
}

std::vector<SlotState> UserProgress::SlotStates(const std::vector<std::string>& figures) const {
    std::vector<SlotState> states;
    SlotState::Kind next = SlotState::Opened;
    for (const std::string& name : figures) {
        const auto done = std::ranges::find(CompletedLevels, name, &LevelProgress::Name);
        // A completed figure shows one star at least, even if its entry has 0 or no stars.
        if (done != CompletedLevels.end()) states.push_back({SlotState::Completed, std::clamp(done->Stars, 1, 3)});
        else states.push_back({std::exchange(next, SlotState::Locked)});
    }
    return states;
}

int UserProgress::CurrentSlot(const std::vector<std::string>& figures) const {
    const std::vector<SlotState> states = SlotStates(figures);
    if (const auto open = std::ranges::find(states, SlotState::Opened, &SlotState::kind); open != states.end())
        return int(open - states.begin());
    // Reached when no slot is open, so all are completed or there are none. A name that is not in
    // the list gives 0.
    const auto last = std::ranges::find(figures, LastPlayedLevelName.value_or(""));
    return last == figures.end() ? 0 : int(last - figures.begin());
}

}
