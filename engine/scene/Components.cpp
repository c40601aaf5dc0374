/*
 * Registers a component type under its full name; the first one of a name stays.
 */
#include "engine/scene/Components.h"
#include "engine/base/Log.h"

namespace engine {

void Components::Add(const ComponentType& type) {
    const auto& [name, known] = *types.emplace(FullNameOf(type.info), &type).first;
    if (known != &type) Log(LogLevel::Fault, "two components are called " + name);
}

}
