// A list of handlers. Raising walks the list as it was, so handlers may subscribe, unsubscribe and raise meanwhile.
#pragma once
#include "engine/flow/Owner.h"
#include <functional>
#include <memory>
#include <vector>

namespace engine {

struct EventHandler : Belonging {
    void Silence() override { silent = true; }
    void End() override { silent = true; }
    const Owner* owner = nullptr;
    bool silent = false;
};

// Keeps a handler subscribed for as long as it lives.
class [[nodiscard]] Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::shared_ptr<EventHandler> handler) : handler(std::move(handler)) {}
    Subscription(Subscription&&) = default;
    Subscription& operator=(Subscription other) {
        handler.swap(other.handler);
        return *this;
    }
    ~Subscription() { End(); }
    void End() {
        if (const auto ending = std::move(handler)) ending->Silence();
    }

private:
    std::shared_ptr<EventHandler> handler;
};

class EventBase {
public:
    EventBase() = default;
    EventBase(const EventBase&) = delete;

    // Handlers taken out while the event is being raised are still called that once; those of a destroyed owner are not.
    void Unsubscribe(const Owner& owner);
    void UnsubscribeAll() { handlers = nullptr; }
    bool HasSubscribers() const;

protected:
    using Handlers = std::vector<std::shared_ptr<EventHandler>>;
    void Add(std::shared_ptr<EventHandler> handler);
    std::shared_ptr<const Handlers> handlers; // replaced, never changed

private:
    void Change(const Owner* leaving, std::shared_ptr<EventHandler> coming);
};

// For the main thread; SharedEvent serves any. A subscription ends with its owner, or with the Subscription that is kept.
template <class... Args> class Event : public EventBase {
public:
    using Call = std::function<void(Args...)>;

    void Subscribe(Owner& owner, Call call) {
        auto handler = std::make_shared<Handler>(std::move(call));
        handler->owner = &owner;
        owner.Keep(*handler);
        Add(std::move(handler));
    }
    template <class Self, class Class, class Answer, class... Takes>
    void Subscribe(Self& owner, Answer (Class::*operation)(Takes...)) {
        Subscribe(owner, [&owner, operation](Args... args) { (owner.*operation)(args...); });
    }
    Subscription Subscribe(Call call) {
        auto handler = std::make_shared<Handler>(std::move(call));
        Add(handler);
        return Subscription(std::move(handler));
    }

    void Raise(Args... args) const {
        const auto now = handlers;
        if (!now) return;
        for (const auto& handler : *now)
            if (!handler->silent) static_cast<Handler&>(*handler).call(args...);
    }

private:
    struct Handler : EventHandler {
        explicit Handler(Call call) : call(std::move(call)) {}
        Call call;
    };
};

}
