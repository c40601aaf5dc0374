// One run of an operation, shared by all who ask for it. The first to ask starts it; its outcome is kept for latecomers.
// Copies share the run, so a table may drop its entry while others still wait. The run itself goes on the main thread.
// Only its test uses it today.
#pragma once
#include "engine/flow/SharedEvent.h"
#include "engine/flow/Threads.h"
#include <mutex>
#include <variant>

namespace common {

template <class T = void> class GravikTask {
    static constexpr bool hasValue = !std::is_void_v<T>;
    using Value = std::conditional_t<hasValue, T, std::monostate>;
    using CompleteEvent = std::conditional_t<hasValue, engine::SharedEvent<const Value&>, engine::SharedEvent<>>;

public:
    explicit GravikTask(std::function<engine::Task<T>()> run) { state->run = std::move(run); }

    // Each is raised once, before the waiters go on.
    CompleteEvent& OnComplete() const { return state->completed; }
    engine::SharedEvent<std::exception_ptr>& OnException() const { return state->failed; }

    bool IsComplete() const { return state->Kept().value.has_value(); }
    bool operator==(const GravikTask&) const = default;

    // For tasks. A failure comes out of the task, never out of this call; a stopped run stops its waiters.
    engine::Task<T> Await() const {
        engine::CheckMainThread();
        const engine::Completion<T> waiter;
        if (const Outcome kept = state->Kept(); kept.over) Release(waiter, kept);
        else if (std::exchange(state->started, true)) state->waiters.push_back(waiter);
        else Run(state, waiter);
        return waiter;
    }

    // For other threads: blocks until the run is over. Throws its failure, or that it was stopped.
    T Wait() const {
        const GravikTask self = *this;
        if (!IsComplete() && !state->Kept().error) engine::WaitOnMainThread([&]() -> engine::Task<> { return self.Await(); });
        const Outcome kept = self.state->Kept();
        if (!kept.value) std::rethrow_exception(kept.error);
        if constexpr (hasValue) return *kept.value;
    }

private:
    // Over with neither a value nor an error: the run was stopped.
    struct Outcome {
        bool over = false;
        std::optional<Value> value;
        std::exception_ptr error;
    };

    struct State {
        Outcome Kept() {
            const std::lock_guard held(lock);
            return outcome;
        }
        void Keep(const Outcome& final) {
            const std::lock_guard held(lock);
            outcome = final;
        }

        std::mutex lock;
        Outcome outcome;
        CompleteEvent completed;
        engine::SharedEvent<std::exception_ptr> failed;

        // Only the main thread touches these.
        std::function<engine::Task<T>()> run;
        bool started = false;
        std::vector<engine::Completion<T>> waiters;
    };

    static engine::Task<> Run(std::shared_ptr<State> state, engine::Completion<T> first) {
        const auto run = std::exchange(state->run, nullptr);
        Outcome outcome{.over = true};
        try {
            if constexpr (hasValue) outcome.value = co_await run();
            else if (co_await run()) outcome.value.emplace();
        } catch (const engine::TaskEnded&) {
        } catch (...) {
            outcome.error = std::current_exception();
        }
        state->Keep(outcome);
        const std::exception_ptr failureForFirst = Announce(*state, outcome);
        for (const auto& waiter : std::exchange(state->waiters, {})) Release(waiter, outcome);
        if (failureForFirst) first.Fail(failureForFirst);
        else Release(first, outcome);
    }

    // A handler's own failure goes to whoever started the run, and changes nothing for the others.
    static std::exception_ptr Announce(State& state, const Outcome& outcome) {
        std::exception_ptr error = outcome.error;
        try {
            if constexpr (hasValue) {
                if (outcome.value) state.completed.Raise(*outcome.value);
            } else if (outcome.value) state.completed.Raise();
        } catch (...) {
            error = std::current_exception();
        }
        try {
            if (error) state.failed.Raise(error);
        } catch (...) {
            error = std::current_exception();
        }
        return error;
    }

    static void Release(const engine::Completion<T>& waiter, const Outcome& outcome) {
        if (outcome.error) waiter.Fail(outcome.error);
        else if (!outcome.value) waiter.Cancel();
        else if constexpr (hasValue) waiter.Complete(*outcome.value);
        else waiter.Complete();
    }

    std::shared_ptr<State> state = std::make_shared<State>();
};

}
