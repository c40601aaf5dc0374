/*
 * Checks in what order a shared run releases those who ask, and what latecomers get. The run
 * returns a Completion that the test finishes by hand, and each waiter adds its name and outcome
 * to one trace string.
 */
#include "common/runtime/GravikTask.h"
#include "common/Exception.h"
#include "engine/TestScene.h"

using namespace common;
using namespace engine;

namespace {

// The task and the name are taken by value, since the coroutine goes on after its caller has
// returned.
Task<> Note(Task<int> shared, std::string name, std::string* trace) {
    try {
        const int value = co_await shared;
        *trace += name + std::to_string(value) + " ";
    } catch (const Exception& error) {
        *trace += name + error.Message() + " ";
    }
}

struct SharedTask : testing::Test {
    TestScene scene;
    Completion<int> work;
    int runs = 0;
    std::string trace;
    GravikTask<int> shared{[this]() -> Task<int> {
        runs++;
        return work;
    }};

    void Ask(const std::string& name) { Note(shared.Await(), name, &trace); }
};

}

TEST_F(SharedTask, RunsOnceAndReleasesItsStarterLast) {
    EXPECT_EQ(runs, 0);
    for (const char* name : {"a", "b", "c"}) Ask(name);
    shared.Await().Stop(); // one who gives up stops nobody else
    work.Complete(7);
    Ask("late");
    // Asking first made a the starter, which Run releases after the list of waiters; late finds
    // the kept outcome.
    EXPECT_EQ(trace, "b7 c7 a7 late7 ");
    EXPECT_EQ(runs, 1);
}

TEST_F(SharedTask, KeepsAFailureForLatecomers) {
    const auto subscription = shared.OnException().Subscribe([&](auto) { trace += "told "; });
    Ask("a");
    Ask("b");
    work.Fail(std::make_exception_ptr(Exception("!")));
    Ask("late");
    // The event comes before any waiter and is not raised again for late.
    EXPECT_EQ(trace, "told b! a! late! ");
    EXPECT_EQ(runs, 1);
}

TEST_F(SharedTask, AThrowingHandlerFailsOnlyTheStarter) {
    const auto subscription = shared.OnComplete().Subscribe([](int) { throw Exception("!"); });
    Ask("a");
    Ask("b");
    work.Complete(7);
    Ask("late");
    // The outcome is kept before the handlers run, so b and late still get 7.
    EXPECT_EQ(trace, "b7 a! late7 ");
}

TEST_F(SharedTask, NobodyWaitsForARunThatThrewAtOnceOrWasStopped) {
    // This lambda is no coroutine: it throws out of the call itself, inside the try of Run.
    const Task<> failed = GravikTask<>([]() -> Task<> { throw Exception("!"); }).Await();
    EXPECT_THROW(failed.Answer(), Exception);

    const Task<> first = shared.Await(), second = shared.Await();
    work.Cancel();
    EXPECT_TRUE(first.Done() && second.Done() && shared.Await().Done());
    // A stopped run is over but has no value, so it does not count as complete.
    EXPECT_FALSE(shared.IsComplete());
}
