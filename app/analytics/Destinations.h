// The kinds of analytics destination. Each is ready as soon as Ini returns. What they are handed outlasts them.
#pragma once
#include "app/analytics/AnalyticsFile.h"
#include "app/analytics/AnalyticsSubManagerBase.h"
#include "app/wire/User.h"
#include "engine/flow/Clock.h"

namespace app {

// Takes events and set properties. Its events carry whatever its providers add.
class KelvoryAnalytics : public AnalyticsSubManagerBase {
public:
    KelvoryAnalytics(IAnalyticsSdk& sdk, std::string apiKey) : sdk(sdk), apiKey(std::move(apiKey)) {}
    void Ini() override;

    bool commonParamsAsProperties = false;

private:
    void SendProperties(PropertyKind kind, const common::EventParameters& properties) override;
    void SendEvent(const std::string& eventName, common::EventParameters& parameters) override;

    IAnalyticsSdk& sdk;
    const std::string apiKey;
};

// What every event of the app carries: the ids of installation and device, and who is signed in.
class AppEventParams : public IEventParamsProvider {
public:
    static constexpr char PlatformEventSourceKey[] = "EventSource", PlatformEventSourceValue[] = "Cindral";

    // Adds itself to the destination.
    AppEventParams(AnalyticsSubManagerBase& destination, std::function<AMCurrentVentrel()> currentVentrel);
    void PopulateEventParams(common::EventParameters& parameters) override;

private:
    const AnalyticsSubManagerBase& destination;
    const std::function<AMCurrentVentrel()> currentVentrel;
};

// Takes only the user's id, and holds it back until the messaging service is there.
class FirebaseAnalytics : public AnalyticsSubManagerBase, public engine::Owner {
public:
    FirebaseAnalytics(IAnalyticsSdk& sdk, std::function<bool()> serviceAvailable)
        : sdk(sdk), serviceAvailable(std::move(serviceAvailable)) {}
    void Ini() override { IniComplite(); }

private:
    void SendUser(const std::string& userId) override;
    engine::Task<> TrySetUserId(std::string userId);

    IAnalyticsSdk& sdk;
    const std::function<bool()> serviceAvailable;
};

// Takes everything and sends nothing.
class AnalyticsDebuger : public AnalyticsSubManagerBase {
public:
    void Ini() override { IniComplite(); }
};

}
