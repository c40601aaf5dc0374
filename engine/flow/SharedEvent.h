// An event that any thread may raise or subscribe to. Handlers run on the raising thread, in the order of subscription.
#pragma once
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

namespace engine {

// Keeps a handler subscribed for as long as it lives.
class [[nodiscard]] SharedSubscription {
public:
    class State;

    SharedSubscription() = default;
    SharedSubscription(SharedSubscription&&) = default;
    SharedSubscription& operator=(SharedSubscription&& other);
    ~SharedSubscription() { End(); }

    // Waits for calls that run on other threads, so whatever the handler uses may go afterwards.
    void End();
    // Leaves the handler subscribed for as long as the event lives.
    void Keep() { state.reset(); }

private:
    friend class SharedHandlers;
    std::shared_ptr<State> state;
};

// What SharedEvent does without knowing its arguments.
class SharedHandlers {
public:
    bool HasHandlers() const;

protected:
    SharedSubscription Add(std::shared_ptr<const void> handler);
    void CallEach(const std::function<void(const void* handler)>& call) const;

private:
    std::vector<std::shared_ptr<SharedSubscription::State>> Snapshot() const;

    mutable std::mutex lock;
    std::vector<std::shared_ptr<SharedSubscription::State>> subscribed;
};

template <class... Arguments> class SharedEvent : public SharedHandlers {
public:
    using Handler = std::function<void(Arguments...)>;

    SharedSubscription Subscribe(Handler handler) { return Add(std::make_shared<Handler>(std::move(handler))); }

    // A handler's exception goes to the caller.
    void Raise(Arguments... arguments) const {
        CallEach([&](const void* handler) { (*static_cast<const Handler*>(handler))(arguments...); });
    }
};

}
