/*
 * Keeps a game's analytics properties in one JSON object and passes events on to GameProtocol.
 * AnalyticsClient builds on the mock: it tells the host of each property change and then has the
 * mock store it, so GetProperty reads the local copy without asking the host.
 */
#include "kit/AnalyticsClient.h"
#include "common/log/Logger.h"
#include "kit/GameProtocol.h"

using namespace engine;
namespace Logger = common::Logger;

namespace kit {

Json MockAnalyticsClient::GetProperty(const std::string& name) const {
    const Json* value = allProperties.FindExact(name);
    return value ? *value : Json();
}

void MockAnalyticsClient::SetProperties(const Json& properties) {
    // Merges: names that are not in the given object keep their values.
    for (const auto& [name, value] : properties.Entries()) allProperties.Set(name, value);
}

void MockAnalyticsClient::SendEvent(const std::string& name, const Json& properties) {
    Logger::Log("[GameAnalytics] SendEvent: " + name);
    Logger::Log("[GameAnalytics] Event Properties: " + PropertiesToString(properties));
    Logger::Log("[GameAnalytics] All Properties: " + PropertiesToString(allProperties));
    // Only the event's own properties travel with it; AnalyticsClient has already told the host of
    // the shared ones in SetProperties.
    GameProtocol::SendAnalyticsEvent(name, properties);
}

std::string MockAnalyticsClient::PropertiesToString(const Json& properties) {
    std::string lines;
    for (const auto& [name, value] : properties.Entries()) lines += name + ": " + value.Plain() + "\n";
    return lines;
}

void AnalyticsClient::SetProperties(const Json& properties) {
    Logger::Log("[GameAnalytics] SetProperty: " + PropertiesToString(properties));
    GameProtocol::SetGameAnalyticsProperties(properties, false);
    // The class name is needed here: a plain call would be virtual and come back to this method
    // without end.
    MockAnalyticsClient::SetProperties(properties);
}

void AnalyticsClient::UnsetProperty(const std::string& name) {
    // The null only carries the name; the true flag is what sets this apart from the false of
    // SetProperties.
    GameProtocol::SetGameAnalyticsProperties(Json::Members{{name, nullptr}}, true);
}

}
