/*
 * Keeps a plain list of pointers that it does not own. An object leaves it at the latest in its
 * destructor, and RestartAll walks it in order.
 */
#include "common/runtime/RestartContainer.h"
#include "engine/flow/Ref.h"
#include <algorithm>
#include <vector>

namespace common {

namespace {

// Never freed: static objects unregister while the program ends.
std::vector<IRestartable*>& Registered() {
    static auto& registered = *new std::vector<IRestartable*>;
    return registered;
}

bool IsRegistered(IRestartable* restartable) {
    return std::ranges::find(Registered(), restartable) != Registered().end();
}

// A destroyed component stays in memory until the frame ends.
bool IsDestroyed(IRestartable* restartable) {
    // One that is no Mortal gives null here and counts as living.
    const auto* mortal = dynamic_cast<const engine::Mortal*>(restartable);
    return mortal && !mortal->Alive();
}

}

IRestartable::~IRestartable() {
    RestartContainer::UnRegister(this);
}

void RestartContainer::Register(IRestartable* restartable) {
    if (restartable && !IsRegistered(restartable)) Registered().push_back(restartable);
}

void RestartContainer::UnRegister(IRestartable* restartable) {
    std::erase(Registered(), restartable);
}

void RestartContainer::RestartAll() {
    // Walks a copy, since a Restart may change the list. Membership is asked first because it only
    // compares the pointer, which may belong to an object already freed.
    for (IRestartable* restartable : std::vector(Registered()))
        if (IsRegistered(restartable) && !IsDestroyed(restartable)) restartable->Restart();
}

}
