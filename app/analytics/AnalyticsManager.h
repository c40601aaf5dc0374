// The hub through which every analytics event and user property passes. Any thread may log; the destinations get it on the
// main thread, without e-mail addresses and phone numbers with +7. What is logged before Init waits for it.
#pragma once
#include "app/analytics/AnalyticsSubManagerBase.h"
#include "engine/flow/SharedEvent.h"
#include <atomic>

namespace app {

class AnalyticsManager : public common::IAnalyticsDelegate {
public:
    using Parameters = common::EventParameters;

    static inline AnalyticsManager* Instance = nullptr;

    AnalyticsManager();
    ~AnalyticsManager() override;

    // On the logging thread, with the parameters as they were logged.
    engine::SharedEvent<const std::string&, const Parameters&> OnLogEvent;

    // For any thread. Parameters that are null are left out.
    void LogEvent(const std::string& eventName, const Parameters& parameters = {}) override;
    void SetupUser(const std::string& userId);
    // An experiment's group (isAB) reaches the destinations, but not UserProperties.
    void SetUserProperty(const std::string& name, engine::Json value, bool isAB = false);
    void SetOnceUserProperty(const std::string& name, engine::Json value) { SetOnceUserProperties({{name, value}}); }
    void SetAddUserProperty(const std::string& name, engine::Json value) { SetAddUserProperties({{name, value}}); }
    void SetAppendUserProperty(const std::string& name, engine::Json value) { SetAppendUserProperties({{name, value}}); }
    void SetUserProperties(Parameters properties) { Change(PropertyKind::Set, std::move(properties)); }
    void SetOnceUserProperties(Parameters properties) { Change(PropertyKind::SetOnce, std::move(properties)); }
    void SetAddUserProperties(Parameters properties) { Change(PropertyKind::Add, std::move(properties)); }
    void SetAppendUserProperties(Parameters properties) { Change(PropertyKind::Append, std::move(properties)); }
    bool Initialized() const { return initialized; }

    // The rest is for the main thread. The destinations outlast the hub.
    void Init(std::vector<AnalyticsSubManagerBase*> destinations);
    // Once a frame.
    void Update();
    void SetGuid(const std::string& guid);
    void OnApplicationPause(bool paused);
    void CacheUserProperty(const std::string& name, engine::Json value);
    const Parameters& UserProperties() const { return userProperties; }

private:
    using Call = std::function<void()>;
    void Change(PropertyKind kind, Parameters properties);
    void Enqueue(Call call);
    void OnMainThread(Call call);
    void TellAll(const std::function<void(AnalyticsSubManagerBase&)>& tell) const;

    std::vector<AnalyticsSubManagerBase*> subManagers;
    Parameters userProperties;
    std::mutex queueLock;
    std::vector<Call> queue;
    std::atomic<bool> initialized = false;
    bool focusOnStart = true;
};

// For services that are built before the hub is ready: until then their events are dropped.
class AnalyticsEventsListenerDelegate : public common::IAnalyticsDelegate {
public:
    void LogEvent(const std::string& eventName, const common::EventParameters& parameters = {}) override;
};

}
