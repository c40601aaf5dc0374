// Hosts for the routines of plain code. A task runs as soon as it is made, so a routine is handed over as the way to make it.
#pragma once
#include "common/runtime/RestartContainer.h"
#include "engine/scene/Object.h"

namespace common {

using RoutineStarter = std::function<engine::Task<>()>;

// The first of its kind is the host that all share; the app's restart stops what runs on it.
class CoroutineObject : public engine::Component, public IRestartable {
public:
    static engine::Ref<CoroutineObject> Instance() { return instance; }
    // Without a shared host these log an error, and nothing starts.
    static engine::Task<> StartCustomCoroutine(const RoutineStarter& routine);
    static void StopCustomCoroutine(const engine::Task<>& handle);

    void Created() override;
    void Restart() override { StopRoutines(); }

private:
    static inline engine::Ref<CoroutineObject> instance;
};

// Routines by name, one for each name.
class CoroutineContainer {
public:
    // Stops the older routine of this name first.
    void StartCoroutine(engine::Component& target, const std::string& name, const RoutineStarter& routine);
    // Stops the first routine whose name holds this text.
    void StopCoroutine(std::string_view methodName);
    // Stops all.
    void Dispose();

private:
    using Table = std::vector<std::pair<std::string, engine::Task<>>>;
    void Stop(Table::iterator entry);

    Table routines;
};

}
