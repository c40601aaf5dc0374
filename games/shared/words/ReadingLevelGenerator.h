// Draws a level's bubbles from its tasks. Which level is due is each game's own rule.
// A configuration may come from a server, so tasks that cannot be met give a failure, and the game goes on to another level.
#pragma once
#include "games/shared/words/ReadingConfig.h"
#include "games/shared/words/ReadingLevel.h"
#include "games/shared/words/UnfitWords.h"

namespace shared {

class ReadingLevelGenerator {
public:
    // The ids of the shapes that the game can show.
    ReadingLevelGenerator(ReadingConfig config, std::vector<int> shapeIds, UnfitWords unfit = {});

    const ReadingConfig& Config() const { return config; }
    // By the weights of that level's stage.
    Complication ChooseComplicationType(int levelIndex) const;

    engine::Result<ReadingLevel> Generate(const ReadingLevelConfig& level, Complication complication = {}) const;
    // Any from LevelRepeatIndex on, with its index. None if none of them can be generated.
    std::optional<std::pair<int, ReadingLevel>> GenerateRepeated() const;
    // A level of the list in its turn, which also brings its new letters.
    engine::Result<ReadingLevel> GenerateRegular(int levelIndex);
    // Practice for a glyph that was missed too often, in what the child has read before. It fails if that is nothing.
    engine::Result<ReadingLevel> GenerateErrorHandlingLevel(const std::string& glyphName) const;

    // Those of the last regular level. Once introduced, they stay so however often that level comes.
    const std::vector<std::string>& NewLetterList() const;
    void ForgetNewLetters();

    bool inOnePart = false; // for the youngest: no islands within a level
    int levelsMet = 0;      // so many of the list are behind the child; wrong bubbles and practice come from them

private:
    ReadingConfig config;
    std::vector<int> shapeIds;
    UnfitWords unfit;
    std::optional<int> lastRegular;
};

}
