/*
 * Checks the sampling with two segments a curve, so that each middle point can be worked out by
 * hand.
 */
#include "games/shared/motion/Path.h"
#include "engine/TestScene.h"
#include <gmock/gmock.h>

using namespace engine;

TEST(SampleCubicCurves, ChainsCurvesAtTheirSharedEndsAndIgnoresAnUnfinishedOne) {
    const std::vector<Vector> archAndBowl{{0, 0}, {0, 4}, {4, 4}, {4, 0}, {4, -4}, {8, -4}, {8, 0}, {9, 9}, {9, 8}};
    // The arch's middle has y = (3 * 4 + 3 * 4) / 8 = 3.
    EXPECT_THAT(shared::SampleCubicCurves(archAndBowl, 2),
                testing::ElementsAre(Vector{0, 0}, Vector{2, 3}, Vector{4, 0}, Vector{6, -3}, Vector{8, 0}));
    EXPECT_THAT(shared::SampleCubicCurves({{0, 0}, {1, 1}, {2, 0}}), testing::IsEmpty());
}
