/*
 * Runs plain functions on pool threads and brings calls back to the main thread. Work goes into a
 * queue that detached threads empty; posted calls gather in a list that RunPosted takes as a
 * whole. A worker that needs the main thread posts a task and blocks on a promise until that is
 * over. One lock guards both queues and the counts, and is released while work or calls run.
 */
#include "engine/flow/Threads.h"
#include "engine/base/Guarded.h"
#include "engine/base/Log.h"
#include <condition_variable>
#include <deque>
#include <future>
#include <thread>

namespace engine {

namespace {

const std::thread::id mainThread = std::this_thread::get_id();

struct Pool {
    std::mutex lock;
    std::condition_variable workCame, workDone;
    std::deque<std::function<void()>> work;
    std::vector<std::function<void()>> posted;
    // Threads that wait for work, and work that is queued or still running.
    std::size_t idle = 0, unfinished = 0;
    std::atomic<bool> stopping = false;
};

// Never freed: idle threads wait on it until the process is gone.
Pool& ThePool() {
    static auto& pool = *new Pool;
    return pool;
}

void Work() {
    Pool& pool = ThePool();
    std::unique_lock held(pool.lock);
    while (true) {
        ++pool.idle;
        // Thirty seconds without work end the thread. The lock is held from here to the return, so
        // StartOnWorker cannot count on a thread that is leaving.
        const bool came = pool.workCame.wait_for(held, std::chrono::seconds(30), [&] { return !pool.work.empty(); });
        --pool.idle;
        if (!came) return;
        auto work = std::move(pool.work.front());
        pool.work.pop_front();
        held.unlock();
        Guarded("a worker failed", work);
        // Frees the captures while the lock is open, as their destructors may Post, and before the
        // work counts as finished.
        work = nullptr;
        held.lock();
        --pool.unfinished;
        pool.workDone.notify_all();
    }
}

std::vector<std::function<void()>> TakePosted() {
    const std::lock_guard held(ThePool().lock);
    return std::exchange(ThePool().posted, {});
}

// If this is dropped unanswered, the broken promise wakes the thread that waits.
Task<> Answer(const std::function<Task<>()>* start, std::shared_ptr<std::promise<void>> over) {
    try {
        if (co_await (*start)()) over->set_value();
    } catch (...) {
        over->set_exception(std::current_exception());
    }
}

}

bool IsMainThread() {
    // Before mainThread is initialised it equals the empty id, and every caller passes.
    return mainThread == std::thread::id() || std::this_thread::get_id() == mainThread;
}

void CheckMainThread() {
#ifndef NDEBUG
    if (IsMainThread()) return;
    Log(LogLevel::Fault, "the engine was touched from another thread; use Post");
    std::abort();
#endif
}

void Post(std::function<void()> call) {
    const std::lock_guard held(ThePool().lock);
    ThePool().posted.push_back(std::move(call));
}

void RunPosted() {
    for (const auto& call : TakePosted()) Guarded("a posted call failed", call);
}

void StartOnWorker(std::function<void()> work) {
    Pool& pool = ThePool();
    const std::lock_guard held(pool.lock);
    pool.work.push_back(std::move(work));
    ++pool.unfinished;
    // A thread that was notified stays idle until it wakes, so the whole queue is compared: one
    // idle thread and two pieces of work start another.
    if (pool.idle < pool.work.size()) std::thread(Work).detach();
    else pool.workCame.notify_one();
}

bool WorkersShouldStop() {
    return ThePool().stopping;
}

bool WorkPending() {
    const std::lock_guard held(ThePool().lock);
    return ThePool().unfinished > 0 || !ThePool().posted.empty();
}

void EndWorkers() {
    Pool& pool = ThePool();
    pool.stopping = true;
    while (WorkPending()) {
        TakePosted(); // dropped, which also wakes workers that wait for the main thread
        std::unique_lock held(pool.lock);
        // Waits in short turns, because a worker may post again and block on the answer.
        pool.workDone.wait_for(held, std::chrono::milliseconds(5), [&] { return pool.unfinished == 0; });
    }
    pool.stopping = false;
}

void WaitOnMainThread(const std::function<Task<>()>& start) {
    if (IsMainThread()) throw std::logic_error("the main thread cannot wait for itself; use co_await");
    auto over = std::make_shared<std::promise<void>>();
    auto answer = over->get_future();
    // The reference to start holds while this thread blocks below. The promise is moved, since a
    // copy kept here would stop a dropped call from waking it.
    Post([&start, over = std::move(over)]() mutable { Answer(&start, std::move(over)); });
    answer.get();
}

}
