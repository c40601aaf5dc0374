#include "common/scene/BezierMapBuilder.h"
#include "engine/TestScene.h"

using namespace engine;

TEST(BezierMapBuilder, BendsThroughEveryPoint) {
    const common::BezierMapBuilder builder{.weight = 0.5f, .steps = 3};
    EXPECT_EQ(builder.Build({{0, 0}, {4, 4}, {8, 0}}), (std::vector<Vector>{{0, 0}, {1, 3}, {4, 4}, {4, 4}, {6, 3}, {8, 0}}));
    EXPECT_TRUE(builder.Build({{0, 0}, {4, 4}}).empty());
}
