// Talks a child through the first level, with its two blank bubbles. Nothing can be wrong there.
#pragma once
#include "games/balance/hints/LevelHints.h"

namespace balance {

class LevelHintsTutorialLevel : public LevelHints {
public:
    void OnLevelFinished() override;
    void OnGameFinished() override { EndWaitingTasks(); }
    void OnQuestionMarkClicked() override {}

private:
    void OnLevelStarted() override { ShowFirstMove(); }
    void OnBubbleStartDragging(Bubble& bubble) override { lastTouchedBubble = bubble; }
    void OnBubblePinned(Bubble&, Slot&) override;
    void OnPlatformBalanced() override {}
    engine::Task<> ShowFirstMove();
    engine::Task<> AskForSecondMove();

    engine::Ref<Bubble> lastTouchedBubble;
    bool bubbleWasPinned = false;
};

}
