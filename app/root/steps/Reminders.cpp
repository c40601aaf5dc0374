// Local notifications and the permission for them.
#include "app/root/steps/Steps.h"

using namespace engine;

namespace app {

void ConnectReminders(AppManager& app) {
    // NEUTRAL (accounts): this one, CancelOneTimeNotifications; PermissionController's Release on app.Restarting
    app.On<Cmd::HandleLastPushPayload>([](AppManager& app) { app.msgs().lastPushPayloadHandled(); });
}

}
