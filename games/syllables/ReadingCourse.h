// Which level comes next. Too many mistakes bring practice for the missed glyph at once, and the level's additional level when
// the next stage begins. Past the last level the later ones come at random.
#pragma once
#include "games/shared/words/ErrorsHandler.h"
#include "games/shared/words/ReadingLevelGenerator.h"

namespace syllables {

class ReadingCourse {
public:
    // Without a progress, the child begins at the level for its age.
    ReadingCourse(shared::ReadingLevelGenerator generator, std::shared_ptr<kit::ReadingProgress> saved,
                  common::AgeCategoryV2_0 age);

    // It passes over what cannot be generated. None if nothing is left.
    std::optional<shared::ReadingLevel> NextLevel();
    void CountMistake(const shared::ReadingBubbleInfo& wanted) { errors.HandleWrongBubbleClicked(Config(), wanted); }
    // After a level.
    void ChangeProgress();

    // For developers.
    void SetError(const std::string& glyphName);
    void AddAdditional();

    const shared::ReadingConfig& Config() const { return generator.Config(); }

    shared::ReadingLevelGenerator generator;
    std::shared_ptr<kit::ReadingProgress> progress;

private:
    bool AtNewStage() const;
    engine::Result<shared::ReadingLevel> AdditionalLevel(int index) const;
    void ClearWrongGlyph();
    void Advance();

    shared::ErrorsHandler errors;
};

}
