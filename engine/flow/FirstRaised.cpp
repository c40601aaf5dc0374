/*
 * Subscribes to each event with its index and waits for the first to complete; the subscriptions
 * end with the coroutine.
 */
#include "engine/flow/FirstRaised.h"

namespace engine {

Task<int> FirstRaised(Owner&, std::vector<Event<>*> events) {
    const Completion<int> raised;
    std::vector<Subscription> listening;
    for (int index = 0; index < std::ssize(events); ++index)
        listening.push_back(events[index]->Subscribe([=] { raised.Complete(index); }));
    co_return co_await raised;
}

}
