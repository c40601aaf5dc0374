// Watches the analytics events for the end of a game, and tells the back end's daily tasks of it.
#pragma once
#include "common/services/IAnalyticsDelegate.h"
#include "engine/flow/SharedEvent.h"

namespace app {

class AnalyticsManager;

class DailyManager {
public:
    // Called on the main thread, whichever thread logged the event.
    using Send = std::function<void(const common::EventParameters&)>;
    DailyManager(AnalyticsManager& hub, Send sendEventInDaily);

    void Subscribe();
    void Unsubscribe() { subscription.End(); }

private:
    void OnLogEvent(const common::EventParameters& parameters) const;

    AnalyticsManager& hub;
    const std::shared_ptr<const Send> send;
    engine::SharedSubscription subscription;
};

}
