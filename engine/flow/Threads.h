// The way to a pool thread and back. Only plain functions leave the main thread; tasks and objects never do.
#pragma once
#include "engine/flow/Task.h"
#include <functional>

namespace engine {

bool IsMainThread();
// Ends a developer's build that touches the engine from another thread.
void CheckMainThread();

// From any thread: calls this on the main thread when the next frame begins.
void Post(std::function<void()> call);

// The pool grows as needed, so work may block. Long work asks WorkersShouldStop now and then: the engine's end waits for it.
void StartOnWorker(std::function<void()> work);
bool WorkersShouldStop();

// `co_await OnWorker([path] { return ReadFile(path); })`. Capture values only: the work goes on if its task ends first.
template <class Work, class T = std::invoke_result_t<Work&>> Task<T> OnWorker(Work work) {
    const Completion<T> done;
    StartOnWorker([done = done, work = std::make_shared<Work>(std::move(work))]() mutable {
        try {
            if constexpr (std::is_void_v<T>) {
                (*work)();
                Post([done = std::move(done)] { done.Complete(); });
            } else {
                auto value = std::make_shared<T>((*work)());
                Post([done = std::move(done), value = std::move(value)] { done.Complete(std::move(*value)); });
            }
        } catch (...) {
            Post([done = std::move(done), error = std::current_exception()] { done.Fail(error); });
        }
    });
    return done;
}

// From another thread: starts a task on the main thread and blocks until it is over. Throws its failure, or that it was stopped.
void WaitOnMainThread(const std::function<Task<>()>& start);

template <class T> Task<> StoreAnswer(Task<T> task, std::optional<T>* into) {
    into->emplace(co_await task);
}
// The same for a task with a value; wrap a plain answer in Ready.
template <class T> T AskMainThread(const std::function<Task<T>()>& start) {
    std::optional<T> answer;
    WaitOnMainThread([&] { return StoreAnswer(start(), &answer); });
    return std::move(*answer);
}

// For the engine's frame and its end.
void RunPosted();
void EndWorkers();
bool WorkPending();

}
