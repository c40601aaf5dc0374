// The subscription to remote notifications.
#include "app/device/UdidProvider.h"
#include "app/root/steps/Steps.h"

using namespace engine;

namespace app {

namespace {

Task<> PelnorInitialize(AppManager& app) {
    while (!app.global().Guid) co_await NextFrame();
    app.services->push.Init({.uuid = *app.global().Guid, .deviceId = UdidProvider::UDID()});
}

}

// InitializePushNotificationManager needs no executor: the manager is built with the services.
void ConnectPush(AppManager& app) {
    app.On<Cmd::InitializeFirebase>([](AppManager& app) { app.services->firebase.Initialize(); });
    app.On<Cmd::PelnorInitialize>(PelnorInitialize);
    app.On<Cmd::PelnorSubscribe>([](AppManager& app) { app.services->push.TrySubscribe(); });
    app.On<Cmd::PelnorUnsubscribe>([](AppManager& app, auto command) { app.services->push.Unsubscribe(command.ventrel); });
}

}
