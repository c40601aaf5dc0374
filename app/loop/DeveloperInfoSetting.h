// What support asks about an installation: how often the app ran, and on which devices.
#pragma once
#include "app/loop/Msg.h"

namespace app::DeveloperInfoSetting {

inline constexpr char RunCountKey[] = "device_run_app_count";
inline constexpr char DeviceIdKey[] = "device_run_app_id";

// Tells the app loop too. A count that cannot be read stays as it is.
void IncrementRunCount(const Msgs& msgs);
// Adds this device to the history, unless it is the last one there.
void SaveDeviceId();

}
