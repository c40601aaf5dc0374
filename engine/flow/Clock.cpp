/*
 * Keeps scaled, unscaled and real time, and resumes the coroutines that wait on them. BeginFrame
 * moves the times on; RunWaits then resumes waits that are due or whose condition holds, and
 * ResumeAll serves whole lists, whatever their time. Cancellation resumes its waits as unfinished.
 * The functions at the end gather or race several tasks.
 */
#include "engine/flow/Clock.h"
#include "engine/base/Log.h"

namespace engine {

// After a hitch the game goes on from where the child last saw it.
static constexpr float longestFrame = 0.1f;

void Clock::BeginFrame(float realSeconds) {
    unscaledFrameTime = std::min(realSeconds, longestFrame);
    frameTime = unscaledFrameTime * scale;
    realTime += realSeconds;
    unscaledTime += unscaledFrameTime;
    time += frameTime;
    ++frame;
}

bool Clock::TakePhysicsStep() {
    // With 0.05 seconds to catch up and steps of 0.02 it says yes twice and leaves 0.01 for later.
    // The small tolerance keeps rounding from delaying a step by a frame.
    if (physicsStep <= 0 || physicsTime + physicsStep > time + 1e-6) return false;
    physicsTime += physicsStep;
    return true;
}

// Asks the first of the list. A condition may end or cancel its own wait, which has then left the list and may be freed.
static void AskCondition(Link& turn, Link& staying) {
    auto& wait = *static_cast<ConditionWait::Awaiter*>(turn.after);
    // Moved out so that it survives its own call, even if that frees the wait.
    auto condition = std::move(wait.condition);
    std::exception_ptr error;
    bool met = false;
    try {
        met = !wait.coroutine->silent && condition();
    } catch (...) {
        error = std::current_exception();
    }
    if (turn.after != &wait) {
        if (error) LogFailure(error, "a condition failed");
        return;
    }
    wait.condition = std::move(condition);
    wait.error = error;
    if (met || error) wait.Resume(true);
    else staying.Append(wait);
}

void Clock::RunWaits() {
    Link turn, staying;
    // Waits begun during this pass land in the emptied list and are first tested in the next one.
    // Those that stay are put before them, which keeps the order of beginning.
    turn.AppendAllOf(waits);
    while (turn.Linked()) {
        auto& wait = *static_cast<ClockWaiter*>(turn.after);
        if (!wait.now) AskCondition(turn, staying);
        else if (*wait.now >= wait.due) wait.Resume(true);
        else staying.Append(wait);
    }
    staying.AppendAllOf(waits);
    waits.AppendAllOf(staying);
}

void Clock::ResumeAll(Link& list) {
    Link turn;
    // A coroutine that waits on the same list again must not be resumed twice in one pass.
    turn.AppendAllOf(list);
    while (turn.Linked()) static_cast<Waiter*>(turn.after)->Resume(true);
}

void Cancellation::Cancel() const {
    // A resumed coroutine may destroy this object, so the state is held here.
    const auto kept = state;
    // Set before resuming, so that a new wait with this cancellation ends at once and the loop can
    // finish.
    kept->cancelled = true;
    while (kept->watches.Linked()) {
        auto& watch = *static_cast<Watch*>(kept->watches.after);
        watch.Unlink();
        watch.waiter->coroutine->step = nullptr;
        watch.waiter->Resume(false);
    }
}

Task<> AllOf(Owner&, std::vector<Task<>> tasks) {
    const Completion<> failure; // logs it, should this task end before it can throw
    for (const Task<>& task : tasks) try {
            co_await task;
        } catch (const std::exception&) {
            if (failure.Done()) LogError("another of several tasks failed: " + Describe(std::current_exception()));
            else failure.Fail(std::current_exception());
        }
    if (failure.Done()) co_await failure;
}

static Task<> Report(Owner&, Task<> task, int index, Completion<int> first) {
    try {
        co_await task;
        first.Complete(index);
    } catch (const std::exception&) {
        // The answer is already given, so this failure is left to the reporting task itself.
        if (first.Done()) throw;
        first.Fail(std::current_exception());
    }
}

Task<int> FirstOf(Owner& owner, std::vector<Task<>> tasks) {
    const Completion<int> first;
    for (std::size_t i = 0; i < tasks.size() && !first.Done(); ++i) Report(owner, tasks[i], int(i), first);
    co_return co_await first;
}

Task<int> Race(Owner& owner, std::vector<Task<>> tasks) {
    const Task<int> first = FirstOf(owner, tasks);
    try {
        co_await first;
    } catch (const std::exception&) { // thrown again when the others are stopped
    }
    for (const Task<>& task : tasks) task.Stop();
    co_return first.Answer();
}

}
