// The time of the app or of one game, and the waits that it ends. co_await says whether a wait ran to its end.
#pragma once
#include "engine/flow/Task.h"
#include <atomic>
#include <functional>
#include <vector>

namespace engine {

struct TweenRun;

class Clock {
public:
    explicit Clock(Scope& scope) : scope(scope) {}

    float scale = 1; // 0 stops scaled waits, tweens, particles, figures and physics; not frames, touches or sound
    float physicsStep = 0.02f;

    double time = 0, unscaledTime = 0;
    double realTime = 0; // also counts what the cap on long frames cuts off
    double frame = 0;    // the count of frames
    float frameTime = 0, unscaledFrameTime = 0;
    Scope& scope;

    // For the engine's frame.
    void BeginFrame(float realSeconds);
    bool TakePhysicsStep();
    float ShareOfNextStep() const { return physicsStep > 0 ? float(time - physicsTime) / physicsStep : 1; }
    void RunWaits();
    static void ResumeAll(Link& list);
    Link waits, physicsWaits, endOfFrameWaits;
    std::vector<std::shared_ptr<TweenRun>> tweens;

private:
    double physicsTime = 0;
};

// Waits are tested once a frame, in the order in which they began.
struct ClockWaiter : Waiter {
    using Value = void;
    bool await_ready() const { return false; }
    const double* now = nullptr; // none: it is a ConditionWait's
    double due = 0;
};

struct TimeWait {
    struct Awaiter : ClockWaiter {
        explicit Awaiter(const TimeWait& wait) : reading(wait.reading) { due = wait.amount; }
        template <class P> void await_suspend(std::coroutine_handle<P> handle) {
            if (!Suspend(handle.promise())) return;
            Clock& clock = coroutine->owner->GetClock();
            now = &(clock.*reading);
            due += *now - 1e-5; // sixty sixtieths are a second
            clock.waits.Append(*this);
        }
        bool await_resume() const { return finished; }
        double Clock::* reading;
    };
    Awaiter operator co_await() const { return Awaiter(*this); }

    double Clock::* reading;
    double amount;
};

struct ConditionWait {
    struct Awaiter : ClockWaiter {
        explicit Awaiter(const ConditionWait& wait) : condition(wait.condition) {}
        template <class P> void await_suspend(std::coroutine_handle<P> handle) {
            if (Suspend(handle.promise())) coroutine->owner->GetClock().waits.Append(*this);
        }
        bool await_resume() const {
            if (error) std::rethrow_exception(error);
            return finished;
        }
        std::function<bool()> condition;
        std::exception_ptr error;
    };
    Awaiter operator co_await() const { return Awaiter(*this); }

    std::function<bool()> condition;
};

struct PhaseWait {
    struct Awaiter : ClockWaiter {
        explicit Awaiter(const PhaseWait& wait) : list(wait.list) {}
        template <class P> void await_suspend(std::coroutine_handle<P> handle) {
            if (Suspend(handle.promise())) (coroutine->owner->GetClock().*list).Append(*this);
        }
        bool await_resume() const { return finished; }
        Link Clock::* list;
    };
    Awaiter operator co_await() const { return Awaiter(*this); }

    Link Clock::* list;
};

[[nodiscard]] inline TimeWait Frames(int count) {
    return {&Clock::frame, double(count)};
}
[[nodiscard]] inline TimeWait NextFrame() {
    return Frames(1);
}
[[nodiscard]] inline TimeWait Seconds(double seconds) {
    return {&Clock::time, seconds};
}
[[nodiscard]] inline TimeWait RealSeconds(double seconds) {
    return {&Clock::realTime, seconds};
}
[[nodiscard]] inline ConditionWait Until(std::function<bool()> condition) {
    return {std::move(condition)};
}
[[nodiscard]] inline PhaseWait NextPhysicsStep() {
    return {&Clock::physicsWaits};
}
// After drawing.
[[nodiscard]] inline PhaseWait EndOfFrame() {
    return {&Clock::endOfFrameWaits};
}

// Ends waits, not what is waited for: `co_await Unless(cancellation, Seconds(2))`. Copies share it.
class Cancellation {
public:
    void Cancel() const;
    // Any thread may ask.
    bool Cancelled() const { return state->cancelled; }

private:
    template <class> friend struct CancellableAwaiter;
    struct Watch : Link {
        Waiter* waiter = nullptr;
    };
    struct State {
        std::atomic<bool> cancelled = false;
        Link watches;
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};

template <class Inner> struct CancellableAwaiter : Inner {
    template <class Wait>
    CancellableAwaiter(Cancellation cancellation, const Wait& wait) : Inner(wait), cancellation(std::move(cancellation)) {}

    bool await_ready() {
        this->finished = !cancellation.Cancelled();
        return !this->finished || Inner::await_ready();
    }
    template <class P> void await_suspend(std::coroutine_handle<P> handle) {
        watch.waiter = this;
        cancellation.state->watches.Append(watch);
        Inner::await_suspend(handle);
    }
    auto await_resume() {
        watch.Unlink();
        using Value = typename Inner::Value;
        if constexpr (std::is_void_v<Value>) return this->finished && Inner::await_resume();
        else try {
                return this->finished ? std::optional<Value>(Inner::await_resume()) : std::nullopt;
            } catch (const TaskEnded&) {
                return std::optional<Value>();
            }
    }

    Cancellation cancellation;
    Cancellation::Watch watch;
};

// Any wait, task or tween. Gives false, or none in place of a value, if it was cancelled or stopped.
template <class Wait> [[nodiscard]] auto Unless(Cancellation cancellation, const Wait& wait) {
    return CancellableAwaiter<typename Wait::Awaiter>(std::move(cancellation), wait);
}

// Any wait, task or tween as a task of this owner.
template <class Wait> Task<> AsTask(Owner&, Wait wait) {
    co_await wait;
}

// Goes on when all are over, finished or stopped; then throws the first failure, if there was one.
Task<> AllOf(Owner& owner, std::vector<Task<>> tasks);
template <class... Waits>
    requires(sizeof...(Waits) > 1)
Task<> AllOf(Owner& owner, Waits... waits) {
    return AllOf(owner, std::vector<Task<>>{AsTask(owner, std::move(waits))...});
}

// The index of the first that is over. The others go on.
Task<int> FirstOf(Owner& owner, std::vector<Task<>> tasks);
// The same, and then stops the others.
Task<int> Race(Owner& owner, std::vector<Task<>> tasks);
template <class... Waits>
    requires(sizeof...(Waits) > 1)
Task<int> FirstOf(Owner& owner, Waits... waits) {
    return Race(owner, {AsTask(owner, std::move(waits))...}); // stops the waiting, not what was waited for
}

}
