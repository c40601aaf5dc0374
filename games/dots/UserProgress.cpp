#include "games/dots/UserProgress.h"
#include "engine/storage/JsonRecord.h"
#include <algorithm>

namespace dots {

void Level::Describe(engine::JsonMembers& members) {
    members("Name", Name);
    members("State", State);
}

void UserProgress::Describe(engine::JsonMembers& members) {
    members("Levels", Levels);
    members("TutorialVoicePlayed", TutorialVoicePlayed);
    members("IntroFingerPlayed", IntroFingerPlayed);
}

bool UserProgress::Is(const std::string& name, LevelState state) const {
    return std::ranges::any_of(Levels, [&](const Level& level) { return level.Name == name && level.State == state; });
}

std::optional<std::string> UserProgress::Opened() const {
    const auto open = std::ranges::find(Levels, LevelState::Opened, &Level::State);
    return open == Levels.end() ? std::nullopt : std::optional(open->Name);
}

void UserProgress::Actualize(const Names& names) {
    std::erase_if(Levels, [&](const Level& level) {
        const bool knownState = level.State == LevelState::Completed || level.State == LevelState::Opened;
        return !knownState || std::ranges::find(names, level.Name) == names.end();
    });
    if (!Opened()) OpenNext(names);
}

bool UserProgress::Complete(const std::string& name, const Names& names) {
    if (!Is(name, LevelState::Opened)) return false;
    for (Level& level : Levels)
        if (level.Name == name) level.State = LevelState::Completed;
    OpenNext(names);
    return true;
}

void UserProgress::OpenNext(const Names& names) {
    for (const std::string& name : names)
        if (std::ranges::find(Levels, name, &Level::Name) == Levels.end()) return Levels.push_back({name, LevelState::Opened});
}

}
