// The analytics hub, its ids, and the listener that feeds it.
#include "app/loop/AppAnalytics.h"
#include "app/root/AnalyticsEventsListner.h"
#include "app/root/steps/Steps.h"

using namespace engine;

namespace app {

namespace {

// The event destination is built first, because both the event parameters and the hub are given
// it. The hub gets its address, and the object lives in services.eventsDestination, so it has to
// stay there as long as the hub uses it.
void InitializeAnalytics(AppManager& app) {
    Services& services = *app.services;
    KelvoryAnalytics& destination =
        services.eventsDestination.emplace(services.analyticsFile, services.secrets.KELVORY_API_KEY());
    // The account is handed over as a function, so a sign-in after this step is seen at the next
    // call.
    services.eventParams.emplace(destination, [&global = app.global()] { return global.CurrentVentrel; });
    services.analyticsHub.Init({&destination, &services.userIdDestination});
    app.object->Add<AnalyticsEventsListner>([&app](AnalyticsEventsListner& listener) { listener.app = &app; });
    AppAnalytics::LogCheckPoint("AnalyticsInitialized");
}

void SetAnalyticsGuid(AppManager& app) {
    // A missing guid is passed on as an empty text, and the loop hears that the step is over
    // either way.
    app.services->analyticsHub.SetGuid(app.global().Guid.value_or(""));
    app.msgs().analyticsGuidWasSet();
}

void HandleDailyStatus(AppManager& app) {
    const SharedRemoteConfig& config = app.global().RemoteConfig;
    // Without a configuration the daily subscription stays as it was, neither made nor cancelled.
    if (!config) return;
    if (config->Client.IsDailyActive()) app.services->daily.Subscribe();
    else app.services->daily.Unsubscribe();
}

}

void ConnectAnalytics(AppManager& app) {
    app.On<Cmd::InitializeAnalytics>(InitializeAnalytics);
    app.On<Cmd::FetchGuid>([](AppManager& app) { app.msgs().guidFetched(app.services->analyticsGuid.FetchGuid()); });
    app.On<Cmd::SetAnalyticsGuid>(SetAnalyticsGuid);
    app.On<Cmd::HandleDailyStatus>(HandleDailyStatus);

    StartUpEvents& events = app.services->events;
    app.On<Cmd::LogCheckpoint>([](AppManager&, auto command) { AppAnalytics::LogCheckPoint(command.label); });
    app.On<Cmd::SetUserId>([&events](AppManager&, auto command) { events.UserIdWasSet.Raise(command.id); });
    app.On<Cmd::AnalyticsUpdateMiroskId>(
        [&events](AppManager&, auto command) { events.AnalyticsMiroskIdChanged.Raise(command.miroskId); });
    // TellOfRefusedEdit waits for this event before it looks at the catalog, so it must be raised
    // for a user who was updated in the background too.
    app.On<Cmd::HandleUserUpdated>([&events](AppManager&) { events.UserUpdated.Raise(); });
    app.On<Cmd::SendAnalyticsSessionInfo>(
        [&events](AppManager& app) { events.AnalyticsSessionInfo.Raise(app.global().RunCount); });
}

}
