// Work on pool threads that may use a service, because the service waits for it before it goes.
#pragma once
#include "engine/flow/Threads.h"
#include <condition_variable>
#include <mutex>

namespace engine {

// The work must not wait for the main thread: that may be the one that waits here.
class WorkGroup {
public:
    ~WorkGroup() { Wait(); }

    // Like OnWorker.
    template <class Work> auto Run(Work work) {
        return OnWorker([member = Join(), work = std::move(work)] { return work(); });
    }
    // Like StartOnWorker, from any thread.
    void Start(std::function<void()> work);
    void Wait();

private:
    // Counts as unfinished work for as long as it is kept.
    std::shared_ptr<void> Join();

    std::mutex lock;
    std::condition_variable left;
    int members = 0;
};

}
