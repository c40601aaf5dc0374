// What the executors of start-up tell analytics.
#pragma once
#include "app/records/Language.h"
#include "common/services/IAnalyticsDelegate.h"
#include "engine/flow/Event.h"

namespace app {

struct StartUpEvents {
    engine::Event<Language> DeviceLanguageFetched;
    engine::Event<float> UserTimeZoneFetched; // minutes ahead of UTC
    engine::Event<std::int64_t> UserIdWasSet, AnalyticsMiroskIdChanged;
    engine::Event<const std::string&> PushPayloadReceived; // the key of the notification that opened the app
    engine::Event<int> AnalyticsSessionInfo;               // the count of runs
    engine::Event<> FirstAppStart, DeleteBackupDirectory, UserUpdated;
    engine::Event<bool> TrevaskInstalled, OlminuInstalled;
    engine::Event<const std::string&, const common::EventParameters&> LogEvent;
};

}
