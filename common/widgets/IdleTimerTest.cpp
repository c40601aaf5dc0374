/*
 * Checks the idle timer with a delay of 2 seconds by counting how often it is due in a stretch of
 * game time, with and without a finger down.
 */
#include "common/widgets/IdleTimer.h"
#include "engine/TestScene.h"

using namespace engine;
using namespace common;

namespace {

struct Idling : testing::Test {
    Idling() {
        timer.delay = 2;
        timer.due.Subscribe(timer, [this] { ++dues; });
    }
    int DuesIn(float seconds) {
        dues = 0;
        game.Play(seconds);
        return dues;
    }

    TestScene game;
    IdleTimer& timer = game.Make<IdleTimer>();
    int dues = 0;
};

}

TEST_F(Idling, IsDueOnceOrAgainAndAgainFromRestartToStop) {
    EXPECT_EQ(DuesIn(5), 0);
    timer.Restart();
    EXPECT_EQ(DuesIn(1.9f), 0);
    EXPECT_EQ(DuesIn(10), 1);
    timer.laterDelay = 1;
    timer.Restart();
    // Due at 2, 3 and 4 seconds.
    EXPECT_EQ(DuesIn(4.5f), 3);
    timer.Stop();
    game.Tap({10, 10});
    EXPECT_EQ(DuesIn(5), 0);
}

TEST_F(Idling, AFingerHoldsItBackUnlessOnlyTheGameResetsIt) {
    int touches = 0;
    timer.touched.Subscribe(timer, [&] { ++touches; });
    timer.Restart();
    game.Play(1.5f);
    game.Press({10, 10});
    EXPECT_EQ(DuesIn(5), 0);
    game.Release();
    // The press had set the count back to 2 seconds, so 0.5 are left.
    EXPECT_EQ(DuesIn(1.5f), 0);
    timer.resetByPress = false;
    game.Press({10, 10});
    // With resetByPress off, the finger neither resets nor holds the remaining 0.5 seconds.
    EXPECT_EQ(DuesIn(1), 1);
    EXPECT_EQ(touches, 2);
}
