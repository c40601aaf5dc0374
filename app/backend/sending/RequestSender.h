// Performs one HTTP exchange for a command, and sorts its end into success, HTTP error or network error. It never retries.
#pragma once
#include "app/backend/sending/CommandLoggers.h"
#include "app/backend/sending/HttpStatus.h"
#include "app/backend/sending/RequestAnalytics.h"
#include "app/network/BaseNetworkingService.h"
#include <map>

namespace app {

// What sending needs of the app. All of it outlasts the sender.
struct SendingServices {
    common::ILogger& logger;
    BaseNetworkingService& networking;
    IAnalyticsSender& analytics;
    double timeout = HttpClientWrapper::DEFAULT_TIMEOUT; // seconds for one exchange
};

// The sender's owner hears of each outcome first, before the response handlers.
class IOutcomeHooks {
public:
    virtual ~IOutcomeHooks() = default;
    virtual void OnSuccess(IWebCommand& command) = 0;
    virtual void OnHttpError(IWebCommand& command) = 0;
    // There is a server, but it gave this command no answer, or one that says "later", after so many seconds if it named any.
    virtual void OnPutOff(IWebCommand& command, double retryAfter) = 0;
    // No server was reached.
    virtual void OnNetworkError(IWebCommand& command) = 0;
    // Whether the write is still to be sent, now that its look is answered.
    virtual bool Weigh(IWebCommand&, const IWebCommand&) { return true; }
};

class RequestSender : public engine::Owner {
public:
    RequestSender(IOutcomeHooks& hooks, const SendingServices& services) : hooks(hooks), services(services) {}
    ~RequestSender() { EndAll(); }

    // True after a 2xx answer.
    engine::Task<bool> SendCommand(SharedCommand command);
    void Abort(const IWebCommand& command);
    // All exchanges that carry a token.
    void AbortAuthorized();
    void AddResponseHandler(IResponseHandler& handler) { handlers.push_back(&handler); }

private:
    struct Exchange {
        HttpClientLease client;
        bool aborted = false;
    };

    engine::Task<engine::HttpResponse> Perform(SharedCommand command);
    // For a command or for its look.
    engine::Task<engine::HttpResponse> Exchanged(SharedCommand command, SharedCommand sent);
    StatusClass ReportAnswer(const IWebCommand& command, std::uint32_t number, double milliseconds) const;
    void ReportFailure(const IWebCommand& command, std::uint32_t number, double milliseconds,
                       const engine::HttpResponse& failed) const;
    void ConcludeSuccess(IWebCommand& command);
    void ConcludeHttpError(IWebCommand& command);
    void ConcludeNetworkError(IWebCommand& command, const std::function<void()>& tellOwner);
    void TellHandlers(void (IResponseHandler::*handle)(const IWebCommand&), const IWebCommand& command) const;

    IOutcomeHooks& hooks;
    SendingServices services;
    WebCommandLogger commandLogger{services.logger};
    RequestAnalytics analytics{services.analytics, services.logger};
    std::map<const IWebCommand*, Exchange*> inFlight;
    std::vector<IResponseHandler*> handlers;
};

}
