// Draws levels from the configuration. That is downloaded, so nothing in it is trusted: there is always a level to play.
#pragma once
#include "games/balance/rules/FunnyMathConfig.h"
#include "games/balance/rules/LevelInfo.h"

namespace balance {

LevelInfo TutorialLevel();

// Logs a stage that is missing or cannot be played, and takes the nearest that can; the tutorial's level if there is none.
LevelInfo GenerateLevel(const FunnyMathConfig& config, int stage, const std::vector<int>& shapeIds);

}
