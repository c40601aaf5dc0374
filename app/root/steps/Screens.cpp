// Texts, the start screen, and what else the app shows around its scenes.
#include "app/root/StartSceneController.h"
#include "app/root/steps/Steps.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

Ref<StartSceneController> StartScene(AppManager& app) {
    return app.FindInScene<StartSceneController>();
}

void ShowLoadingScreen(AppManager& app) {
    if (const auto start = StartScene(app)) start->Show();
    else app.msgs().assertFail();
}

Task<> AwaitJingleCompleted(AppManager& app) {
    const auto start = StartScene(app);
    while (start && !start->JingleCompleted()) co_await NextFrame();
    app.msgs().jingleCompleted();
}

Task<> CheckJingleInStartScene(AppManager& app) {
    if (StartScene(app)) return AwaitJingleCompleted(app);
    app.msgs().checkingJingleFailed();
    return Ready();
}

void HideStartScreen(AppManager& app) {
    if (const auto start = StartScene(app)) start->CloseAllWindows();
    else
        DebugTarv::LogWarning(DebugTag::Client,
                              "[AppManager.HandleFunnelCommand.Cmd.HideStartScreen] startScreenController is null");
}

}

void ConnectScreens(AppManager& app) {
    // NEUTRAL (ui): this one, CacheAppHelper, SetScreenTimeoutNeverSleep; SupportController's events to messengerOpened/Closed
    app.On<Cmd::InitializeLocalizationSystem>([](AppManager& app) { app.msgs().localizationSystemInitialized(); });

    app.On<Cmd::ShowLoadingScreen>(ShowLoadingScreen);
    app.On<Cmd::CheckJingleInStartScene>(CheckJingleInStartScene);
    app.On<Cmd::AwaitJingleCompleted>(AwaitJingleCompleted);
    app.On<Cmd::HideStartScreen>(HideStartScreen);
}

}
