// Reports the start and the end of each exchange to analytics. Headers and successful answers never go there.
#pragma once
#include "app/backend/sending/IWebCommand.h"
#include "common/log/ILogger.h"
#include "common/services/IAnalyticsDelegate.h"

namespace app {

using IAnalyticsSender = common::IAnalyticsDelegate;

class RequestAnalytics {
public:
    RequestAnalytics(IAnalyticsSender& sender, common::ILogger& logger) : sender(sender), logger(logger) {}

    void LogRequest(const IWebCommand& command) const;
    // These never throw.
    void LogResponse(const IWebCommand& command, double milliseconds) const;
    void LogResponseTimeout(const IWebCommand& command, double milliseconds) const;
    void LogResponseException(const IWebCommand& command, double milliseconds) const;

private:
    struct Ending {
        std::string_view reporter;
        std::string status;
        std::optional<int> statusCode;
    };
    void LogEnding(const IWebCommand& command, double milliseconds, const Ending& ending) const;

    IAnalyticsSender& sender;
    common::ILogger& logger;
};

}
