#include "engine/base/Approach.h"
#include <gtest/gtest.h>

using namespace engine;

TEST(Approach, AStepStopsAtTheGoal) {
    EXPECT_EQ(MoveTowards(5, 1, 3), 2);
    EXPECT_EQ(MoveTowards(2, 1, 3), 1);
    EXPECT_LT(Distance(MoveTowards({0, 0}, {6, 8}, 5), {3, 4}), 1e-5f);
    EXPECT_TRUE(MoveTowards({3, 4}, {6, 8}, 9) == (Vector{6, 8}));
}

TEST(Approach, DampingIsTheSameAtAnyFrameRate) {
    const auto after = [](int frames) {
        Vector at{10, 0}, speed;
        for (int i = 0; i < frames; ++i) at = SmoothDamp(at, {2, 4}, speed, 0.3f, 1.f / float(frames));
        return at;
    };
    EXPECT_LT(Distance(after(1), after(60)), 1e-3f);
    EXPECT_GT(after(1).x, 2);
    EXPECT_LT(after(1).x, 2.1f);
}
