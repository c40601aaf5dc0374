/*
 * Holds a single message in memory for the life of the process: a new save replaces it, reading
 * leaves it in place, and only a reset empties it.
 */
#include "app/loop/session/TempMemento.h"
#include "common/log/DebugTarv.h"

using namespace common;

namespace app::mvu::TempMemento {

namespace {

std::string launchMapMsg;

}

bool SaveLaunchMapMessage(const std::string& message) {
    if (engine::IsBlank(message)) {
        DebugTarv::LogError(DebugTag::Client, "[TempMemento.SaveLaunchMapMessage] msg is null or empty");
        return false;
    }
    launchMapMsg = message;
    return true;
}

std::string GetLaunchMapMessage() {
    if (launchMapMsg.empty())
        DebugTarv::LogWarning(DebugTag::Client, "[TempMemento.GetLaunchMapMessage] launchMapMsg is null or empty");
    return launchMapMsg;
}

void ResetLaunchMapMessage() {
    launchMapMsg.clear();
}

}
