// Counts the wrong taps of one level, and says what practice they call for. Each level gets a new one.
#pragma once
#include "games/shared/words/ReadingConfig.h"
#include "games/shared/words/ReadingLevel.h"

namespace shared {

class ErrorsHandler {
public:
    // Mistakes about shapes do not count. Says whether this is the one that calls for the additional level.
    bool HandleWrongBubbleClicked(const ReadingConfig& config, const ReadingBubbleInfo& wanted) {
        if (wanted.GlyphName.empty()) return false;
        const int earlier = mistakeCount++;
        if (earlier == config.ErrorHandlingLevelMistakeCountMax) WrongGlyphName = wanted.GlyphName;
        if (earlier != config.AdditionalLevelMistakeCountMax) return false;
        return NeedAdditionalLevel = true;
    }

    bool NeedErrorLevel() const { return !WrongGlyphName.empty(); }

    std::string WrongGlyphName;
    bool NeedAdditionalLevel = false;

private:
    int mistakeCount = 0;
};

}
