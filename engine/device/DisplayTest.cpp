/*
 * Steps Display through frames in a scene that begins lying, at 1280 by 720, and checks
 * orientation, size and the count of events.
 */
#include "engine/device/Display.h"
#include "engine/TestScene.h"

using namespace engine;
using enum ScreenOrientation;

TEST(Display, TurnsSomeFramesAfterItIsAskedUnlessTheRequestIsTakenBack) {
    TestScene game;
    Display& display = game.Get<Display>();
    int changes = 0;
    display.changed.Subscribe(*game.scope, [&] { ++changes; });
    display.Request(Portrait);
    game.Frame();
    EXPECT_EQ(display.Orientation(), LandscapeLeft);
    // Only one of the three frames has passed, so the turn can still be called off, and no event
    // comes of it.
    display.Request(LandscapeLeft);
    game.Play(1);
    EXPECT_EQ(changes, 0);

    display.Request(Portrait);
    game.Play(1);
    EXPECT_EQ(display.Orientation(), Portrait);
    EXPECT_EQ(game.screenSize, (Vector{720, 1280}));
    EXPECT_EQ(changes, 1);
}

TEST(Display, AWindowThatKeepsItsSizeStillCountsAsTurned) {
    TestScene game;
    Display& display = game.Get<Display>();
    // Turn calls this in place of swapping width and height, so the screen keeps its size.
    display.reshape = [](bool) {};
    display.Request(Portrait);
    game.Play(1);
    EXPECT_EQ(display.Orientation(), Portrait);
    EXPECT_EQ(game.screenSize, (Vector{1280, 720}));
}

TEST(Display, FollowsAnotherShapeOnlyWhereThatIsAllowed) {
    TestScene game;
    Display& display = game.Get<Display>();
    display.autoRotation.landscapeLeft = false;
    // The tall size turns the display to portrait. The wide one would need landscapeLeft, which is
    // off, so portrait remains.
    for (const Vector size : {Vector{500, 900}, Vector{900, 500}}) {
        game.screenSize = size;
        game.Frame();
        EXPECT_EQ(display.Orientation(), Portrait);
    }
}
