// The app's log: a line reaches the console and the listeners only if its tag is switched on (see DebugMask).
// Any thread may write; listeners run on the writer's thread. A line starts with its writer: "[Class.Operation] …".
#pragma once
#include "common/log/DebugTag.h"
#include "engine/base/Strings.h"
#include "engine/flow/SharedEvent.h"

namespace common {

class Exception;

// The numbers go out with analytics events.
NAMED_ENUM(LogSeverity, Error, Assert, Warning, Info, Exception);

namespace DebugTarv {

// By the console or any listener.
bool IsHeard(std::string_view tag);
void Write(LogSeverity severity, std::string_view tag, std::string_view message);
void Log(std::string_view tag, std::string_view message);
void LogWarning(std::string_view tag, std::string_view message);
void LogError(std::string_view tag, std::string_view message);

template <class... Values> void LogWarningFormat(std::string_view tag, std::string_view format, const Values&... values) {
    LogWarning(tag, engine::Format(format, values...));
}

template <class... Values> void LogErrorFormat(std::string_view tag, std::string_view format, const Values&... values) {
    LogError(tag, engine::Format(format, values...));
}

// Severity, tag and text of every line that passes.
engine::SharedEvent<LogSeverity, std::string_view, std::string_view>& OnLogFormat();
// Every fault in the engine's log, whatever the mask.
engine::SharedEvent<const Exception&>& OnLogException();
// Tagged lines that were dropped, and all lines of the engine's log.
engine::SharedEvent<LogSeverity, std::string_view>& LogMessageReceived();

// The tags that are switched on; none at first.
std::vector<std::string> MaskList();
void SetMaskList(std::vector<std::string> tags);
bool ShowNativeLogs();

// From now on the engine's log passes the same gate under the tag Native. Faults always reach the handler from before.
void Install();

}

}
