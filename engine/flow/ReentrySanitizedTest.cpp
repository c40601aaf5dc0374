/*
 * Checks that callbacks may end or destroy the task, tween or owner that is calling them. Most
 * tests hand Never to whatever must not run any more, so a call that comes too late fails the
 * test, and then check that the task is done.
 */
#include "engine/TestScene.h"

using namespace engine;

namespace {

// Runs its call when the last closure that holds it is freed, to get code into the middle of a
// destruction.
struct LastWords {
    ~LastWords() { say(); }
    std::function<void()> say;
};

template <class Wait> Task<> Then(Owner&, Wait wait, std::function<void()> call) {
    co_await wait;
    call();
}

void Never() {
    ADD_FAILURE() << "called after its end";
}

// What is called in the middle of something may end that very thing.
struct Reentry : testing::Test {
    TestScene game;
    Object& one = game.top->Add("One");
};

}

TEST_F(Reentry, AConditionEndsItsOwnWait) {
    // Gives true after ending the wait, as the object itself still lives; even so the task must
    // not reach its call.
    const ConditionWait ending = Until([&] {
        one.EndWaitingTasks();
        return one.Alive();
    });
    const Task<> task = Then(one, ending, Never);
    game.Frame();
    EXPECT_TRUE(task.Done());
}

TEST_F(Reentry, ADestructorEndsTheTaskThatItLivesIn) {
    auto words = std::make_shared<LastWords>([&] { one.EndWaitingTasks(); });
    // The words are moved in, so only the task keeps them, and stopping it calls EndWaitingTasks
    // on the owner it is just leaving.
    const Task<> task = Then(one, Seconds(1), [words = std::move(words)] { Never(); });
    task.Stop();
    EXPECT_TRUE(task.Done());
}

TEST_F(Reentry, AWaiterDeletesTheOwnerThatIsEnding) {
    auto phase = std::make_unique<Companion>(one);
    // Belongs to the app, so the end of one does not stop it; it frees the phase when the first of
    // the phase's two tasks ends.
    Then(game.App(), AsTask(*phase, Seconds(1)), [&] { phase.reset(); });
    const Task<> second = Then(*phase, Seconds(1), Never);
    one.Destroy();
    game.Frame();
    EXPECT_FALSE(phase);
    EXPECT_TRUE(second.Done());
}

TEST_F(Reentry, AKillNoticeDestroysTheOwnerOfTheNext) {
    // StopTweens has gathered both tweens before the first notice runs. Destroying the owner there
    // must silence the second, notice included.
    CallAfter(one, 1, Never).OnKill([&] { one.Destroy(); });
    const Task<> next = CallAfter(one, 1, Never).OnKill(Never);
    one.StopTweens();
    EXPECT_TRUE(next.Done());
}

TEST_F(Reentry, ATweenCompletesItself) {
    for (const auto on : {&Tween::OnStart, &Tween::OnStep}) {
        one.position = {5, 5};
        // Two passes of a ping-pong lead back to the start, hence {5, 5} on completion and not {1,
        // 1}.
        const Tween tween = one.MoveTo({1, 1}, 1).PingPong().Times(2);
        (tween.*on)([&] { tween.Complete(); });
        game.Frame();
        EXPECT_TRUE(Task<>(tween).Succeeded());
        EXPECT_EQ(one.position, (Vector{5, 5}));
    }
}

TEST_F(Reentry, WhatATweenLeavesBehindStartsTweens) {
    int calls = 0;
    auto words = std::make_shared<LastWords>([&] {
        for (int i = 0; i < 100; ++i) CallAfter(one, 0, [&] { ++calls; });
    });
    // Freeing the finished tween's closure starts the hundred others.
    CallAfter(one, 0, [words = std::move(words)] {});
    game.Play(0.1f);
    EXPECT_EQ(calls, 100);
}

TEST(EndingScope, WhatIsStillAddedIsBornDead) {
    std::optional<TestScene> game(std::in_place);
    int tries = 0;
    for (Scope* scope : game->Scopes())
        scope->ending.Subscribe(Unowned(), [scope, &tries] {
            EXPECT_FALSE(scope->Kept().Add("Late").Alive());
            EXPECT_FALSE(scope->AddEmptyScene("Late").Alive());
            ++tries;
        });
    game.reset();
    // Shows that both handlers ran; without it the test would also pass if ending were not raised.
    EXPECT_EQ(tries, 2);
}
