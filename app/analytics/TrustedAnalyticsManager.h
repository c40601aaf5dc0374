// The events about the web client's requests, and events that go out once a run. Any thread; dropped until the hub is ready.
#pragma once
#include "common/services/IAnalyticsDelegate.h"

namespace app::TrustedAnalyticsManager {

inline constexpr char MULTIPLE_EVENTS_ERROR[] = "multiple_events_error_TRUSTED";

void HttpRequestStarted(const std::string& method, const std::string& host, const std::string& path);
void HttpResponseArrived(const std::string& method, const std::string& host, const std::string& path, double timeMs,
                         const std::string& status, std::optional<std::int64_t> statusCode, const std::string& errorBody);

void LogEvent(const std::string& eventName, const common::EventParameters& parameters, bool logToConsole);
void LogOnce(const std::string& eventName, const common::EventParameters& parameters);
// Sends an error event instead if LogOnce has sent that name.
void LogExactlyOnce(const std::string& eventName, const common::EventParameters& parameters);

}
