/*
 * Sends lines to the tagged log under Client, unless one atomic switch, shared by all threads,
 * silences them.
 */
#include "common/log/Logger.h"
#include "common/log/DebugTarv.h"
#include <atomic>

namespace common::Logger {

namespace {
std::atomic<bool> isSilent = false;
}

void SetSilent(bool silent) {
    isSilent = silent;
}

bool IsSilent() {
    return isSilent;
}

void Log(std::string_view message) {
    if (!isSilent) DebugTarv::Log(DebugTag::Client, message);
}

// The other overload asks about silence, so the text is put together even when it is then dropped.
void Log(std::string_view tag, std::string_view message) {
    Log(engine::Format("[{0}] {1}", tag, message));
}

void Warning(std::string_view message) {
    if (!isSilent) DebugTarv::LogWarning(DebugTag::Client, message);
}

void Error(std::string_view message, bool ignoreSilent) {
    if (ignoreSilent || !isSilent) DebugTarv::LogError(DebugTag::Client, message);
}

}
