// Hands the back-end client's events to the analytics manager. Until there is one they are dropped.
#pragma once
#include "common/services/IAnalyticsDelegate.h"
#include <functional>

namespace app {

class CommandsAnalyticsSender : public common::IAnalyticsDelegate {
public:
    using FindManager = std::function<common::IAnalyticsDelegate*()>;
    explicit CommandsAnalyticsSender(FindManager findManager) : findManager(std::move(findManager)) {}

    void LogEvent(const std::string& eventName, const common::EventParameters& parameters) override {
        if (common::IAnalyticsDelegate* manager = findManager()) manager->LogEvent(eventName, parameters);
    }

private:
    FindManager findManager;
};

}
