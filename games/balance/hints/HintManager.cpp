#include "games/balance/hints/HintManager.h"

using common::AgeCategoryV2_0;

namespace balance {

void HintManager::OnLevelStarted(Level& level, const kit::FunnyMathProgress& at, const FunnyMathAgesConfig& ages) {
    const auto* holding = ages.Holding(at.CurrentStage);
    const auto* beginning = at.CurrentLevel == 1 ? ages.StartingAt(at.CurrentStage) : nullptr;
    const bool tutorial = !at.TutorialLevelCompleted;
    const bool introduces = beginning && !LevelHintsNewStage::IntroductionFor(beginning->TargetAgeCategory).empty();

    if (tutorial) current = object->FindBelow<LevelHintsTutorialLevel>();
    else if (introduces) current = object->FindBelow<LevelHintsNewStage>();
    else current = object->Find<LevelHints>();
    const auto* range = introduces ? beginning : holding;
    current->Follow(level, range ? range->TargetAgeCategory : AgeCategoryV2_0::Age_7_100);
    const std::optional<LevelKind> before = std::exchange(lastKind, level.info.Kind);
    const bool newRule = level.info.Kind == LevelKind::Numbers && before == LevelKind::Sorter;
    if (newRule) current->SayTogether();
    else if (greets && !tutorial && !introduces) current->SayStartPhrase(at.CurrentStage);
    greets = tutorial;
}

}
