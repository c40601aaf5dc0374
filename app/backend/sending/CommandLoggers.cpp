/*
 * Puts together the log lines for requests and their endings. A line is a prefix, a part naming
 * the command and its method, and, for an ending, a part with the code and the text received. The
 * loggers hand that last part to LogEnding as a function, which is called only if the logger is
 * heard, so that no text is built in vain. The web logger also writes a number, by which a request
 * and its ending can be matched.
 */
#include "app/backend/sending/CommandLoggers.h"
#include "app/backend/sending/HttpStatus.h"
#include "common/text/StringUtilities.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app {

namespace {

// Printed as the code where there is no HTTP status, as after a timeout.
constexpr int noStatus = -1;

// Used for uploads and successful answers. The text of a failure is logged whole, even if the
// command asks for clamping.
std::string Shown(const IWebCommand& command, const std::string& text) {
    return command.NeedToClampLog() ? ClampForLog(text) : text;
}

std::string RequestPart(const IWebCommand& command, const std::string& address) {
    return Format("Request  {0}; {1} {2}; Upload data: {3};", command.TypeName(), ToUpper(command.Method()), address,
                  Shown(command, command.GetBody()));
}

std::string ResponsePart(const IWebCommand& command, const std::string& address) {
    return Format("Response {0}; {1} {2};", command.TypeName(), ToUpper(command.Method()), address);
}

std::string FailurePart(std::optional<int> status, const std::string& error, const std::string& text) {
    return Format(" Code: {0};  Error: {1} Download data: {2}", status, error, text);
}

std::string AnswerPart(const IWebCommand& command, int status, const std::string& reason, const std::string& text) {
    // The reason appears only for a failure; a success shows its code and the data.
    if (HttpStatus::Classify(status) != StatusClass::Success) return FailurePart(status, reason, text);
    return Format(" Code: {0};  Download data: {1}", status, Shown(command, text));
}

// Takes everything from the command itself. Without a status the line says code -1 and "unknown".
std::string AnswerPart(const IWebCommand& command) {
    const std::optional<int> status = command.StatusCode();
    const std::string reason = status ? HttpStatus::ReasonPhrase(*status) : "unknown";
    return AnswerPart(command, status.value_or(noStatus), reason, command.ResponseText());
}

}

std::string ClampForLog(std::string_view text) {
    return common::StringUtilities::Clamp(text, 200, true);
}

void WebCommandLogger::LogRequest(const IWebCommand& command, std::uint32_t number) const {
    if (logger.IsHeard()) logger.Log(Format("[Web] [{0}] {1}", number, RequestPart(command, ToText(command.Uri()))));
}

void WebCommandLogger::LogResponse(const IWebCommand& command, std::uint32_t number) const {
    LogEnding(command, number, [&] { return AnswerPart(command); });
}

void WebCommandLogger::LogTimeoutException(const IWebCommand& command, std::uint32_t number) const {
    // Says -1 whatever status the command may have, since the exchange did not come to its end.
    LogEnding(command, number, [&] { return FailurePart(noStatus, "Timeout exception", command.ResponseText()); });
}

void WebCommandLogger::LogResponseException(const IWebCommand& command, std::uint32_t number, const std::string& error) const {
    LogEnding(command, number,
              [&] { return FailurePart(command.StatusCode(), "Exception caught: " + error, command.ResponseText()); });
}

void WebCommandLogger::LogEnding(const IWebCommand& command, std::uint32_t number, const Outcome& outcome) const {
    // The outcome is evaluated inside this condition; calling it earlier would build the text for
    // every command.
    if (logger.IsHeard())
        logger.Log(Format("[Web] [{0}] {1}{2}", number, ResponsePart(command, ToText(command.Uri())), outcome()));
}

void ProxyLogger::LogRequest(const IWebCommand& command) const {
    if (logger.IsHeard()) logger.Log("[Proxy] " + RequestPart(command, command.GetFullUrl()));
}

void ProxyLogger::LogResponse(const IWebCommand& command) const {
    LogEnding(command, [&] { return AnswerPart(command); });
}

void ProxyLogger::LogLocalResponse(const IWebCommand& command, int status, const std::string& text) const {
    // The status and text are the caller's, as the command has no server answer to take them from.
    // "unknown" shows only if the status is not a success.
    LogEnding(command, [&] { return AnswerPart(command, status, "unknown", text); });
}

void ProxyLogger::LogEnding(const IWebCommand& command, const Outcome& outcome) const {
    // The address is left empty, so a GET reads "GET ;" here; the request line has the full
    // address.
    if (logger.IsHeard()) logger.Log("[Proxy] " + ResponsePart(command, "") + outcome());
}

}
