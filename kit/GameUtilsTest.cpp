/*
 * Checks the angle helpers on both sides of the wrap at 360, and the screen and rectangle helpers
 * on a default camera.
 */
#include "kit/GameUtils.h"
#include "engine/TestScene.h"
#include "engine/drawing/Camera.h"

using namespace engine;
using namespace kit::GameUtils;

TEST(GameUtils, AnglesWrap) {
    EXPECT_EQ(AngleDiff(10, 350), 20);
    EXPECT_EQ(AngleDiff(350, 10), -20);
    EXPECT_EQ(Mod(-1, 360), 359);
    EXPECT_FLOAT_EQ(VectorAngle({0, 0}, {1, 0}), 270);
}

TEST(GameUtils, MeasureTheScreenAndRectangles) {
    TestScene game;
    const Camera& camera = game.Make<Camera>();
    EXPECT_FALSE(IsTabletResolution(camera));
    game.screenSize = {800, 600};
    EXPECT_TRUE(IsTabletResolution(camera));
    // 600 pixels at 60 to the unit: the camera shows 10 units from top to bottom.
    EXPECT_FLOAT_EQ(PixelsPerUnit(camera), 60);
    EXPECT_EQ(SizeToFitRect({2, 1}, {{0, 0}, {1, 1}}), Vector::Both(1));

    Box area;
    // The boxes share the edge x = 1, so the overlap has no width.
    EXPECT_FALSE(Intersects({{0, 0}, {1, 1}}, {{1, 0}, {2, 1}}, area));
    EXPECT_TRUE(Intersects({{0, 0}, {2, 2}}, {{1, 1}, {3, 3}}, area));
    EXPECT_EQ(area, (Box{{1, 1}, {2, 2}}));
}
