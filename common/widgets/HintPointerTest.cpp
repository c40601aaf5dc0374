/*
 * Plays the pointer in a small scene with two possible targets and looks at the figure that can be
 * found there. The tests cover following, timed returns, repeated calls to Show, the calls in step
 * with the animation, and the loss of target or pointer. Time passes only through the game's own
 * play calls.
 */
#include "common/widgets/HintPointer.h"
#include "common/widgets/WidgetScene.h"
#include "engine/figures/Figure.h"

using namespace common;
using namespace engine;

namespace {

class Hint : public testing::Test {
protected:
    // None while it is not seen.
    Ref<Figure> Finger() const { return game.Find<Figure>(); }

    // Must stay first: the members below are initialised from it in the order of declaration.
    WidgetScene game;
    Ref<Object> scene = game.Load(R"({ "children": [
        { "template": "widgets/HintPointer" }, { "name": "Tile", "at": [3, 1] }, { "name": "Other", "at": [-5, 0] } ] })");
    Ref<Object> tile = scene->At("Tile"), other = scene->At("Other");
    Ref<HintPointer> pointer = game.Find<HintPointer>();
};

}

TEST_F(Hint, PlaysEveryGestureAndFollowsItsTargetEitherWay) {
    for (const bool asChild : {true, false})
        for (const auto& [name, mode] : NamesOf(HintMode{}).members) {
            pointer->Show(
                {.target = tile, .mode = HintMode(mode), .asChild = asChild, .mirrorX = true, .positionOffset = {0, 2}});
            // Moved after Show, so that a position set only once would fail the checks below.
            tile->position.x += 1;
            game.Play(0.5f);
            EXPECT_EQ(Finger()->Playing(), name);
            EXPECT_EQ(Finger()->object->WorldPosition(), (tile->position + Vector{0, 2}));
            EXPECT_EQ(Finger()->object->WorldScale(), (Vector{-1, 1}));
            EXPECT_EQ(Finger()->object->IsBelow(*tile), asChild);
            pointer->Hide();
            EXPECT_FALSE(Finger());
            EXPECT_TRUE(tile->Children().empty());
        }
}

// Showings begin at 0, 10, 20 and 30 seconds and last 3 each. Every round looks at 2.5, when the
// finger is seen, and at 9.5, when it is gone, then plays on to the next showing. Only the first
// has the scale of 0.5.
TEST_F(Hint, HidesAndComesBackUntilItIsToldToHide) {
    pointer->Show({.target = tile, .hideAfter = 3, .reshowEvery = 10, .scale = Vector::Both(0.5f)});
    for (const float scale : {0.5f, 1.f, 1.f}) {
        game.Play(2.5f);
        EXPECT_EQ(Finger()->object->WorldScale().x, scale);
        game.Play(7);
        EXPECT_FALSE(Finger());
        game.Play(0.5f);
    }
    game.Play(5);
    pointer->Hide();
    // The next showing would have come at 40 seconds; the wait runs from 35 to 47.
    EXPECT_FALSE(game.PlayUntil([&] { return bool(Finger()); }, 12));
}

TEST_F(Hint, KeepsItsTargetUnlessForced) {
    pointer->Show({.target = tile});
    // The gesture changes even though the target is kept, since Show animates before it checks
    // whether the finger is shown.
    pointer->Show({.target = other, .mode = HintMode::Swipe});
    EXPECT_EQ(Finger()->Playing(), "Swipe");
    EXPECT_TRUE(Finger()->object->IsBelow(*tile));
    pointer->Show({.target = other, .forceUpdate = true});
    EXPECT_TRUE(Finger()->object->IsBelow(*other));
}

TEST_F(Hint, CallsOnceInEveryRoundUntilItHides) {
    int calls = 0;
    pointer->Show({.onAnimationIteration = [&] { ++calls; }, .iterationOffset = 200});
    game.Play(0.15f);
    EXPECT_EQ(calls, 0);
    game.Play(Finger()->Length("Tap") * 20 + 0.1f); // long enough to show a drift
    // Calls fall at 0.2 seconds plus 0 to 20 lengths, which makes 21; the clock then stands only
    // 0.05 past the last.
    EXPECT_EQ(calls, 21);
    pointer->Hide();
    game.Play(3);
    EXPECT_EQ(calls, 21);
}

TEST_F(Hint, OutlivesItsTargetAndLeavesNoFingerBehind) {
    pointer->Show({.target = tile, .reshowEvery = 1});
    game.Frame();
    tile->Destroy();
    // Long enough for the showing due after 1 second, which must not happen without its target.
    game.Play(2);
    EXPECT_FALSE(pointer->Shown());

    pointer->Show({.target = other, .mode = HintMode::Idle});
    EXPECT_EQ(Finger()->Playing(), "Idle");
    // The finger is now below the other tile, so it goes only if the pointer destroys it too.
    pointer->object->Destroy();
    game.Frame();
    EXPECT_FALSE(Finger());
}
