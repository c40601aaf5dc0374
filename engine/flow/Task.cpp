#include "engine/flow/Task.h"
#include "engine/base/Log.h"

namespace engine {

Outcome::~Outcome() {
    if (error && !errorSeen) LogFailure(error, "a task failed");
}

void Outcome::Settle(bool finished) {
    if (state != Running) return;
    state = finished ? Finished : Stopped;
    coroutine = nullptr;
    Link now;
    now.AppendAllOf(waiters);
    while (now.Linked()) static_cast<Waiter*>(now.after)->Resume(finished);
}

void Outcome::Stop() {
    if (coroutine) coroutine->End();
    else Settle(false);
}

void Outcome::Rethrow() {
    if (!error) return;
    errorSeen = true;
    std::rethrow_exception(error);
}

void Coroutine::Begin(Owner& by, std::shared_ptr<Outcome> into) {
    owner = &by;
    outcome = std::move(into);
    outcome->coroutine = this;
    owner->Keep(*this);
}

void Coroutine::Finish() {
    Unlink();
    outcome->Settle(!quiet);
}

void Coroutine::Failed() {
    try {
        throw;
    } catch (const TaskEnded&) {
        quiet = true;
    } catch (...) {
        outcome->error = std::current_exception();
    }
}

void Coroutine::End() {
    silent = true;
    if (running) return; // its frame is in use: it ends at its next wait
    const auto kept = outcome;
    kept->coroutine = nullptr;
    Unlink(); // first, or a destructor in its frame could end it again
    handle.destroy();
    kept->Settle(false);
}

Owner& Unowned() {
    static auto& owner = *new Owner;
    return owner;
}

// The host's grip on a routine. It lives in a task that waits for the routine, and so goes when that is over.
class RoutineHold : public Belonging {
public:
    explicit RoutineHold(const Task<>& task) : Belonging(Kind::Routine), outcome(task.outcome) {}

    static Task<> Hold(Owner* host, Task<> task) {
        RoutineHold hold(task);
        host->Keep(hold);
        Task<>::Awaiter over(task);
        co_await Quietly{over};
    }

    void Silence() override {
        for (Coroutine* one = outcome->coroutine; one; one = StepOf(*one)) one->Silence();
    }
    void End() override {
        Silence();
        std::vector<std::shared_ptr<Outcome>> chain;
        for (Coroutine* one = outcome->coroutine; one; one = StepOf(*one)) chain.push_back(one->outcome);
        for (const auto& one : chain) one->Stop();
    }

private:
    // Leaves a failure to those who await the routine itself.
    struct Quietly {
        bool await_ready() const { return inner.await_ready(); }
        void await_suspend(std::coroutine_handle<Promise<void>> handle) { inner.await_suspend(handle); }
        void await_resume() const {}
        Task<>::Awaiter& inner;
    };

    static Coroutine* StepOf(const Coroutine& one) {
        Coroutine* step = one.step ? one.step->coroutine : nullptr;
        return step && step->owner == one.owner ? step : nullptr;
    }

    std::shared_ptr<Outcome> outcome;
};

Task<> StartRoutine(Owner& host, Task<> task) {
    if (!task.Done()) RoutineHold::Hold(&host, task);
    return task;
}

void StopRoutine(const Task<>& routine) {
    if (!routine.Done()) RoutineHold(routine).End();
}

}
