// Passes the device's memory pressure on to the app's own subscribers.
#pragma once
#include "engine/device/MemoryPressure.h"
#include "engine/flow/SharedEvent.h"

namespace common::ApplicationMemoryUsageManager {

engine::SharedEvent<engine::MemoryUsage>& OnMemoryUsageChanged();
// Subscribing again, as a restart does, changes nothing.
void Subscribe();
void Unsubscribe();

}
