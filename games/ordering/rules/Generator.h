// Draws a level's stars from the configuration. That is downloaded, so nothing in it is trusted.
#pragma once
#include "games/ordering/rules/SyntaxConfig.h"
#include "games/ordering/rules/SyntaxStarInfo.h"

namespace ordering {

// Four growing stars, of which the two in the middle fly out.
StarInfos TutorialStars(const SyntaxConfig& config);

// At least one star flows. None, and a line in the log, if the level cannot be built.
StarInfos GenerateStars(const SyntaxConfig& config, const SyntaxLevelConfigBase& level);

}
