/*
 * Runs routines on a component, either the one shared host or a target that the caller names, and
 * keeps the named ones in a table so that they can be stopped later.
 */
#include "common/runtime/Routines.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace common {

void CoroutineObject::Created() {
    if (instance) return;
    instance = this;
    RestartContainer::Register(this);
}

Task<> CoroutineObject::StartCustomCoroutine(const RoutineStarter& routine) {
    if (instance) return instance->StartRoutine(routine());
    LogError("Trying to start coroutine on CoroutineObject instance, but it is null");
    return {};
}

void CoroutineObject::StopCustomCoroutine(const Task<>& handle) {
    if (instance) StopRoutine(handle);
    else LogError("Trying to stop coroutine on CoroutineObject instance, but it is null");
}

void CoroutineContainer::StartCoroutine(Component& target, const std::string& name, const RoutineStarter& routine) {
    // The older routine has to end before routine() is called, because the new task starts running
    // inside that call.
    Stop(std::ranges::find(routines, name, &Table::value_type::first));
    routines.emplace_back(name, target.StartRoutine(routine()));
}

void CoroutineContainer::StopCoroutine(std::string_view methodName) {
    Stop(std::ranges::find_if(routines, [&](const auto& entry) { return Contains(entry.first, methodName); }));
}

void CoroutineContainer::Dispose() {
    // The table is emptied before the first stop, so whatever a stop sets off finds no old
    // entries.
    for (const auto& [name, routine] : std::exchange(routines, {})) StopRoutine(routine);
}

void CoroutineContainer::Stop(Table::iterator entry) {
    if (entry == routines.end()) return;
    // A copy, because erasing destroys the entry's own task.
    const Task<> routine = entry->second;
    routines.erase(entry);
    StopRoutine(routine);
}

}
