/*
 * Wraps an action in a loop of attempts, and that loop in a wait that can be cancelled, so a
 * caller gets an answer or false but no exception from the action.
 */
#include "app/content/RetryableTask.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// With a retryCount of 2 there are up to three attempts, logged with 2, 1 and 0 left. The action
// is held by value because the attempts may outlive the object that began them.
Task<bool> RunWithRetry(RetryableTaskWithResult::Action act, int retryCount) {
    for (int left = retryCount;; left--) {
        std::string why;
        try {
            co_return co_await act();
        } catch (const std::exception& error) {
            why = error.what();
        } catch (const TaskEnded&) {
            why = "The operation was cancelled";
        }
        DebugTarv::LogErrorFormat(DebugTag::Critical, "[RetryableTask.Run] Exception on load. Message: {0}. Retry left = {1}",
                                  why, left);
        if (left < 1) co_return false;
    }
}

Task<bool> AnswerUnless(Cancellation cancellation, Task<bool> attempts) {
    co_return (co_await Unless(cancellation, attempts)).value_or(false);
}

Task<bool> TrueAtItsEnd(Task<> task) {
    // A task that was stopped does not throw by itself here, so it is turned into an exception
    // that the loop retries.
    if (!co_await task) throw TaskEnded{};
    co_return true;
}

}

Task<bool> RetryableTaskWithResult::Run() const {
    return AnswerUnless(cancellation, RunWithRetry(act, retryCount));
}

RetryableTask RetryableTask::Create(std::function<Task<>()> act, int retryCount) {
    return RetryableTask(RetryableTaskWithResult::Create([act] { return TrueAtItsEnd(act()); }, retryCount));
}

}
