#include "games/alphabet/tracing/StrokeJudge.h"
#include <gtest/gtest.h>

using namespace engine;
using namespace alphabet;
using shared::Path;

// The letter is an L of two strokes: down from 0,6 to 0,0, then right to 6,0.
TEST(StrokeJudge, JudgesWhatAFingerDoes) {
    const struct {
        const char* what;
        std::vector<Vector> finger;
        int strokesDone, mistakes;
        float step = 0.3f;
    } cases[] = {
        {"right", {{0, 6}, {0, 0}}, 1, 0},
        {"wobbly", {{0.5f, 6.5f}, {2, 4}, {-2, 2}, {0.3f, 0.5f}}, 1, 0},
        {"reversed", {{0, 0}, {0, 6}}, 0, 1},
        {"begun too far away", {{0, 4.5f}, {0, 0}}, 0, 0},
        {"lifted half way", {{0, 6}, {0, 3}}, 0, 1},
        {"a node missed", {{0, 6}, {0, 0}}, 0, 1, 6},
        {"gone back for the missed node", {{0, 6}, {0, 0}, {0, 3}}, 1, 0, 6},
        {"strayed", {{0, 6}, {3, 3}, {0, 0}}, 0, 0},
        {"strayed and begun again", {{0, 6}, {3, 5}, {0, 6}, {0, 0}}, 1, 0},
        {"stopped just short", {{0, 6}, {0, 1.2f}}, 0, 0},
        {"carried into the next stroke", {{0, 6}, {0, 0}, {6, 0}}, 2, 0},
        {"carried half way into it", {{0, 6}, {0, 0}, {3, 0}}, 1, 1},
    };
    for (const auto& one : cases) {
        StrokeJudge judge({Path({{0, 6}, {0, 0}}), Path({{0, 0}, {6, 0}})});
        int mistakes = 0;
        const Subscription counting = judge.mistake.Subscribe([&] { ++mistakes; });
        const Path finger(one.finger);
        judge.Press(finger.At(0));
        for (float along = 0; along < finger.Length(); along += one.step) judge.Move(finger.At(along + one.step));
        EXPECT_TRUE(judge.Drawing() || one.strokesDone == 0) << one.what;
        judge.Lift();
        EXPECT_EQ(judge.StrokeIdx(), one.strokesDone) << one.what;
        EXPECT_EQ(mistakes, one.mistakes) << one.what;
    }
}

TEST(StrokeJudge, ARingGoesOneWayRound) {
    std::vector<Vector> ring;
    for (int angle = 90; angle <= 450; angle += 6) ring.push_back(Vector::Towards(float(angle)) * 2);
    StrokeJudge judge({Path(ring)});
    for (const bool right : {false, true}) {
        judge.Press(ring.front());
        for (const Vector at : ring) judge.Move(right ? at : Vector{-at.x, at.y});
        judge.Lift();
        EXPECT_EQ(judge.Complete(), right);
    }
}
