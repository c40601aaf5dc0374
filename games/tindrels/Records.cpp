/*
 * Stores and moves a child's progress. Describe ties the fields to their stored names, and Advance
 * steps through the stages and starts over after the last.
 */
#include "games/tindrels/Records.h"

namespace tindrels {

void PlayerProgressData::Describe(engine::JsonMembers& members) {
    members("firstSession", FirstSession);
    members("GameCompletions", GameCompletions);
    members("LastCompletedLevel", LastCompletedLevel);
    members("CurrentStage", CurrentStage);
    members("playedLevels", PlayedLevels);
    members("SuccessLevel", SuccessLevel);
    members("onboardingTutorialPlayed", OnboardingTutorialPlayed);
    members("MapTutorialCompleted", MapTutorialCompleted);
    members("GameplayTutorialCompleted", GameplayTutorialCompleted);
}

bool PlayerProgressData::Played(const MapObjectConfig& device) const {
    return std::ranges::count(PlayedLevels, std::to_string(device.Level)) > 0;
}

// Of three stages, going from 1 to 2 returns false; going on from 2 resets and returns true.
bool PlayerProgressData::Advance(const GameConfig& config) {
    if (++CurrentStage < std::ssize(config.Stages)) return false;
    ResetForNewGamePlus();
    return true;
}

// Fields not named here return to their defaults, FirstSession and PlayedLevels among them.
void PlayerProgressData::ResetForNewGamePlus() {
    *this = {.GameCompletions = GameCompletions + 1,
             .MapTutorialCompleted = MapTutorialCompleted,
             .GameplayTutorialCompleted = GameplayTutorialCompleted};
}

}
