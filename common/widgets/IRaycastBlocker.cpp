/*
 * Keeps one list for the whole program with an entry per registration, so a type registered twice
 * blocks until it is unregistered twice.
 */
#include "common/widgets/IRaycastBlocker.h"
#include <algorithm>
#include <typeindex>
#include <vector>

namespace common {

static std::vector<std::type_index> blockers;

bool IRaycastBlocker::Any() {
    return !blockers.empty();
}

void IRaycastBlocker::Register(const std::type_info& type) {
    blockers.emplace_back(type);
}

void IRaycastBlocker::Unregister(const std::type_info& type) {
    const auto first = std::ranges::find(blockers, std::type_index(type));
    // A type that isn't listed is ignored.
    if (first != blockers.end()) blockers.erase(first);
}

}
