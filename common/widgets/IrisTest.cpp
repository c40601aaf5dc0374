/*
 * Closes and opens an iris over a door that can be tapped, and checks pixels, taps and the results
 * of the tasks.
 */
#include "common/widgets/Iris.h"
#include "common/widgets/WidgetScene.h"
#include "engine/canvas/Button.h"
#include "engine/drawing/Screen.h"

using namespace common;
using namespace engine;

TEST(Iris, ClosesOnAPointKeepsFingersOffAndIsTakenOverByTheNextCall) {
    WidgetScene game;
    game.Load(R"({ "uses": "common", "children": [
        { "Camera": { "size": 5, "background": "#FFFFFF" } },
        { "name": "Door", "at": [5, 0], "TouchArea": { "radius": 1 }, "Button": {} },
        { "at": [3, 3], "Iris": { "color": "#000000", "closeTime": 1, "ease": "Linear" } } ] })");
    const Ref<Iris> iris = game.Find<Iris>();
    // The door is 5 units right of the middle at 72 pixels each: 640 + 360 = 1000.
    const Vector door{1000, 360}, middle{640, 360};
    const auto seen = [&](Vector at) { return game.Get<Screen>().ColorAt(at).r > 0.5f; };
    int taps = 0;
    game.Find<Button>()->clicked.Subscribe(*game.scope, [&] { ++taps; });

    const Task<> closing = iris->Close(Vector{5, 0});
    // At a cover of 0.8 the circle's radius is about 213 pixels, so the screen's middle, 360 away
    // from the door, is covered.
    game.Play(0.8f);
    EXPECT_TRUE(seen(door));
    EXPECT_FALSE(seen(middle));
    // The door is still seen through the circle, yet must not answer.
    game.Tap(door);
    EXPECT_EQ(taps, 0);

    const Task<> opening = iris->Open();
    // False, because Open took over before the closing was done.
    EXPECT_FALSE(game.Await(closing));
    EXPECT_TRUE(game.Await(opening));
    EXPECT_TRUE(seen({2, 2}));
    game.Tap(door); // the second tap of a child that has not looked yet
    EXPECT_EQ(taps, 0);
    game.Play(1);
    game.Tap(door);
    EXPECT_EQ(taps, 1);

    EXPECT_TRUE(game.Await(iris->Close()));
    EXPECT_FALSE(seen(middle));
}
