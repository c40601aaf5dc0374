// Tells the host's analytics when a level begins and ends, and of the first touch, pin and balance on it.
#pragma once
#include "games/balance/level/Level.h"
#include "kit/content/MiniGameProgress.h"
#include "kit/minigame/MathTrigger.h"
#include <set>

namespace balance {

class Triggers {
public:
    // It listens to the level for as long as that lives.
    void OnLevelStarted(Level& level, const kit::FunnyMathProgress& at);
    void OnLevelFinished() { RaiseOnce(kit::MathTriggerType::LevelFinished); }
    void OnGameFinished();

private:
    void RaiseOnce(kit::MathTriggerType type);

    kit::MathTrigger place;
    std::set<kit::MathTriggerType> raised; // on this level
};

}
