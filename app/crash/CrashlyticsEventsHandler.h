// The app's gate to the breadcrumbs of crash reports. Any thread may call.
#pragma once
#include "app/crash/CrashlyticsWrapper.h"
#include <atomic>

namespace app {

class CrashlyticsEventsHandler {
public:
    static void Init() { isInited = true; }
    // Nothing before Init.
    static void LogCheckpoint(std::string_view text) {
        if (isInited) CrashlyticsWrapper::Log(text);
    }

private:
    static inline std::atomic<bool> isInited = false;
};

}
