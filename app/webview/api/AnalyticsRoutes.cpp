// Events, checkpoints and user properties from pages.
#include "app/analytics/AnalyticsManager.h"
#include "app/loop/AppAnalytics.h"
#include "app/webview/api/PageRoute.h"

using namespace engine;
using namespace common;
using namespace app::page_api;

namespace app {

namespace {

Response HandleAnalyticSendEvent(const Request& request) {
    const Body body(request);
    Needed(AnalyticsManager::Instance).LogEvent(body.Text("eventName"), body.Read<EventParameters>("eventParams"));
    return RespondOk();
}

Response HandleLogCheckpoint(const Request& request) {
    const std::optional<std::string> label = Body(request).TextIfThere("label");
    if (!label) return Respond400("label is null");
    AppAnalytics::LogCheckPoint(*label);
    return RespondOk();
}

Response HandleAnalyticSetUserProperty(const Request& request) {
    const Body body(request);
    Needed(AnalyticsManager::Instance).SetUserProperty(body.Text("propertyName"), body.Value("propertyParams"));
    return RespondOk();
}

Response HandleAnalyticSetUserProperties(const Request& request) {
    const Json properties = Body(request).Value("properties");
    if (!properties.IsObject()) throw ArgumentException("The properties are not an object");
    for (const auto& [name, value] : properties.Entries()) Needed(AnalyticsManager::Instance).SetUserProperty(name, value);
    return RespondOk();
}

}

PageRoutes AnalyticsRoutes() {
    return {
        {"/analytic/sendEvent", HandleAnalyticSendEvent, Echoed("HandleAnalyticSendEvent")},
        {"/analytic/LogCheckpoint", HandleLogCheckpoint, Echoed("HandleLogCheckpoint")},
        {"/analytic/setUserProperty", HandleAnalyticSetUserProperty, Echoed("HandleAnalyticSetUserProperty")},
        {"/analytic/setUserProperties", HandleAnalyticSetUserProperties, Echoed("HandleAnalyticSetUserProperties")},
    };
}

}
