// Vibration. This device has no motor, so the log tells what would be felt.
#pragma once
#include "engine/base/Log.h"

namespace engine {

// As light as a notch of a wheel.
inline void HapticTick() {
    Log("Haptics: tick");
}

}
