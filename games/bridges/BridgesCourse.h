// Which level comes next: each level, then its additional level if it has one, with practice in between for a glyph that was
// missed too often. After the last level the course goes round again from LevelRepeatIndex. Every step is saved.
#pragma once
#include "games/shared/words/ErrorsHandler.h"
#include "games/shared/words/ReadingLevelGenerator.h"

namespace bridges {

struct BridgesProgressData {
    int LastLevelId = 0;
    std::optional<std::string> WrongGlyphName;
    int WrongGlyphId = 0;
    std::vector<int> AdditionalLevelIds;
    bool TutorialLevelCompleted = false;
    std::vector<int> TutorialCompletedShapeIds;
    std::vector<kit::ReadingComplicationTutorialInfo> ComplicationTutorialInfos;
    void Describe(engine::JsonMembers& members);
};

NAMED_ENUM(LevelType, Basic, Additional, Error, Random);

struct BridgesLevel {
    shared::ReadingLevel level;
    LevelType type{};
    int index = 0; // of the basic level that it is, or belongs to
};

class BridgesCourse {
public:
    BridgesCourse(shared::ReadingLevelGenerator generator, BridgesProgressData& data, std::function<void()> save);

    // It passes over what cannot be generated. None if nothing is left.
    std::optional<BridgesLevel> NextLevel();
    // Says whether the child needs a word of help.
    bool CountMistake(const shared::ReadingBubbleInfo& wanted) { return errors.HandleWrongBubbleClicked(Config(), wanted); }
    // After a level.
    void ChangeProgress();
    // Says whether that is new.
    bool RecordTutorial(shared::Complication complication, shared::BubbleContent content);

    const shared::ReadingConfig& Config() const { return generator.Config(); }

    shared::ReadingLevelGenerator generator;
    BridgesProgressData& data;

private:
    std::optional<BridgesLevel> TryLevel();
    void ClearWrongGlyph();
    // To the level's additional level, or past it.
    void MoveOn();
    void MoveToNextLevel();

    std::function<void()> save;
    shared::ErrorsHandler errors;
};

}
