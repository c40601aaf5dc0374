/*
 * Shows hints with the Hand scene in simulated time and checks where the hand is, what its
 * awaiters are told, and that it stays within the view. Each test starts the host before it adds
 * the scene, and then finds the hand in it.
 */
#include "games/shared/hint/Hand.h"
#include "common/widgets/HintPointer.h"
#include "engine/drawing/Camera.h"
#include "engine/figures/Figure.h"
#include "games/shared/Shared.h"
#include "games/shared/testing/GameTest.h"

using namespace engine;
using namespace shared;

namespace {

struct Hands : GameTest {
    Hands()
        : GameTest(
              {"probe", {"games/shared/test-resources", "games/shared/resources"}, "Root", "mock_dto", AddSharedComponents}) {}
};

}

TEST_F(Hands, ANewHintReplacesTheOldAndOneThatRepeatsEndsOnlyWhenHidden) {
    host->Start();
    host->scope->AddScene("Hand");
    const Ref<Hand> hand = game.Find<Hand>();
    const Ref<common::HintPointer> pointer = game.Find<common::HintPointer>();

    const Task<> tap = hand->Tap(Vector{-5, 0});
    game.Play(0.2f);
    const Task<> drag = hand->Drag({{0, 0}, {1, 0}, {1, 3}});
    EXPECT_FALSE(game.Await(tap));
    // The rise, the pause and half the drag. The path is 4 units long, so the first 2 lead through
    // (1, 0) to (1, 1).
    game.Play(hand->fadeTime + 0.3f + hand->dragTime / 2);
    EXPECT_LT(Distance(pointer->object->WorldPosition(), {1, 1}), 0.3f); // half its length, not half its points
    EXPECT_TRUE(game.Await(drag));
    EXPECT_FALSE(pointer->Shown());

    // Zero counts as a value: the hint repeats without a pause, where an empty option would end it
    // after one showing.
    hand->repeatAfter = 0;
    const Task<> forLong = hand->Tap(Vector{2, 2});
    game.Play(10);
    EXPECT_FALSE(forLong.Done());
    hand->Hide();
    game.Play(1);
    EXPECT_TRUE(forLong.Done());
    EXPECT_FALSE(pointer->Shown());
}

TEST_F(Hands, AHandAtTheLowerEdgeIsSeenWhole) {
    host->Start();
    host->scope->AddScene("Hand");
    const Box view = game.Make<Camera>().WorldBounds();
    // The middle, then low, then far right, then both. Each tap replaces the one before.
    for (const Vector at : {Vector{0, 0}, {0, -4.2f}, {8.2f, 0}, {8.2f, -4.2f}}) {
        game.Find<Hand>()->Tap(at);
        game.Play(1);
        const Vector wrist = game.Find<Figure>()->object->ToWorld({0.7f, -1.4f});
        EXPECT_TRUE(view.Contains(wrist)) << at.x << ", " << at.y;
        const Vector carried = game.Find<Hand>()->object->At("Pointer")->ToWorld({1, 1});
        EXPECT_LT(Distance(carried, at + Vector{1, 1}), 1e-3f) << "it stays upright";
    }
}
