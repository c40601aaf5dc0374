/*
 * Carries work from a connection's thread to the main thread and its answer back. Ask posts
 * DoInTurn and sleeps; DoInTurn starts Do when the frame has time left, and Do stores the answer
 * under the lock and wakes the sleepers. State is held by shared pointer, so posted work can
 * outlive the door.
 */
#include "app/webserver/MainThreadDoor.h"
#include "engine/flow/Clock.h"
#include "engine/flow/Threads.h"
#include <condition_variable>

using namespace engine;

namespace app {

using Time = std::chrono::steady_clock;

struct MainThreadDoor::State {
    std::mutex lock;
    std::condition_variable changed;
    bool shut = false;
    // Of the main thread.
    double frame = -1;
    Time::duration spent{}; // in that frame
};

std::shared_ptr<MainThreadDoor::State> MainThreadDoor::NewState() {
    return std::make_shared<State>();
}

Response MainThreadDoor::Ask(Work work) const {
    // Shared, because Ask may return once the door is shut while Do is still running and writes
    // here later.
    const auto answer = std::make_shared<std::optional<Response>>();
    Post([state = state, work = std::move(work), answer] { DoInTurn(state, work, answer); });
    std::unique_lock held(state->lock);
    state->changed.wait(held, [&] { return *answer || state->shut; });
    return answer->value_or(ResponseHelper::Respond(503, "Service Unavailable"));
}

void MainThreadDoor::Shut() const {
    const std::lock_guard held(state->lock);
    state->shut = true;
    state->changed.notify_all();
}

// A page may ask a hundred things at once. What a frame has no time for waits for the next, so that the app draws on.
void MainThreadDoor::DoInTurn(std::shared_ptr<State> state, Work work, std::shared_ptr<std::optional<Response>> answer) {
    if (state->shut) return;
    if (const double now = Unowned().GetClock().frame; std::exchange(state->frame, now) != now) state->spent = {};
    // Work that comes after 3 ms still starts, however long it then takes; what comes after 5 ms
    // is posted again.
    if (state->spent > std::chrono::milliseconds(4)) return Post([=] { DoInTurn(state, work, answer); });
    const auto began = Time::now();
    Do(state, work, answer);
    state->spent += Time::now() - began;
}

// The parameters are copies because the coroutine can go on after DoInTurn has returned, and work
// has to outlive the task that it made.
Task<> MainThreadDoor::Do(std::shared_ptr<State> state, Work work, std::shared_ptr<std::optional<Response>> answer) {
    Response response = ResponseHelper::Respond(500, "Internal Server Error");
    try {
        response = co_await work();
    } catch (const std::exception& failure) {
        response.body = failure.what();
    } catch (const TaskEnded&) {
        response.body = "The request was given up.";
    }
    const std::lock_guard held(state->lock);
    *answer = std::move(response);
    state->changed.notify_all();
}

}
