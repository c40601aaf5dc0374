// Counts the wrong taps of one level, and says what practice they call for. Each level gets a new one.
#pragma once
#include "games/shared/words/ReadingLevelGenerator.h"

namespace shared {

class ErrorsHandler {
public:
    // Mistakes about shapes do not count. Says whether this is the one that calls for the additional level.
    bool HandleWrongBubbleClicked(const ReadingLevelGenerator& generator, const ReadingBubbleInfo& wanted) {
        if (wanted.GlyphName.empty()) return false;
        const int earlier = mistakeCount++;
        if (earlier == generator.Config().ErrorHandlingLevelMistakeCountMax)
            AddErrorHandleLevel(generator, wanted.GlyphId, wanted.GlyphName);
        if (earlier != generator.Config().AdditionalLevelMistakeCountMax) return false;
        return NeedAdditionalLevel = true;
    }

    // Not for a glyph that there is no practice for.
    void AddErrorHandleLevel(const ReadingLevelGenerator& generator, int glyphId, const std::string& glyphName) {
        if (!generator.GenerateErrorHandlingLevel(glyphName, glyphId)) return;
        WrongGlyphId = glyphId;
        WrongGlyphName = glyphName;
    }

    bool NeedErrorLevel() const { return !WrongGlyphName.empty(); }

    int WrongGlyphId = 0;
    std::string WrongGlyphName;
    bool NeedAdditionalLevel = false;

private:
    int mistakeCount = 0;
};

}
