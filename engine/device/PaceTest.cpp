#include "engine/device/Pace.h"
#include "engine/TestScene.h"

using namespace engine;

TEST(Pace, SlowsDownWhileAllIsCalmAndWithoutTheFocusAndATouchBringsItBackAtOnce) {
    TestScene game;
    Pace& pace = game.Get<Pace>();
    const auto strideAt = [&](float speed) {
        for (int frame = 0; frame < 200; ++frame) {
            game.Frame();
            pace.Follow(speed);
        }
        return pace.Stride();
    };
    EXPECT_EQ(strideAt(2), 1);
    EXPECT_EQ(strideAt(0.3f), 2);
    EXPECT_EQ(strideAt(0.2f), 3);
    EXPECT_EQ(strideAt(0), 6);
    pace.Follow(5); // a single leap is none
    EXPECT_EQ(pace.Stride(), 6);
    pace.Hurry();
    EXPECT_EQ(pace.Stride(), 1);
    game.SetFocus(false);
    EXPECT_EQ(pace.Stride(), 3);
    EXPECT_EQ(strideAt(0.05f), 6);
    game.scope->frameRate = 30;
    EXPECT_EQ(pace.Stride(), 3); // no frame is longer than the clocks allow
}
