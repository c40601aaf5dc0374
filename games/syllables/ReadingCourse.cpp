/*
 * Hands out the child's levels one at a time and moves the saved progress on. NextLevel and
 * ChangeProgress take turns: the first finds what is due, and the second, called after the level
 * was played, tells from the same fields which kind of level it was. Practice for a wrong glyph
 * goes before everything else, and pending additional levels go before the level that opens a
 * stage.
 */
#include "games/syllables/ReadingCourse.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"

using namespace engine;
using namespace shared;

namespace syllables {

ReadingCourse::ReadingCourse(ReadingLevelGenerator generator, std::shared_ptr<kit::ReadingProgress> saved,
                             common::AgeCategoryV2_0 age)
    : generator(std::move(generator)), progress(std::move(saved)) {
    if (progress) return;
    progress = std::make_shared<kit::ReadingProgress>();
    // Levels are numbered from 1 and indexed from 0, so a start at level 4 gives index 3.
    const int start = Config().GetLevelIndexByAgeCategory(age) - 1;
    if (!Config().HasLevel(start)) return;
    progress->LastLevelIndex = start;
    progress->TutorialLevelCompleted = true;
    progress->FirstStage = Config().Levels[start].Stage;
}

std::optional<ReadingLevel> ReadingCourse::NextLevel() {
    int& index = progress->LastLevelIndex;
    std::vector<int>& pending = progress->AdditionalLevelIds;
    // Every round either returns or removes what stood in its way: the wrong glyph, one pending
    // level or one index. A level that is found strikes nothing off, as ChangeProgress still has
    // to see what it was.
    for (index = std::max(index, 0);;) {
        generator.levelsMet = index;
        generator.inOnePart = index < Config().GetLevelIndexByAgeCategory(common::AgeCategoryV2_0::Age_4_5) - 1;
        if (!IsNullOrEmpty(progress->WrongGlyphName)) {
            if (auto level = generator.GenerateErrorHandlingLevel(*progress->WrongGlyphName)) return *level;
            ClearWrongGlyph();
        } else if (!Config().HasLevel(index)) {
            const auto repeated = generator.GenerateRepeated();
            return repeated ? std::optional(repeated->second) : std::nullopt;
        } else if (AtNewStage() && !pending.empty()) {
            if (auto level = AdditionalLevel(pending.front())) return *level;
            pending.erase(pending.begin());
        } else {
            auto level = generator.GenerateRegular(index);
            if (level) return *level;
            LogWarning(Format("Reading: level {0} is passed over: {1}", index + 1, level.Why()));
            Advance();
        }
    }
}

// A level that has none comes again itself, plain.
Result<ReadingLevel> ReadingCourse::AdditionalLevel(int index) const {
    if (!Config().HasLevel(index)) return Failure{"there is no such level"};
    const ReadingLevelConfig& missed = Config().Levels[index];
    if (!missed.AdditionalLevel) return generator.Generate(missed);
    return generator.Generate(*missed.AdditionalLevel, generator.ChooseComplicationType(progress->LastLevelIndex));
}

void ReadingCourse::ChangeProgress() {
    // Taken out first, so that the next level starts without mistakes whichever way this returns.
    const ErrorsHandler made = std::exchange(errors, {});
    const int index = progress->LastLevelIndex;
    std::vector<int>& pending = progress->AdditionalLevelIds;
    // That was practice: the index stays, and mistakes made in it bring no more practice.
    if (!IsNullOrEmpty(progress->WrongGlyphName)) return ClearWrongGlyph();
    // The first level finished without the flag only sets it, and so comes again.
    if (index >= std::ssize(Config().Levels) || !std::exchange(progress->TutorialLevelCompleted, true)) return;

    if (made.NeedErrorLevel()) progress->WrongGlyphName = made.WrongGlyphName;
    // That was the additional level at the front. The index stays, so the other pending ones
    // follow, and then the stage's own level.
    if (AtNewStage() && !pending.empty()) {
        pending.erase(pending.begin());
        return;
    }
    if (made.NeedAdditionalLevel && !AtNewStage() && std::ranges::count(pending, index) == 0) pending.push_back(index);
    Advance();
}

bool ReadingCourse::AtNewStage() const {
    const int index = progress->LastLevelIndex;
    return index >= 1 && Config().HasLevel(index) && Config().Levels[index - 1].Stage != Config().Levels[index].Stage;
}

void ReadingCourse::ClearWrongGlyph() {
    progress->WrongGlyphName = "";
    progress->WrongGlyphId = 0; // earlier versions set it
}

void ReadingCourse::Advance() {
    const int index = ++progress->LastLevelIndex;
    if (Config().HasLevel(index)) progress->CurrentStage = Config().Levels[index].Stage;
}

void ReadingCourse::SetError(const std::string& glyphName) {
    if (glyphName.empty()) return;
    // With a name still set, ChangeProgress would return before it looked at the new one.
    ClearWrongGlyph();
    errors.WrongGlyphName = glyphName;
}

void ReadingCourse::AddAdditional() {
    const int index = progress->LastLevelIndex;
    if (Config().HasLevel(index) && Config().Levels[index].AdditionalLevel) progress->AdditionalLevelIds = {index};
}

}
