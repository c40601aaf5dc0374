#include "engine/device/Pace.h"
#include "engine/TestScene.h"

using namespace engine;

TEST(Pace, IsFullHoweverLongNobodyTouchesAndAQuarterWithoutTheFocus) {
    TestScene game;
    const Pace& pace = game.Get<Pace>();
    game.Play(60);
    EXPECT_EQ(pace.Stride(), 1);
    game.SetFocus(false);
    EXPECT_EQ(pace.Stride(), 4);
    game.scope->frameRate = 30;
    EXPECT_EQ(pace.Stride(), 3); // no frame is longer than the clocks allow
}
