/*
 * Keeps an entry for each send until its answer or failure comes, and looks once a frame whether a
 * waiting callback may run.
 */
#include "app/backend/RequestTracker.h"

using namespace engine;

namespace app {

void RequestTracker::Created() {
    if (Instance) return object->Destroy();
    Instance = this;
    object->KeepAcrossScenes();
    common::RestartContainer::Register(this);
}

void RequestTracker::Restart() {
    // Without this the emptied list would count as done, and the callback from before the restart
    // would run.
    waiting.Stop();
    sentRequests.clear();
}

void RequestTracker::WaitForAllRequestDone(std::function<void()> callback) {
    waiting = CallWhenDone(std::move(callback));
}

Task<> RequestTracker::CallWhenDone(std::function<void()> callback) {
    while (HasPendingRequests()) co_await NextFrame();
    if (callback) callback();
}

void RequestTracker::Forget(const IWebCommand& command) {
    // Takes away one entry only, so a command that was sent twice needs two answers.
    const auto sent = std::ranges::find(sentRequests, &command);
    if (sent != sentRequests.end()) sentRequests.erase(sent);
}

}
