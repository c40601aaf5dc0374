/*
 * Taps a balloon twice in its example scene and checks that it pops once and is gone.
 */
#include "docs/example/Balloon.h"
#include "engine/TestScene.h"

using namespace engine;
using namespace example;

TEST(Balloon, PopsOnceHoweverOftenItIsTapped) {
    TestScene game("docs/example/resources/Party", [](Components& known) { known.Add<Balloon>(); });
    const Ref<Balloon> balloon = game.Find<Balloon>();
    int pops = 0;
    balloon->popped.Subscribe(*game.scope, [&] { ++pops; });
    game.Tap(*balloon->object->At("Skin"));
    game.Tap(*balloon->object->At("Skin"));
    // Long enough for a swelling of the default 0.3 seconds to end.
    game.Play(1);
    EXPECT_EQ(pops, 1);
    EXPECT_FALSE(balloon);
}
