// Texts, the start screen, and what else the app shows around its scenes.
#include "app/device/ApplicationHelper.h"
#include "app/device/UrlOpener.h"
#include "app/root/StartSceneController.h"
#include "app/root/steps/Steps.h"
#include "app/texts/KeysetTexts.h"
#include "app/texts/LocalizationSystem.h"
#include "app/ui/GlobalSettingsProvider.h"
#include "app/ui/popups/MessagesNotificator.h"
#include "app/ui/start/SupportController.h"
#include "app/ui/win/ContentCommonUI.h"
#include "engine/device/Display.h"
#include "engine/scene/Engine.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// Looked up anew at each call and empty when the scene holds no such controller. Each caller
// decides what its absence means: assertFail, a warning, a failed check, or nothing to wait for.
Ref<StartSceneController> StartScene(AppManager& app) {
    return app.FindInScene<StartSceneController>();
}

// The texts of the command's language are loaded before the low-storage check, whose limit comes
// from the config, so the config has to be there by now. One frame passes before the answer.
Task<> InitializeLocalizationSystem(AppManager& app, Cmd::InitializeLocalizationSystem command) {
    LocalizationSystem::LoadExistingText(command.language);
    SetUpKeysetTexts(command.language);
    MessagesNotificator::WarnOfLowStorage(app.services->config.Config()->Client.FreeMemoryLimitMb);
    co_await NextFrame();
    app.msgs().localizationSystemInitialized();
}

void ShowLoadingScreen(AppManager& app) {
    if (const auto start = StartScene(app)) start->Show(app.services->splash);
    else app.msgs().assertFail();
}

// With no start screen there is no jingle to wait for, and the answer goes out at once.
Task<> AwaitJingleCompleted(AppManager& app) {
    const auto start = StartScene(app);
    while (start && !start->JingleCompleted()) co_await NextFrame();
    app.msgs().jingleCompleted();
}

// Not a coroutine itself: it hands on the task of AwaitJingleCompleted, or a finished one after
// the failure message. A found start screen thus leads to jingleCompleted, a missing one to
// checkingJingleFailed.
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
    // Set while connecting, before ShowLoadingScreen can hand the splash to the start screen.
    app.services->splash.jingle = app.services->options.language;
    app.On<Cmd::InitializeLocalizationSystem>(InitializeLocalizationSystem);
    app.On<Cmd::CacheAppHelper>([](AppManager&) { ApplicationHelper::CacheNativeCalls(); });
    app.On<Cmd::SetScreenTimeoutNeverSleep>(
        [](AppManager&) { Engine::Current().Get<Display>().sleepTimeout = Display::neverSleep; });

    UrlOpener::Unopened.Subscribe(app, MessagesNotificator::ShowUnopenedLink);
    SupportController::MessengerOpened.Subscribe(app, [&app] { app.msgs().messengerOpened(); });
    SupportController::MessengerClosed.Subscribe(app, [&app] { app.msgs().messengerClosed(); });
    // The UI manager is fetched at each event, not when connecting, so the instance of that moment
    // is the one told.
    app.services->scenes.LoadingStarted.Subscribe(app, [] { GlobalSettingsProvider::Instance->UiManager()->OnLoadingStarted(); });
    app.Restarting.Subscribe(app, [] { GlobalSettingsProvider::Instance->UiWindowManager()->CloseAllPopups(); });

    app.On<Cmd::ShowLoadingScreen>(ShowLoadingScreen);
    app.On<Cmd::CheckJingleInStartScene>(CheckJingleInStartScene);
    app.On<Cmd::AwaitJingleCompleted>(AwaitJingleCompleted);
    app.On<Cmd::HideStartScreen>(HideStartScreen);
}

}
