/*
 * Turns a command and the way its exchange ended into analytics events. Each start gives one event
 * with method, host and path; the three kinds of ending all pass through LogEnding, which adds the
 * time, the status and the error text.
 */
#include "app/backend/sending/RequestAnalytics.h"
#include "app/backend/sending/HttpStatus.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app {

namespace {

common::EventParameters RequestParameters(const IWebCommand& command) {
    // Without an address the host becomes "://" and the path stays empty.
    const Url url = command.Uri().value_or(Url{});
    return {{"method", command.Method()}, {"host", url.scheme + "://" + url.host}, {"path", url.path}};
}

}

void RequestAnalytics::LogRequest(const IWebCommand& command) const {
    sender.LogEvent("http_request_TRUSTED", RequestParameters(command));
}

void RequestAnalytics::LogResponse(const IWebCommand& command, double milliseconds) const {
    // A missing code is classified as 0, while the event's own code stays empty.
    const StatusClass status = HttpStatus::Classify(command.StatusCode().value_or(0));
    LogEnding(command, milliseconds, {"LogAnalyticsResponse", NameOf(status), command.StatusCode()});
}

void RequestAnalytics::LogResponseTimeout(const IWebCommand& command, double milliseconds) const {
    // No answer came, so the 408 is put in here.
    LogEnding(command, milliseconds, {"LogAnalyticsResponseTimeout", "TimeOut", HttpStatus::RequestTimeout});
}

void RequestAnalytics::LogResponseException(const IWebCommand& command, double milliseconds) const {
    LogEnding(command, milliseconds, {"LogAnalyticsResponseException", NameOf(StatusClass::UnknownError), command.StatusCode()});
}

void RequestAnalytics::LogEnding(const IWebCommand& command, double milliseconds, const Ending& ending) const {
    // Covers building the parameters as well as sending them, so a failing report becomes a log
    // line and the command's outcome still gets handled.
    try {
        common::EventParameters parameters = RequestParameters(command);
        parameters.emplace_back("time", milliseconds);
        parameters.emplace_back("status", ending.status);
        parameters.emplace_back("statusCode", ending.statusCode);
        // A successful answer may hold the child's name and birth date.
        const bool succeeded = ending.status == NameOf(StatusClass::Success);
        parameters.emplace_back("errorBody", succeeded ? "" : command.ResponseText());
        sender.LogEvent("http_response_TRUSTED", parameters);
    } catch (const std::exception& failure) {
        logger.Error(Format("[RequestSenderBase.{0}] exception caught: {1}", ending.reporter, failure.what()));
    }
}

}
