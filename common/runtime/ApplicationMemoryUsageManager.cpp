/*
 * Forwards the engine's memory pressure through one subscription to an event that outlives it.
 */
#include "common/runtime/ApplicationMemoryUsageManager.h"
#include "engine/scene/Engine.h"

using namespace engine;

namespace common::ApplicationMemoryUsageManager {

namespace {
Subscription toDevice;
}

SharedEvent<MemoryUsage>& OnMemoryUsageChanged() {
    static SharedEvent<MemoryUsage> event;
    return event;
}

void Subscribe() {
    // Assigning ends the earlier subscription, so a change is not raised twice.
    toDevice =
        Engine::Current().Get<MemoryPressure>().changed.Subscribe([](MemoryUsage level) { OnMemoryUsageChanged().Raise(level); });
}

void Unsubscribe() {
    toDevice.End();
}

}
