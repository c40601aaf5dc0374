/*
 * Moves the game's clocks on by a frame and resumes the coroutines that wait for a time, a
 * condition or other tasks. Waiters stand in linked lists, which are moved to a local list before
 * the first is resumed, since resumed code may start new waits.
 */
#include "engine/Clock.h"

namespace engine {

// After a hitch the game goes on from where the child last saw it.
static constexpr float longestFrame = 0.1f;

// Only realTime takes a hitch in full: 0.5 seconds at scale 2 add 0.5 to realTime, 0.1 to
// unscaledTime and 0.2 to time.
void Clock::BeginFrame(float realSeconds) {
    unscaledFrameTime = std::min(realSeconds, longestFrame);
    frameTime = unscaledFrameTime * scale;
    realTime += realSeconds;
    unscaledTime += unscaledFrameTime;
    time += frameTime;
    ++frame;
}

// To be called until it says no: from 0, with time at 0.05 and steps of 0.02, it says yes twice.
// The 1e-6 forgives rounding.
bool Clock::TakePhysicsStep() {
    if (physicsStep <= 0 || physicsTime + physicsStep > time + 1e-6) return false;
    physicsTime += physicsStep;
    return true;
}

static bool Met(ConditionWait::Awaiter& wait) {
    if (wait.coroutine->silent) return false;
    try {
        return wait.condition();
    } catch (...) {
        // A condition that throws counts as met, so that its waiter is resumed and does not wait
        // for ever.
        wait.error = std::current_exception();
        return true;
    }
}

void Clock::RunWaits() {
    Link turn, staying;
    turn.AppendAllOf(waits);
    while (turn.Linked()) {
        auto& wait = *static_cast<ClockWaiter*>(turn.after);
        if (wait.now ? *wait.now >= wait.due : Met(static_cast<ConditionWait::Awaiter&>(wait))) wait.Resume(true);
        else staying.Append(wait);
    }
    // Those still waiting go before the ones added meanwhile, which keeps the order of arrival.
    staying.AppendAllOf(waits);
    waits.AppendAllOf(staying);
}

void Clock::ResumeAll(Link& list) {
    Link turn;
    turn.AppendAllOf(list);
    while (turn.Linked()) static_cast<Waiter*>(turn.after)->Resume(true);
}

void Cancellation::Cancel() const {
    // The loop works on its own copy, as a resumed waiter may destroy this Cancellation.
    const auto kept = state;
    kept->cancelled = true;
    while (kept->watches.Linked()) {
        auto& watch = *static_cast<Watch*>(kept->watches.after);
        watch.Unlink();
        watch.waiter->coroutine->step = nullptr;
        watch.waiter->Resume(false);
    }
}

Task<> AllOf(Owner&, std::vector<Task<>> tasks) {
    std::exception_ptr first;
    // A failure does not end the waiting for the others. The one rethrown is the first in the
    // list's order, not in time.
    for (const Task<>& task : tasks) try {
            co_await task;
        } catch (const std::exception&) {
            if (!first) first = std::current_exception();
        }
    if (first) std::rethrow_exception(first);
}

static Task<> Report(Owner&, Task<> task, int index, Completion<int> first) {
    try {
        co_await task;
        first.Complete(index);
    } catch (const std::exception&) {
        // The result is already settled, so a later failure can only be thrown on.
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
    const int first = co_await FirstOf(owner, tasks);
    for (const Task<>& task : tasks) task.Stop();
    co_return first;
}

}
