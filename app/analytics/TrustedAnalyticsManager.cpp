/*
 * Forwards events to the listener delegate and remembers, by name, those sent through LogOnce. The
 * two HTTP functions build their parameters and go through LogEvent without console output.
 * LogOnce and LogExactlyOnce ask WasSent first and differ in what a repeated name brings: a log
 * line or an error event.
 */
#include "app/analytics/TrustedAnalyticsManager.h"
#include "app/analytics/AnalyticsManager.h"
#include "common/collections/DictUtils.h"
#include "common/log/DebugTarv.h"
#include <set>

using namespace common;
using DictUtils::DictToString;

namespace app::TrustedAnalyticsManager {

namespace {

// Tells whether the name was there before this call, and adds it if record is true. Test and
// insertion share one lock, so of two threads with the same new name only one gets false. The set
// is never emptied, so a name counts until the process ends.
bool WasSent(const std::string& eventName, bool record) {
    static std::mutex lock;
    static std::set<std::string> sentEvents;
    const std::lock_guard held(lock);
    return record ? !sentEvents.insert(eventName).second : sentEvents.contains(eventName);
}

}

void HttpRequestStarted(const std::string& method, const std::string& host, const std::string& path) {
    LogEvent("http_request_TRUSTED", {{"method", method}, {"host", host}, {"path", path}}, false);
}

void HttpResponseArrived(const std::string& method, const std::string& host, const std::string& path, double timeMs,
                         const std::string& status, std::optional<std::int64_t> statusCode, const std::string& errorBody) {
    EventParameters parameters{{"method", method}, {"host", host}, {"path", path}, {"time", timeMs}, {"status", status}};
    // An absent code or an empty body leaves its key out altogether.
    if (statusCode) parameters.emplace_back("statusCode", *statusCode);
    if (!errorBody.empty()) parameters.emplace_back("errorBody", errorBody);
    LogEvent("http_response_TRUSTED", parameters, false);
}

void LogEvent(const std::string& eventName, const EventParameters& parameters, bool logToConsole) {
    AnalyticsEventsListenerDelegate().LogEvent(eventName, parameters);
    if (logToConsole) DebugTarv::Log(DebugTag::Client, "---- " + eventName + " ---\n" + DictToString(parameters));
}

void LogOnce(const std::string& eventName, const EventParameters& parameters) {
    if (WasSent(eventName, true)) DebugTarv::Log(DebugTag::Client, "ignored " + eventName + "\n" + DictToString(parameters));
    else LogEvent(eventName, parameters, true);
}

void LogExactlyOnce(const std::string& eventName, const EventParameters& parameters) {
    // Looks without recording, so only names that went through LogOnce count as repeated.
    if (!WasSent(eventName, false)) return LogEvent(eventName, parameters, true);
    DebugTarv::LogErrorFormat(DebugTag::Critical, "{0}\n{1}\n{2}", MULTIPLE_EVENTS_ERROR, eventName, DictToString(parameters));
    // Goes through LogEvent and not LogOnce, so each repetition is reported and not just the
    // first.
    LogEvent(MULTIPLE_EVENTS_ERROR, {{"raisedEventName", eventName}}, true);
}

}
