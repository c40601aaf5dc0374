// Work that goes on over many frames, written from top to bottom. Tasks run on the main thread only (see Threads.h).
//
// A task starts at once, on the caller's stack, and runs up to its first real wait. It belongs to its first parameter
// (`this`, for a member) if that is an Owner, and ends with it; otherwise it lasts as long as the engine.
// A `T&` is good until the next co_await, so tasks take values or Refs, and are never lambdas.
#pragma once
#include "engine/flow/Owner.h"
#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>

namespace engine {

struct Coroutine;

// Quietly ends a task that waits for a value that will never come. Not a std::exception, so catch those and let this pass.
struct TaskEnded {};

// How something that takes time came out, and who waits for that.
struct Outcome {
    enum State : char { Running, Finished, Stopped };

    ~Outcome(); // logs a failure that nobody awaited
    void Settle(bool finished);
    // The same for its coroutine, if it has one.
    void Stop();
    void Rethrow();

    State state = Running;
    bool errorSeen = false;
    std::exception_ptr error;
    Link waiters;
    Coroutine* coroutine = nullptr;
};
template <class T> struct OutcomeWith : Outcome {
    std::optional<T> value;
};
template <class T> using OutcomeOf = std::conditional_t<std::is_void_v<T>, Outcome, OutcomeWith<T>>;

struct Coroutine : Belonging {
    Coroutine() : Belonging(Kind::Task) {}
    void Begin(Owner& owner, std::shared_ptr<Outcome> outcome);
    void Finish();
    void Failed();
    void Silence() override { silent = true; }
    void End() override;

    bool running = true, silent = false, quiet = false;
    std::coroutine_handle<> handle;
    Owner* owner = nullptr;
    std::shared_ptr<Outcome> outcome;
    Outcome* step = nullptr; // a task that this one called and now awaits: a routine stops together with it
};

// The owner of tasks that name none.
Owner& Unowned();

// One suspended co_await. It lives in the coroutine's frame, and leaves its list with it.
struct Waiter : Link {
    // False if the task was ended while it ran: then it is gone now, and this waiter with it.
    bool Suspend(Coroutine& of) {
        coroutine = &of;
        of.running = false;
        if (!of.silent) [[likely]]
            return true;
        of.End();
        return false;
    }
    void Resume(bool how) {
        Unlink();
        finished = how;
        if (coroutine->silent) return;
        coroutine->running = true;
        coroutine->handle.resume();
    }

    Coroutine* coroutine = nullptr;
    bool finished = true;
};

template <class T> struct Promise;

// co_await gives the value; without one, whether the task ran to its end. A failure is thrown at whoever awaits it.
template <class T = void> class Task {
public:
    Task() = default; // one that was never started: it counts as stopped
    explicit Task(std::shared_ptr<OutcomeOf<T>> outcome) : outcome(std::move(outcome)) {}
    template <class U>
        requires std::is_void_v<T>
    Task(const Task<U>& other) : outcome(other.outcome) {}

    bool Done() const { return !outcome || outcome->state != Outcome::Running; }
    bool Succeeded() const { return outcome && outcome->state == Outcome::Finished && !outcome->error; }
    // Of a task that is done, what co_await would give.
    auto Answer() const {
        if (outcome) outcome->Rethrow();
        if constexpr (std::is_void_v<T>) return Succeeded();
        else {
            if (!outcome || !outcome->value) throw TaskEnded{};
            if constexpr (std::is_copy_constructible_v<T>) return *outcome->value;
            else return std::move(*outcome->value);
        }
    }
    // Ends the task where it waits; those who await it go on.
    void Stop() const {
        if (const auto kept = outcome) kept->Stop();
    }

    struct Awaiter : Waiter {
        using Value = T;
        explicit Awaiter(const Task& task, bool called = false) : task(task), called(called) {}
        bool await_ready() const { return task.Done(); }
        template <class P> void await_suspend(std::coroutine_handle<P> handle) {
            if (!Suspend(handle.promise())) return;
            task.outcome->waiters.Append(*this);
            if (called) coroutine->step = task.outcome.get();
        }
        auto await_resume() {
            if (coroutine) coroutine->step = nullptr;
            return task.Answer();
        }
        Task task;
        bool called;
    };
    Awaiter operator co_await() const& { return Awaiter(*this); }
    Awaiter operator co_await() && { return Awaiter(*this, true); }

private:
    template <class> friend class Task;
    friend class RoutineHold;
    std::shared_ptr<OutcomeOf<T>> outcome;
};

// An end that somebody else brings about. Copies share it; the first end counts, and resumes the waiters inside that call.
template <class T = void> class Completion {
public:
    template <class... V> void Complete(V&&... value) const {
        if (Done()) return;
        if constexpr (!std::is_void_v<T>) outcome->value.emplace(std::forward<V>(value)...);
        Settle(true);
    }
    void Fail(std::exception_ptr error) const {
        if (Done()) return;
        outcome->error = std::move(error);
        Settle(true);
    }
    void Cancel() const { Settle(false); }
    bool Done() const { return outcome->state != Outcome::Running; }

    operator Task<T>() const { return Task<T>(outcome); }
    using Awaiter = typename Task<T>::Awaiter;
    Awaiter operator co_await() const { return Awaiter(*this); }

private:
    void Settle(bool finished) const { std::shared_ptr(outcome)->Settle(finished); }
    std::shared_ptr<OutcomeOf<T>> outcome = std::make_shared<OutcomeOf<T>>();
};

// Tasks that are finished from the start.
inline Task<> Ready() {
    const Completion<> done;
    done.Complete();
    return done;
}
template <class T> Task<T> Ready(T value) {
    const Completion<T> done;
    done.Complete(std::move(value));
    return done;
}

template <class T> struct PromiseBase : Coroutine {
    PromiseBase() { Begin(Unowned(), std::make_shared<OutcomeOf<T>>()); }
    template <class First, class... Rest> explicit PromiseBase(First& first, Rest&...) {
        using Plain = std::remove_const_t<First>;
        if constexpr (std::is_base_of_v<Owner, Plain>) Begin(const_cast<Plain&>(first), std::make_shared<OutcomeOf<T>>());
        else Begin(Unowned(), std::make_shared<OutcomeOf<T>>());
    }
    Task<T> get_return_object() {
        handle = std::coroutine_handle<Promise<T>>::from_promise(static_cast<Promise<T>&>(*this));
        return Task<T>(std::static_pointer_cast<OutcomeOf<T>>(outcome));
    }
    std::suspend_never initial_suspend() { return {}; }
    std::suspend_never final_suspend() noexcept {
        Finish();
        return {};
    }
    void unhandled_exception() { Failed(); }
};
template <class T> struct Promise : PromiseBase<T> {
    using PromiseBase<T>::PromiseBase;
    void return_value(T value) { static_cast<OutcomeWith<T>&>(*this->outcome).value.emplace(std::move(value)); }
};
template <> struct Promise<void> : PromiseBase<void> {
    using PromiseBase<void>::PromiseBase;
    void return_void() {}
};

// Makes a task one of the host's routines: it stops with StopRoutines, with the host, and when the host's object goes inactive.
Task<> StartRoutine(Owner& host, Task<> task);
// Stops one routine as its host would: together with the tasks of its own that it awaits.
void StopRoutine(const Task<>& routine);

}

template <class T> struct std::coroutine_traits<engine::Task<T>> {
    using promise_type = engine::Promise<T>;
};
template <class T, class First, class... Rest> struct std::coroutine_traits<engine::Task<T>, First, Rest...> {
    static_assert(!std::is_reference_v<First> || std::is_base_of_v<engine::Owner, std::remove_cvref_t<First>>,
                  "a task is a member of an Owner, or takes its Owner or a value first; it is never a lambda");
    using promise_type = engine::Promise<T>;
};
