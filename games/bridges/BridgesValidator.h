// Checks for whoever changes the course. Each writes what it finds to the log, and says whether all is well.
// The running game calls none of them.
#pragma once
#include "games/shared/words/ReadingConfig.h"
#include "games/shared/words/ReadingLevel.h"

namespace bridges::BridgesValidator {

// Every glyph has a phrase.
bool ValidateGlyphIds(const shared::ReadingConfig& config);
// And every glyph on a platform of a basic level is a listed one.
bool ValidateConfig(const shared::ReadingConfig& config);
// Every platform has a bubble among these.
bool ValidateLevel(const std::vector<shared::ReadingBubbleInfo>& platforms,
                   const std::vector<std::vector<shared::ReadingBubbleInfo>>& bubbleLists);

}
