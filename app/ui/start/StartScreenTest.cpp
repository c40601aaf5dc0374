/*
 * Tests the start screen on its real template: the counter's text, the jingle and the creeping
 * progress, and the support button. Time is played by hand, so the waits are checked on both sides
 * of their limits.
 */
#include "app/ui/start/StartScreen.h"
#include "app/ui/testing/TestUI.h"
#include "engine/sound/Mixer.h"

using namespace app;
using namespace engine;

struct StartView : TestUI {
    StartScreen& screen = game.top->Add(game.scope->LoadTemplate<StartScreen>("StartScreen/StartScreen"));
    Label& counter = screen.object->At("Page/Counter")->Get<Label>();
};

TEST_F(StartView, TheCounterRoundsHalvesToEvenAndPadsOneDigit) {
    PercentCounterView view(counter);
    // 2.5 goes to the even 2 and 37.5 to the even 38, while 1.5 is cut to a full 100%.
    for (const auto& [share, text] : {std::pair{0.025f, "2 %"}, {0.097f, "10 %"}, {0.375f, "38%"}, {1.5f, "100%"}}) {
        view.AnimateToValue(share, 0);
        EXPECT_EQ(counter.text, text);
    }
}

TEST_F(StartView, TurnsUprightPlaysItsJingleOnceAndCreepsUntilTheWorkIsDone) {
    screen.Show(false, Language::Eng, false);
    game.Play(0.5f);
    // The second Show comes while the logo is in process, so the jingle must not play again.
    screen.Show(true, Language::Eng, false);
    screen.StartUpdateCounter();
    // Just under the threshold of 0.99, so the creeping goes on.
    screen.UpdateCounter(0.98f);
    game.Play(60);
    EXPECT_TRUE(screen.JingleAnimationCompleted && StartScreen::IsVerticalOrientation());
    EXPECT_EQ(Mixer::Current().TimesPlayed("jingle-en"), 1);
    EXPECT_FALSE(screen.IsCounterAnimatedToMaxValue);
    screen.UpdateCounter(1);
    // Slightly longer than the 3 seconds of the final run.
    game.Play(3.1f);
    EXPECT_TRUE(screen.IsCounterAnimatedToMaxValue);
}

TEST_F(StartView, SupportComesAfterFiveSecondsAndAChatThatNeverOpensCountsAsClosed) {
    int open = 0, closings = 0;
    SupportController::MessengerOpened.Subscribe(*game.scope, [&] { ++open; });
    screen.IntercomClosed.Subscribe(*game.scope, [&] { --open, ++closings; });
    screen.Show(true, Language::Rus, true);
    const Object& support = *screen.object->At("Lying/Support");
    game.Play(4.9f);
    // Too early: the button comes after 5 seconds, so this tap must not open anything.
    game.Tap(support);
    game.Play(0.6f);
    game.Tap(support);
    game.Tap(support);
    // There is no chat here, so each visit ends within its tap: two openings and two closings
    // leave 0 open.
    EXPECT_EQ(std::pair(open, closings), std::pair(0, 2));
}
