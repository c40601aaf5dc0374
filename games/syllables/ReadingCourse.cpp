#include "games/syllables/ReadingCourse.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"

using namespace engine;
using namespace shared;

namespace syllables {

namespace {

// From 1; 0 if there is none. A letter's group has it first in the second part of its first level.
int MistakeGroupOf(const ReadingConfig& config, const std::string& glyph) {
    const auto numberOf = [](const auto& groups, const auto& fits) {
        const auto group = std::ranges::find_if(groups, fits);
        return group == groups.end() ? 0 : int(group - groups.begin()) + 1;
    };
    if (DetermineTextType(glyph) == BubbleContent::Syllable)
        return numberOf(config.SyllableMistakeList,
                        [&](const auto& group) { return std::ranges::count(group.Syllables, glyph); });
    return numberOf(config.LetterMistakeList, [&](const ReadingLetterMistake& group) {
        if (group.MistakeLevels.empty() || group.MistakeLevels[0].LevelParts.size() < 2) return false;
        const auto& tasks = group.MistakeLevels[0].LevelParts[1].PlatformInfos;
        return !tasks.empty() && tasks[0].GlyphName == glyph;
    });
}

}

ReadingCourse::ReadingCourse(ReadingLevelGenerator generator, std::shared_ptr<kit::ReadingProgress> saved,
                             common::AgeCategoryV2_0 age)
    : generator(std::move(generator)), progress(std::move(saved)) {
    if (progress) return;
    progress = std::make_shared<kit::ReadingProgress>();
    const int start = Config().GetLevelIndexByAgeCategory(age) - 1;
    if (!Config().HasLevel(start)) return;
    progress->LastLevelIndex = start;
    progress->TutorialLevelCompleted = true;
    progress->FirstStage = Config().Levels[start].Stage;
}

std::optional<ReadingLevel> ReadingCourse::NextLevel() {
    int& index = progress->LastLevelIndex;
    std::vector<int>& pending = progress->AdditionalLevelIds;
    for (index = std::max(index, 0);;) {
        generator.inOnePart = index < Config().GetLevelIndexByAgeCategory(common::AgeCategoryV2_0::Age_4_5) - 1;
        if (!IsNullOrEmpty(progress->WrongGlyphName)) {
            if (auto level = generator.GenerateErrorHandlingLevel(*progress->WrongGlyphName, progress->WrongGlyphId))
                return *level;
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
    const ErrorsHandler made = std::exchange(errors, {});
    const int index = progress->LastLevelIndex;
    std::vector<int>& pending = progress->AdditionalLevelIds;
    if (!IsNullOrEmpty(progress->WrongGlyphName)) return ClearWrongGlyph();
    if (index >= std::ssize(Config().Levels) || !std::exchange(progress->TutorialLevelCompleted, true)) return;

    if (made.NeedErrorLevel()) {
        progress->WrongGlyphName = made.WrongGlyphName;
        progress->WrongGlyphId = made.WrongGlyphId;
    }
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
    progress->WrongGlyphId = 0;
}

void ReadingCourse::Advance() {
    const int index = ++progress->LastLevelIndex;
    if (Config().HasLevel(index)) progress->CurrentStage = Config().Levels[index].Stage;
}

void ReadingCourse::SetError(const std::string& glyphName) {
    if (glyphName.empty()) return;
    ClearWrongGlyph();
    errors.AddErrorHandleLevel(generator, MistakeGroupOf(Config(), glyphName), glyphName);
}

void ReadingCourse::AddAdditional() {
    const int index = progress->LastLevelIndex;
    if (Config().HasLevel(index) && Config().Levels[index].AdditionalLevel) progress->AdditionalLevelIds = {index};
}

}
