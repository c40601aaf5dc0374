/*
 * Keeps one State for each subscription, shared by the event's list and the SharedSubscription.
 * Raising copies the list under its lock, then calls each State with no lock held, so handlers may
 * subscribe, end and raise. An empty handler marks a State as ended, and End waits until no other
 * thread is inside.
 */
#include "engine/flow/SharedEvent.h"
#include <algorithm>
#include <condition_variable>
#include <thread>

namespace engine {

class SharedSubscription::State {
public:
    explicit State(std::shared_ptr<const void> handler) : handler(std::move(handler)) {}

    bool HasEnded() {
        const std::lock_guard held(lock);
        return !handler;
    }

    void Call(const std::function<void(const void*)>& call) {
        // Leaves even when the handler throws; otherwise End would wait forever on another thread.
        struct Leaving {
            State& state;
            ~Leaving() { state.Leave(); }
        };
        // Holds the handler while it runs, as it may end its own subscription.
        if (const std::shared_ptr<const void> kept = Enter()) {
            const Leaving leaving{*this};
            call(kept.get());
        }
    }

    // Does not wait for its own thread: a handler may end its own subscription.
    void End() {
        // Declared before the lock and so freed after it: the handler's destructor may run code
        // that needs this lock.
        std::shared_ptr<const void> freedAfterTheLock;
        std::unique_lock held(lock);
        freedAfterTheLock.swap(handler);
        // With callers A, A, B, an End on A counts 2 of 3 and waits until B has left.
        left.wait(held, [&] { return std::ranges::count(callers, std::this_thread::get_id()) == std::ssize(callers); });
    }

private:
    std::shared_ptr<const void> Enter() {
        const std::lock_guard held(lock);
        if (handler) callers.push_back(std::this_thread::get_id());
        return handler;
    }

    void Leave() {
        const std::lock_guard held(lock);
        // Takes out one entry only, as a handler that raises again has its thread listed twice.
        callers.erase(std::ranges::find(callers, std::this_thread::get_id()));
        left.notify_all();
    }

    std::mutex lock;
    std::condition_variable left;
    std::vector<std::thread::id> callers;
    std::shared_ptr<const void> handler;
};

SharedSubscription& SharedSubscription::operator=(SharedSubscription&& other) {
    // Dropping the state alone would leave the old handler subscribed, as the event shares it.
    if (this != &other) End();
    state = std::move(other.state);
    return *this;
}

void SharedSubscription::End() {
    if (const std::shared_ptr<State> ending = std::move(state)) ending->End();
}

bool SharedHandlers::HasHandlers() const {
    return !std::ranges::all_of(Snapshot(), &SharedSubscription::State::HasEnded);
}

SharedSubscription SharedHandlers::Add(std::shared_ptr<const void> handler) {
    SharedSubscription subscription;
    subscription.state = std::make_shared<SharedSubscription::State>(std::move(handler));
    const std::lock_guard held(lock);
    // Ended states leave the list only here; until then Enter gives nothing for them.
    std::erase_if(subscribed, [](const auto& state) { return state->HasEnded(); });
    subscribed.push_back(subscription.state);
    return subscription;
}

void SharedHandlers::CallEach(const std::function<void(const void*)>& call) const {
    for (const auto& state : Snapshot()) state->Call(call);
}

std::vector<std::shared_ptr<SharedSubscription::State>> SharedHandlers::Snapshot() const {
    const std::lock_guard held(lock);
    return subscribed;
}

}
