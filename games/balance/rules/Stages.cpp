/*
 * Picks the first stage by age and moves progress on by one level at a time, from stage to stage.
 * The last stage is repeated without end.
 */
#include "games/balance/rules/Stages.h"

using common::AgeCategoryV2_0;

namespace balance {

namespace {

int GetMaxLevelOfStage(const FunnyMathConfig& config, int stage, AgeCategoryV2_0 age) {
    if (const auto* range = config.AgesConfig.Holding(stage))
        for (const auto& levels : range->LevelsCounts)
            if (levels.AgeCategory == age) return levels.Count;
    // A stage or an age without a count practically stays on its stage.
    return 9999;
}

}

kit::FunnyMathProgress NewProgress(const FunnyMathConfig& config, AgeCategoryV2_0 age) {
    const auto& ranges = config.AgesConfig.StageDiapasons;
    const auto range = std::ranges::find(ranges, age, &FunnyMathAgesConfig::StageDiapason::TargetAgeCategory);
    kit::FunnyMathProgress progress;
    progress.FirstStage = progress.CurrentStage = range == ranges.end() ? config.GetFirstStage() : range->StartStage;
    progress.CurrentLevel = 1;
    return progress;
}

void Advance(kit::FunnyMathProgress& progress, const FunnyMathConfig& config, AgeCategoryV2_0 age, bool withErrors) {
    // The exchange comes first, so the tutorial is marked as done even if it had errors.
    if (!std::exchange(progress.TutorialLevelCompleted, true) || withErrors) return;
    // The old level is compared: with a count of 2, level 1 goes to 2, and level 2 falls through
    // to the next stage.
    if (progress.CurrentLevel++ < GetMaxLevelOfStage(config, progress.CurrentStage, age)) return;
    progress.CurrentLevel = 1;
    if (progress.CurrentStage < config.GetLastStage()) ++progress.CurrentStage;
}

}
