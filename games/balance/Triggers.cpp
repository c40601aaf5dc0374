#include "games/balance/Triggers.h"

using enum kit::MathTriggerType;

namespace balance {

void Triggers::OnLevelStarted(Level& level, const kit::FunnyMathProgress& at) {
    const auto text = [&](int number) { return at.TutorialLevelCompleted ? std::to_string(number) : "Tutorial"; };
    place = {.Step = place.Step + 1, .Level = text(at.CurrentLevel), .Stage = text(at.CurrentStage)};
    raised.clear();
    if (place.Step == 1) RaiseOnce(GameStarted);
    RaiseOnce(LevelStarted);
    level.BubbleStartDragging.Subscribe(level, [this](Bubble&) { RaiseOnce(FirstBubbleTapOnLevel); });
    level.BubblePinned.Subscribe(level, [this](Bubble&, Slot&) { RaiseOnce(FirstBubblePinOnLevel); });
    level.PlatformBalanced.Subscribe(level, [this] { RaiseOnce(FirstPlatformBalanceOnLevel); });
}

void Triggers::OnGameFinished() {
    RaiseOnce(LevelFinished);
    RaiseOnce(GameFinished);
}

void Triggers::RaiseOnce(kit::MathTriggerType type) {
    place.Type = type;
    if (raised.insert(type).second) kit::MathTrigger::TriggerPerformed.Raise(place);
}

}
