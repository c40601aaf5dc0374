// Waits for whichever of some events comes first:
//
//     const int chosen = co_await FirstRaised(*this, {&yes->clicked, &no->clicked});
#pragma once
#include "engine/flow/Event.h"
#include "engine/flow/Task.h"

namespace engine {

// Gives its index. The wait belongs to this owner.
Task<int> FirstRaised(Owner& waiting, std::vector<Event<>*> events);

}
