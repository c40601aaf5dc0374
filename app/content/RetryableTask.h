// Runs a task again, at once, when it throws or is stopped. Its failures are logged and never reach the caller.
#pragma once
#include "engine/flow/Clock.h"

namespace app {

class RetryableTaskWithResult {
public:
    using Action = std::function<engine::Task<bool>()>;
    // `retryCount` attempts may follow the first. An answer of false is an answer, and is not retried.
    static RetryableTaskWithResult Create(Action act, int retryCount) { return {std::move(act), retryCount}; }

    // False too if all attempts failed, or the wait was cancelled.
    engine::Task<bool> Run() const;
    // Ends only the caller's wait: the attempts go on, and their result is dropped.
    void Cancel() const { cancellation.Cancel(); }

private:
    RetryableTaskWithResult(Action act, int retryCount) : act(std::move(act)), retryCount(retryCount) {}

    Action act;
    int retryCount;
    engine::Cancellation cancellation;
};

class RetryableTask {
public:
    static RetryableTask Create(std::function<engine::Task<>()> act, int retryCount);

    engine::Task<> Run() const { return inner.Run(); }
    void Cancel() const { inner.Cancel(); }

private:
    explicit RetryableTask(RetryableTaskWithResult inner) : inner(std::move(inner)) {}

    RetryableTaskWithResult inner;
};

}
