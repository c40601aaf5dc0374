// What pages report goes to the analytics hub, if there is one.
#pragma once
#include "app/analytics/AnalyticsManager.h"

namespace app::WebViewAnalytic {

inline void Send(const std::string& eventName, const common::EventParameters& parameters) {
    if (AnalyticsManager::Instance) AnalyticsManager::Instance->LogEvent(eventName, parameters);
}

inline void SetUserProperty(const std::string& name, const engine::Json& value) {
    if (AnalyticsManager::Instance) AnalyticsManager::Instance->SetUserProperty(name, value);
}

}
