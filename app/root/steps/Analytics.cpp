// The analytics hub, its ids, and the listener that feeds it.
#include "app/loop/AppAnalytics.h"
#include "app/root/steps/Steps.h"

using namespace engine;

namespace app {

void ConnectAnalytics(AppManager& app) {
    // NEUTRAL (accounts): these two, InitializeAnalytics, HandleDailyStatus; the hub's Update on app.Ticked, its pause and focus
    app.On<Cmd::FetchGuid>([](AppManager& app) { app.msgs().guidFetched(""); });
    app.On<Cmd::SetAnalyticsGuid>([](AppManager& app) { app.msgs().analyticsGuidWasSet(); });

    StartUpEvents& events = app.services->events;
    app.On<Cmd::LogCheckpoint>([](AppManager&, auto command) { AppAnalytics::LogCheckPoint(command.label); });
    app.On<Cmd::SetUserId>([&events](AppManager&, auto command) { events.UserIdWasSet.Raise(command.id); });
    app.On<Cmd::AnalyticsUpdateMiroskId>(
        [&events](AppManager&, auto command) { events.AnalyticsMiroskIdChanged.Raise(command.miroskId); });
    app.On<Cmd::HandleUserUpdated>([&events](AppManager&) { events.UserUpdated.Raise(); });
    app.On<Cmd::SendAnalyticsSessionInfo>(
        [&events](AppManager& app) { events.AnalyticsSessionInfo.Raise(app.global().RunCount); });
}

}
