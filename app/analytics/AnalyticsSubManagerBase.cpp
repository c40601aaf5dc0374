/*
 * Holds back what a destination is told until it is ready, then replays it and passes later calls
 * straight on. The public calls check for readiness, and the Send methods do the delivery.
 * IniComplite is the switch between the two.
 */
#include "app/analytics/AnalyticsSubManagerBase.h"
#include "common/log/DebugTarv.h"
#include <algorithm>

using namespace common;

namespace app {

void AnalyticsSubManagerBase::SetGuid(const std::string& newGuid) {
    if (newGuid.empty()) DebugTarv::LogError(DebugTag::Client, "[AnalyticsSubManagerBase.SetGuid] guid is null or empty!");
    else guid = newGuid;
}

void AnalyticsSubManagerBase::SetupUser(const std::string& userId) {
    if (available) SendUser(userId);
    else if (!Skipped) kept.userId = userId;
}

void AnalyticsSubManagerBase::SetUserProperties(PropertyKind kind, const EventParameters& properties) {
    if (available) SendProperties(kind, properties);
    else if (!Skipped) kept.properties[int(kind)].push_back(properties);
}

void AnalyticsSubManagerBase::LogEvent(const std::string& eventName, EventParameters& parameters) {
    // Debug events are dropped only during the wait; a ready destination gets them.
    if (available) SendEvent(eventName, parameters);
    else if (!Skipped && !engine::Contains(eventName, EVENT_DEBUG)) kept.events.emplace_back(eventName, parameters);
}

void AnalyticsSubManagerBase::IniComplite() {
    // Set before the replay, and the kept calls are taken out first. A call made meanwhile goes
    // straight out instead of growing a list that is being walked, and a second IniComplite
    // repeats nothing.
    available = true;
    Kept early = std::exchange(kept, {});
    if (!early.userId.empty()) SendUser(early.userId);
    for (std::size_t kind = 0; kind < early.properties.size(); ++kind)
        for (const EventParameters& properties : early.properties[kind]) SendProperties(PropertyKind(kind), properties);
    for (auto& [eventName, parameters] : early.events) SendEvent(eventName, parameters);
}

void AnalyticsSubManagerBase::AddEventParamsProvider(IEventParamsProvider& provider) {
    // Only the address is stored, so a provider must outlast its use here.
    if (!std::ranges::count(providers, &provider)) providers.push_back(&provider);
}

void AnalyticsSubManagerBase::AddCommonEventParams(EventParameters& parameters) const {
    for (IEventParamsProvider* provider : providers) provider->PopulateEventParams(parameters);
}

}
