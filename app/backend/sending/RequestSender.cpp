/*
 * Carries one command from its first log line to its outcome. SendCommand reports the start,
 * Perform fetches the answer, if need be after a look at what the server has, and Exchanged does
 * each single exchange. The end is then logged and sorted, and the owner's hook runs before the
 * response handlers. While an exchange runs, inFlight points to it, so that Abort can find and
 * cancel it.
 */
#include "app/backend/sending/RequestSender.h"
#include "engine/base/Strings.h"
#include <chrono>
#include <ctime>

using namespace engine;

namespace app {

namespace {

// Shared by all senders, so a number ties a request's log line to its answer's throughout one run
// of the app.
std::uint32_t latestRequestNumber = 0;

HttpClientWrapper::Exchange SendThroughHttpClient(const IWebCommand& command, const HttpClientLease& client) {
    for (const auto& [name, value] : command.Headers()) client->AddRequestHeader(name, value);
    const std::string method = command.Method();
    const std::string url = command.GetFullUrl();
    if (method == "GET") return client->GetAsync(url);
    if (method == "POST") return client->PostAsync(url, HttpContent{command.GetBody()});
    if (method == "PUT") return client->PutAsync(url, HttpContent{command.GetBody()});
    if (method == "DELETE") return client->DeleteAsync(url);
    // Exchanged catches this and makes it an InvalidRequest failure, so the command is put off
    // like one that got no answer.
    throw std::invalid_argument(Format("[RequestSender.SendThroughHttpClient]: Unknown method {0} in command {1}. Can't send",
                                       method, FullNameOf(typeid(command))));
}

// These fail before any server gets the request, so the owner is told that there is no network.
// After other failures, such as a time-out, only this command is put off.
bool NoServerReached(HttpFailure failure) {
    return failure == HttpFailure::NameResolutionFailure || failure == HttpFailure::ConnectFailure ||
           failure == HttpFailure::SecureChannelFailure;
}

// Reads the date as UTC whatever the device's time zone. 0 stands for a text that isn't such a
// date.
std::time_t HttpDate(const std::string& text) {
    std::tm parts{};
    return strptime(text.c_str(), "%a, %d %b %Y %H:%M:%S GMT", &parts) ? timegm(&parts) : 0;
}

// In seconds; 0 if it names none. A date counts from the server's own, as the device's clock may be wrong.
double RetryAfter(const HttpResponse& response) {
    const std::string named = response.headers.Find("Retry-After").value_or("");
    // "40" gives 40. A date of 10:00:40 in an answer dated 10:00:00 gives 40, too; without a
    // readable Date header the result is 0.
    if (const auto seconds = ParseInteger(named)) return double(*seconds);
    const std::time_t now = HttpDate(response.headers.Find("Date").value_or(""));
    return now ? double(HttpDate(named) - now) : 0;
}

}

// Takes the shared pointer by value, so the command outlives the wait even if the queue drops it
// meanwhile.
Task<bool> RequestSender::SendCommand(SharedCommand command) {
    const std::uint32_t number = ++latestRequestNumber;
    Guarded(*command, [&] {
        analytics.LogRequest(*command);
        commandLogger.LogRequest(*command, number);
    });
    TellHandlers(&IResponseHandler::HandleSend, *command);

    const auto start = std::chrono::steady_clock::now();
    HttpResponse response = co_await Perform(command);
    const double milliseconds = std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();

    if (!response.Arrived()) {
        ReportFailure(*command, number, milliseconds, response);
        ConcludeNetworkError(*command, [&] {
            if (NoServerReached(response.failure)) hooks.OnNetworkError(*command);
            else hooks.OnPutOff(*command, 0);
        });
        co_return false;
    }
    // Must come before ReportAnswer, which reads the status from the command.
    command->HttpResponse = std::move(response);
    const StatusClass status = ReportAnswer(*command, number, milliseconds);
    // What a write was to change has only changed if the server says so. A hotel's login page may redirect it, too.
    const bool isRefused = HttpStatus::Classify(command->HttpResponse->status) == StatusClass::HttpError;
    // A write answered 200 with a foreign page is unanswered and will be tried again. One answered
    // 404 was refused, which settles it.
    const bool isUnanswered = !isRefused && !command->IsRead() && !command->IsAnswered();
    // Asked before success, because an unanswered write may well have a 2xx status.
    if (isUnanswered || HttpStatus::IsWorthAnotherTry(command->HttpResponse->status))
        ConcludeNetworkError(*command, [&] { hooks.OnPutOff(*command, RetryAfter(*command->HttpResponse)); });
    else if (status == StatusClass::Success) ConcludeSuccess(*command);
    else ConcludeHttpError(*command);
    // Agrees with the branches above: an unanswered write isn't a success, whatever its status.
    co_return status == StatusClass::Success && !isUnanswered;
}

// A command whose look fails has failed itself. If the look shows that nothing is left to send, its answer becomes the command's.
Task<HttpResponse> RequestSender::Perform(SharedCommand command) {
    if (const SharedCommand look = command->Look()) {
        HttpResponse response = co_await Exchanged(command, look);
        // An empty answer and "not found" mean that there is nothing yet, or that the connection is bad: so it looks twice.
        const bool isSilent = response.Succeeded() && response.body.empty();
        // The second answer replaces the first, whatever it is.
        if (isSilent || response.status == HttpStatus::NotFound) response = co_await Exchanged(command, look);
        if (!response.Arrived()) co_return response;
        look->HttpResponse = response;
        // "Not found" after the second look counts as seen: there is nothing there yet, and Weigh
        // can decide on that.
        const bool isSeen = response.status == HttpStatus::NotFound || (response.Succeeded() && look->IsAnswered());
        // After a look that ends in a 503, say, the write isn't sent at all; SendCommand treats
        // the 503 as the write's own answer and puts it off.
        if (!isSeen || !hooks.Weigh(*command, *look)) co_return response;
    }
    co_return co_await Exchanged(command, command);
}

Task<HttpResponse> RequestSender::Exchanged(SharedCommand command, SharedCommand sent) {
    Exchange exchange{HttpClientLease(services.networking.HttpClientPool())};
    exchange.client->SetTimeout(services.timeout);
    // Listed under the command even when its look is being sent, so aborting the command stops the
    // look as well.
    inFlight[command.get()] = &exchange;

    // Stands if the client gives no answer object at all; an exception replaces only the reason.
    HttpResponse response{.failure = HttpFailure::InvalidRequest, .why = "there is no address"};
    try {
        if (auto answer = co_await SendThroughHttpClient(*sent, exchange.client)) response = std::move(*answer);
    } catch (const std::exception& failure) {
        response.why = failure.what();
    }
    // The exchange lives in this coroutine, so the pointer must go before it ends. Searching by
    // exchange leaves the entry alone if it has come to point to another one.
    std::erase_if(inFlight, [&](const auto& entry) { return entry.second == &exchange; });
    // The answer may have been on its way to this thread already.
    if (exchange.aborted) co_return HttpResponse{.failure = HttpFailure::Cancelled, .why = "the command was aborted"};
    co_return response;
}

// Does nothing if the command isn't being sent. The entry stays until Exchanged goes on and
// removes it.
void RequestSender::Abort(const IWebCommand& command) {
    const auto entry = inFlight.find(&command);
    if (entry == inFlight.end()) return;
    entry->second->aborted = true;
    entry->second->client->CancelPendingRequests();
}

void RequestSender::AbortAuthorized() {
    for (const auto& [command, exchange] : inFlight)
        if (command->AuthorizationRequired()) Abort(*command);
}

StatusClass RequestSender::ReportAnswer(const IWebCommand& command, std::uint32_t number, double milliseconds) const {
    commandLogger.LogResponse(command, number);
    analytics.LogResponse(command, milliseconds);
    const int status = command.HttpResponse->status;
    const StatusClass outcome = HttpStatus::Classify(status);
    // A 300, for example, goes to analytics as UnknownError, but from here on counts as an HTTP
    // error, so that the command gets a definite end.
    if (outcome != StatusClass::UnknownError) return outcome;
    services.logger.Warning("[RequestSenderBase.SendCommand] unhandled command.HttpResponse.StatusCode: " +
                            HttpStatus::Name(status));
    return StatusClass::HttpError;
}

void RequestSender::ReportFailure(const IWebCommand& command, std::uint32_t number, double milliseconds,
                                  const HttpResponse& failed) const {
    const std::string summary =
        Format("Exception: {0}. Message={1}. Command uri : {2}", failed.failure, ClampForLog(failed.why), command.Uri());
    // Time-outs get their own log entry and analytics event; all other failures share one.
    if (failed.failure == HttpFailure::Timeout) {
        services.logger.Warning("[RequestSenderBase.SendCommand] Timeout " + summary);
        commandLogger.LogTimeoutException(command, number);
        analytics.LogResponseTimeout(command, milliseconds);
    } else {
        services.logger.Warning("[RequestSenderBase.SendCommand] " + summary + ", Ex: " + failed.Error());
        commandLogger.LogResponseException(command, number, failed.why);
        analytics.LogResponseException(command, milliseconds);
    }
}

void RequestSender::ConcludeSuccess(IWebCommand& command) {
    Guarded(command, [&] { hooks.OnSuccess(command); });
    TellHandlers(&IResponseHandler::HandleSuccess, command);
}

void RequestSender::ConcludeHttpError(IWebCommand& command) {
    Guarded(command, [&] { hooks.OnHttpError(command); });
    TellHandlers(&IResponseHandler::HandleHttpError, command);
}

// The caller chooses which hook the owner gets, put off or no network. The handlers hear of a
// network error in both cases.
void RequestSender::ConcludeNetworkError(IWebCommand& command, const std::function<void()>& tellOwner) {
    Guarded(command, tellOwner);
    TellHandlers(&IResponseHandler::HandleNetworkError, command);
}

void RequestSender::TellHandlers(void (IResponseHandler::*handle)(const IWebCommand&), const IWebCommand& command) const {
    // Walks a copy, as a handler may add another one while it is being told. Each call is guarded
    // by itself, so one that throws doesn't keep the news from the rest.
    for (IResponseHandler* handler : std::vector(handlers)) Guarded(command, [&] { (handler->*handle)(command); });
}

}
