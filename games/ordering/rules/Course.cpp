/*
 * Keeps a child's place in the levels and draws the stars for it. Load has to succeed before the
 * other calls, which index the levels it kept. StartAfresh resets the place, and each round then
 * runs DrawLevel, CountMistake where needed, and Advance.
 */
#include "games/ordering/rules/Course.h"
#include "games/ordering/rules/Generator.h"
#include "kit/GameUtils.h"

namespace ordering {

bool Course::Load(const SyntaxConfig& loaded) {
    config = loaded;
    std::erase(config.Levels, nullptr);
    return !DrawAnyLevel().empty();
}

StarInfos Course::DrawAnyLevel() const {
    for (const auto& level : kit::GameUtils::ArrayRandomize(config.Levels))
        if (StarInfos stars = GenerateStars(config, *level); !stars.empty()) return stars;
    return {};
}

void Course::StartAfresh(int childAge) {
    progress = {};
    const auto& starts = config.AgeCategoryStartLevels;
    const auto start =
        std::ranges::find(starts, childAge, [](auto& one) { return common::AgeCategoryUtils::GetAge(one.AgeCategory); });
    // LevelIndex counts from 1 and LastLevelIndex from 0, so 4 becomes 3. Values outside the list
    // go to its nearest end.
    if (start != starts.end()) progress.LastLevelIndex = std::clamp(start->LevelIndex, 1, int(config.Levels.size())) - 1;
    progress.FirstStage = config.Levels[progress.LastLevelIndex]->Stage;
}

StarInfos Course::DrawLevel() {
    if (!progress.FirstLevelTutorialCompleted) return TutorialStars(config);
    StarInfos stars;
    // The index is a reference, so a level skipped here is not tried again on the next draw.
    for (int& index = progress.LastLevelIndex; !IsPastTheEnd(); ++index) {
        if (index > 0 && config.Levels[index - 1]->Stage != config.Levels[index]->Stage) progress.FirstStageCompleted = true;
        stars = GenerateStars(config, *config.Levels[index]);
        if (!stars.empty()) break;
    }
    if (stars.empty()) stars = DrawAnyLevel();
    for (SyntaxStarInfo& star : stars) star.InstantUnpin = progress.FirstStageCompleted;
    return stars;
}

void Course::CountMistake() {
    if (++mistakeCount >= config.ErrorHandlingLevelMistakeCountMax) levelFailed = true;
}

bool Course::Advance() {
    // The first call only marks the tutorial done and leaves the index at the starting level.
    if (std::exchange(progress.FirstLevelTutorialCompleted, true)) {
        if (std::exchange(levelFailed, false) || IsPastTheEnd()) return false;
        ++progress.LastLevelIndex;
    }
    if (!IsPastTheEnd()) progress.CurrentStage = config.Levels[progress.LastLevelIndex]->Stage;
    return true;
}

}
