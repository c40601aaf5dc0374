/*
 * Checks when the portal accepts a tap: popups count at the moment of the press, play time at the
 * moment of the click.
 */
#include "app/catalog/scenery/PortalButtonController.h"
#include "engine/TestScene.h"

using namespace engine;
using app::catalog::PortalButtonController;
using common::IRaycastBlocker;

TEST(PortalButtonController, TakesNoTapThatBeganUnderAPopupOrEndsAfterPlayTime) {
    struct Timer : common::ITimerWrapper {
        bool IsBlocked() const override { return blocked; }
        bool blocked = false;
    };
    TestScene game;
    const auto timer = std::make_shared<Timer>();
    int taps = 0;
    PortalButtonController& portal = game.Make<PortalButtonController>();
    portal.Initialize(timer, [&] { ++taps; });
    Touch touch;

    // The timer's type serves merely as a key for the blocker. It is gone again before the click,
    // yet the press has already been refused.
    IRaycastBlocker::RegisterBlocker<Timer>();
    portal.Pressed(touch);
    IRaycastBlocker::UnregisterBlocker<Timer>();
    portal.Clicked(touch);
    EXPECT_EQ(taps, 0);

    // The first round counts the one tap. In the second, time runs out between press and click, so
    // the count stays at 1.
    for (const bool blocked : {false, true}) {
        portal.Pressed(touch);
        timer->blocked = blocked;
        portal.Clicked(touch);
        EXPECT_EQ(taps, 1);
    }
}
