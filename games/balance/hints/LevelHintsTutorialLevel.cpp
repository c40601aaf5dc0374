#include "games/balance/hints/LevelHintsTutorialLevel.h"
#include "games/shared/lessons/hints/TutorialController.h"
#include "games/shared/sound/Voice.h"

using namespace engine;
using namespace shared;

namespace balance {

static constexpr float delayAfterBubblePinned = 0.5f, delayBeforeNextBubbleHint = 1;

Task<> LevelHintsTutorialLevel::ShowFirstMove() {
    level->SetInactivityCheck(false);
    co_await Say({"tutorial_platforms_tutorial_platforms_1"});
    co_await Until([this] { return bool(level->FirstEmptySlot()); }); // the next phrase tells that they have flown away
    co_await Say({"tutorial_platforms_tutorial_platforms_2"});
    PlayDragBubbleHint({lastTouchedBubble ? lastTouchedBubble : level->AnyUnpinnedBubble(), level->FirstEmptySlot()}, false);
    co_await Say({"tutorial_platforms_tutorial_platforms_3"});
    level->SetInactivityCheck(true);
}

void LevelHintsTutorialLevel::OnBubblePinned(Bubble&, Slot&) {
    if (std::exchange(bubbleWasPinned, true)) return;
    EndWaitingTasks();
    AskForSecondMove();
}

Task<> LevelHintsTutorialLevel::AskForSecondMove() {
    Voice::Of(*this).Stop();
    level->SetInactivityCheck(false);
    co_await Seconds(delayAfterBubblePinned);
    co_await Say({"tutorial_platforms_tutorial_platforms_4"});
    co_await Seconds(delayBeforeNextBubbleHint);
    if (const Ref<Bubble> bubble = level->AnyUnpinnedBubble()) {
        Say({"tutorial_platforms_tutorial_platforms_5"});
        TutorialController::Of(*this).StartTutorialHintCommand(HintAnimationCommand{bubble->pulsation});
    }
    level->SetInactivityCheck(true);
}

void LevelHintsTutorialLevel::OnLevelFinished() {
    EndWaitingTasks();
    Say({"tutorial_platforms_tutorial_platforms_15"});
}

}
