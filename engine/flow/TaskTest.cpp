/*
 * Checks the rules of tasks, routines, completions and pool threads by letting them play in a test
 * scene. The tests start tasks on two components, and each wait that ends adds a mark to its
 * component's story. A test then plays some frames and compares the story, so that one string
 * shows which waits ended, how they ended and in what order. Failures that reach nobody are looked
 * for in the scene's log instead.
 */
#include "engine/TestScene.h"
#include "engine/flow/FirstRaised.h"
#include "engine/flow/Threads.h"
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct Worker : Component {
    // A wait without a value gives whether it ran to its end: "+" if so, "-" if it was stopped.
    template <class Wait> Task<> Note(Wait wait, std::string word = "") {
        const bool finished = co_await wait;
        story += word + (finished ? "+" : "-");
    }
    template <class Wait> Task<> NoteUnless(Cancellation stop, Wait wait) { story += co_await Unless(stop, wait) ? "+" : "-"; }
    Task<int> Slow(int answer) {
        co_await Seconds(1);
        co_return answer;
    }
    // A question that is stopped has no value, so co_await throws TaskEnded. That ends this task
    // quietly, with nothing added to the story.
    Task<> Ask(Task<int> question) { story += std::to_string(co_await question); }
    Task<> Fail() {
        co_await NextFrame();
        throw std::runtime_error("broken");
    }
    Task<> Catch(Task<> failing) {
        try {
            co_await failing;
        } catch (const std::exception& error) {
            story += error.what();
        }
    }
    Task<> Outer() {
        // Awaiting a temporary makes Note this task's step, which is how stopping a routine
        // reaches both.
        co_await Note(Seconds(1), "inner");
        story += "outer";
    }
    Task<> Restart() {
        co_await NextFrame();
        EndWaitingTasks();
        co_await Note(NextFrame(), "restarted");
    }
    Task<> DestroySelf() {
        object->Destroy();
        co_await NextFrame();
        ADD_FAILURE() << "went on after its owner's end";
    }
    std::string story;
};

struct Tasks : testing::Test {
    // Must come first: the references below are made from it.
    TestScene game;
    Worker &one = game.Make<Worker>(), &other = game.Make<Worker>();
};

}

// Ready(1) is done already, so Ask writes before it returns. Complete(2) resumes both waiters
// inside the call, 3 comes too late, and the last Ask finds the 2 at once.
TEST_F(Tasks, RunOnTheCallersStackUpToARealWait) {
    one.Ask(Ready(1));
    EXPECT_EQ(one.story, "1");
    const Completion<int> answer;
    one.Ask(answer);
    one.Ask(answer);
    answer.Complete(2);
    answer.Complete(3);
    one.Ask(answer);
    EXPECT_EQ(one.story, "1222");
}

// One frame is left of the second when "c" begins, so all three end in the same frame. "b" can
// pass in it because "a" has written by then.
TEST_F(Tasks, WaitsEndInTheOrderInWhichTheyBegan) {
    one.Note(Seconds(1), "a");
    one.Note(Until([&] { return !one.story.empty(); }), "b");
    game.Play(59 / 60.f);
    one.Note(NextFrame(), "c");
    EXPECT_EQ(one.story, "");
    game.Frame();
    EXPECT_EQ(one.story, "a+b+c+");
}

TEST_F(Tasks, TimeScaleZeroStopsOnlyScaledWaits) {
    game.scope->GetClock().scale = 0;
    one.Note(Seconds(0.1f), "scaled");
    one.Note(NextPhysicsStep(), "physics");
    one.Note(RealSeconds(0.5f), "real");
    one.Note(NextFrame(), "frame");
    game.Play(1);
    EXPECT_EQ(one.story, "frame+real+");
    game.scope->GetClock().scale = 1;
    // A frame of 30 seconds counts as 0.1, which is just enough for the scaled wait.
    game.Engine::Frame(30);
    EXPECT_FLOAT_EQ(one.FrameTime(), 0.1f);
    EXPECT_EQ(one.story, "frame+real+physics+scaled+");
}

// The first two waits end at Cancel and the third as soon as it begins. Six seconds outlast both
// Slow and Seconds(5), so a late second mark would show.
TEST_F(Tasks, CancellingEndsTheWaitNotTheWork) {
    const Cancellation stop;
    const Task<int> work = other.Slow(7);
    one.NoteUnless(stop, work);
    one.NoteUnless(stop, Seconds(5));
    stop.Cancel();
    one.NoteUnless(stop, NextFrame());
    EXPECT_EQ(one.story, "---");
    game.Play(6);
    EXPECT_EQ(work.Answer(), 7);
    EXPECT_EQ(one.story, "---");
}

TEST_F(Tasks, AFailureReachesEveryWaiterOrElseTheLog) {
    const Task<> failing = other.Fail();
    one.Catch(failing);
    one.Catch(failing);
    game.Frame();
    EXPECT_EQ(one.story, "brokenbroken");
    EXPECT_TRUE(game.TakeFaults().empty());

    // Nobody holds this task, so its failure goes to the log. The condition below throws too, and
    // must not disturb the wait after it.
    other.Fail();
    other.Note(Until([] { return Ref<Worker>()->Running(); }));
    other.Note(Frames(2), "unharmed");
    game.Play(0.1f);
    EXPECT_THAT(game.TakeFaults(), ElementsAre(HasSubstr("broken"), HasSubstr("no Worker")));
    EXPECT_EQ(other.story, "unharmed+");
}

// Slow ends without a value, which ends Ask; Outer has no value to give, so its waiter goes on
// with a "-".
TEST_F(Tasks, EndWithTheirOwnerAndTheirWaitersGoOn) {
    const Task<> asking = one.Ask(other.Slow(7));
    one.Note(other.Outer(), "waiter");
    other.DestroySelf();
    game.Frame();
    EXPECT_TRUE(asking.Done());
    EXPECT_EQ(one.story, "waiter-");
}

TEST_F(Tasks, RoutinesStopWithTheObjectWhereTasksGoOn) {
    one.StartRoutine(one.Outer());
    StartRoutine(*one.object, one.Outer());
    one.Note(Seconds(1), "task");
    // Stops both routines with their inner Note, and activating again does not bring them back.
    // The plain Note is no routine and goes on.
    one.object->SetActive(false);
    one.object->SetActive(true);
    other.StartRoutine(other.Outer());
    game.Play(2);
    EXPECT_EQ(one.story, "task+");
    EXPECT_EQ(other.story, "inner+outer");
}

TEST_F(Tasks, EndingWaitsSparesTheCaller) {
    one.Outer();
    one.Restart();
    game.Play(2);
    EXPECT_EQ(one.story, "restarted+");
}

TEST_F(Tasks, AllOfAndFirstOf) {
    const Task<int> work = other.Slow(7);
    // The longest part takes 2 seconds: nothing is written at 1.5, "all+" is there at 2.5. FirstOf
    // gives index 1 after half a second and leaves the work running.
    one.Note(AllOf(one, work, Seconds(2), one.object->MoveTo({1, 1}, 0.5f)), "all");
    one.Ask(FirstOf(one, work, Seconds(0.5f)));
    game.Play(1.5f);
    EXPECT_EQ(one.story, "1");
    EXPECT_EQ(work.Answer(), 7);
    game.Play(1);
    EXPECT_EQ(one.story, "1all+");
}

TEST_F(Tasks, FirstRaisedTellsTheEventAndHearsNoMore) {
    Event<> yes, no;
    one.Ask(FirstRaised(one, {&yes, &no}));
    no.Raise();
    yes.Raise();
    EXPECT_EQ(one.story, "1");
    EXPECT_FALSE(yes.HasSubscribers() || no.HasSubscribers());
}

// Four tasks fail: two failures reach Catch, the other two must be in the log. Race ends Outer but
// not the Note it awaits, hence "inner+" without "outer".
TEST_F(Tasks, AllOfAndRaceLoseNoFailure) {
    one.Catch(AllOf(one, other.Fail(), other.Fail()));
    one.Catch(Race(one, {other.Fail(), other.Outer()}));
    const Task<> stopped = AllOf(one, other.Fail(), Seconds(5));
    game.Play(2);
    stopped.Stop();
    EXPECT_EQ(one.story, "brokenbroken");
    EXPECT_EQ(other.story, "inner+");
    EXPECT_EQ(game.TakeFaults().size(), 1u);
    EXPECT_EQ(game.Logged("broken"), 2);
}

TEST_F(Tasks, ACompanionInAComponentLivesByItsGamesClock) {
    struct Phased : Component {
        Companion phase{*this};
    };
    EXPECT_EQ(&game.Make<Phased>().phase.GetClock(), &game.scope->GetClock());
}

TEST_F(Tasks, WorkersLeaveTheMainThreadAndMayAskIt) {
    // Gives 1 only if the work ran off the main thread and its question was answered on it.
    const Task<int> work =
        OnWorker([] { return IsMainThread() ? 0 : AskMainThread<int>([] { return Ready(int(IsMainThread())); }); });
    EXPECT_EQ(game.Await(work), 1);
    EXPECT_THROW(game.Await(OnWorker([] { throw std::runtime_error("far away"); })), std::runtime_error);
}
