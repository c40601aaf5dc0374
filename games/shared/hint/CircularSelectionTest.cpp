/*
 * Plays the ring's animations in simulated time and checks that a new one cuts off the last, and
 * that the points close, widen and vanish.
 */
#include "games/shared/hint/CircularSelection.h"
#include "games/shared/testing/SharedScene.h"

using namespace engine;
using namespace shared;

using Ring = SharedScene;

TEST_F(Ring, DrawsItselfRoundAndANewOneTakesOver) {
    CircularSelection& ring = Load(R"({ "name": "Ring", "CircularSelection": {} })").At("Ring")->Get<CircularSelection>();
    const auto gap = [&] { return Distance(ring.points.front(), ring.points.back()); };
    const Task<bool> first = ring.AnimateSelection({-3, 0});
    game.Play(0.8f);
    const Task<bool> second = ring.AnimateSelection({2, 1}, 2);
    game.Play(0.5f);
    EXPECT_FALSE(game.Await(first));
    EXPECT_EQ(ring.object->position, (Vector{2, 1}));
    EXPECT_GT(gap(), 0.4f);
    game.Play(1.7f);
    // After 2.2 seconds the drawing, which takes 2, is complete, while the thinning has 0.3 to go.
    EXPECT_LT(gap(), 0.01f);
    EXPECT_TRUE(game.Await(second));
    EXPECT_TRUE(ring.points.empty());

    const Task<bool> tap = ring.AnimateTap(1);
    game.Play(0.1f);
    // The first point is the top of the ring, so its y is the radius: about 0.11 now, and 0.53
    // half a second later.
    const float narrow = ring.points.front().y;
    game.Play(0.5f);
    EXPECT_GT(ring.points.front().y, 3 * narrow);
    EXPECT_TRUE(game.Await(tap));
    EXPECT_TRUE(ring.points.empty());
}
