/*
 * Carries a failed check to the log, then to the handlers of OnLogsSend, and last into an
 * exception, each behind its own switch, so a throw comes after both reports.
 */
#include "common/log/Assert.h"
#include "common/Exception.h"
#include "common/log/DebugTarv.h"

namespace common::Assert {

engine::SharedEvent<std::string_view, std::string_view>& OnLogsSend() {
    // Never freed, so a check that fails while static objects are destroyed can still raise it.
    static auto& event = *new engine::SharedEvent<std::string_view, std::string_view>;
    return event;
}

bool IsTrue(bool condition, const Message& message, Where where) {
    if (condition) return true;
    const std::string text = message.Made();
    const std::string location = LocationText(where);
    if (LogCindralError) DebugTarv::LogError(DebugTag::Critical, "Assertion failed! " + text + "\n" + location);
    if (SendToAnalytic) OnLogsSend().Raise(text, location);
    if (ThrowException) throw Exception(text, where);
    return false;
}

}
