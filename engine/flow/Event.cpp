/*
 * Subscribing and unsubscribing both go through Change, which builds a new list and puts it in
 * place of the old one. A Raise under way holds the old list and walks on undisturbed.
 */
#include "engine/flow/Event.h"
#include <algorithm>

namespace engine {

void EventBase::Add(std::shared_ptr<EventHandler> handler) {
    Change(nullptr, std::move(handler));
}

void EventBase::Unsubscribe(const Owner& owner) {
    Change(&owner, nullptr);
}

void EventBase::Change(const Owner* leaving, std::shared_ptr<EventHandler> coming) {
    // Silent handlers are left out here, so an ended one stays listed until the next change.
    auto next = std::make_shared<Handlers>();
    if (handlers)
        for (const auto& one : *handlers)
            if (!one->silent && (!leaving || one->owner != leaving)) next->push_back(one);
    if (coming) next->push_back(std::move(coming));
    handlers = std::move(next);
}

bool EventBase::HasSubscribers() const {
    return handlers && std::ranges::any_of(*handlers, [](const auto& one) { return !one->silent; });
}

}
