// Local notifications and the permission for them.
#include "app/reminders/RemoteMessages.h"
#include "app/root/steps/Steps.h"

using namespace engine;

namespace app {

namespace {

// Serves both the start, through HandleLastPushPayload, and a notification opened while the app
// runs, through Opened below. Without an intent no event is raised.
void ReportOpeningNotification(AppManager& app) {
    if (const auto payload = app.services->reminders.GetLastNotificationIntent())
        app.services->events.PushPayloadReceived.Raise(payload->NotificationKey);
}

void HandleLastPushPayload(AppManager& app) {
    ReportOpeningNotification(app);
    // The answer goes out with or without a payload.
    app.msgs().lastPushPayloadHandled();
}

}

// Relies on StartScenario having counted the run already: a count of 1 sets the notifications, a
// count of 2 or more leaves them as they are.
void SetupNotifications(AppManager& app) {
    if (app.global().RunCount == 1) app.services->reminders.SetNotifications();
}

void ConnectReminders(AppManager& app) {
    app.services->pages.InitCloudMessaging = [&app] { FbCloudMessagingController::Instance().Init(&app.services->firebase); };
    app.services->notifications.DropOverdue();
    app.services->notifications.Opened.Subscribe(app, [&app] { ReportOpeningNotification(app); });
    app.Restarting.Subscribe(app.services->reminders, &NotificationManager::CancelOneTimeNotifications);
    app.On<Cmd::HandleLastPushPayload>(HandleLastPushPayload);
    app.On<Cmd::CancelOneTimeNotifications>([](AppManager& app) { app.services->reminders.CancelOneTimeNotifications(); });
}

}
