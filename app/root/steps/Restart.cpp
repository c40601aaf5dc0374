// The two ends of a run of the flow: the scenario's start, and the restart that leads back to it.
#include "app/loop/AppAnalytics.h"
#include "app/loop/DeveloperInfoSetting.h"
#include "app/root/steps/Steps.h"
#include "common/runtime/FrameManager.h"
#include "engine/base/Guarded.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

Task<> StartScenario(AppManager& app) {
    Services& services = *app.services;
    DeveloperInfoSetting::IncrementRunCount(app.msgs());
    SetupNotifications(app);
    DeveloperInfoSetting::SaveDeviceId();
    services.networking.StartUp();
    services.content.downloader.ClearFreshCache();
    services.events.UserTimeZoneFetched.Raise(float(DateTime::Now().LocalOffset().count()));
    co_await NextFrame();
    AppAnalytics::LogAppProperties();
    app.msgs().scenarioStarted();
}

// Nobody has asked for these, and no window of theirs tells of them.
bool HasStopped(const AppModel& state) {
    using enum AppModel::Case;
    constexpr AppModel::Case stopped[] = {SecretsInitializeFailed,
                                          AssertionFailed,
                                          LoadingAddressablesConfigsFailed,
                                          LoadingWebGLGameConfigCancelled,
                                          CheckingJingleFailed,
                                          PreparingToLaunchFunnelCanceled,
                                          ClientConfigDataLoadingCancelled,
                                          CloudSquidexRootDirectoryHandlingError,
                                          CloudSquidexRootDirectoryHandlingCanceled};
    return std::ranges::count(stopped, state.Kind()) > 0;
}

void TryAgain(AppManager& app) {
    if (app.services->loop.Model().Is<AppModel::SecretsInitializeFailed>()) return app.msgs().initializeSecrets();
    app.services->content.known.StartBegins();
    app.services->config.LoadDefault();
    app.StartRestartGame();
}

// Whoever fails to restart, the start scene comes back.
Task<> Restart(AppManager& app, Cmd::Restart command) {
    Services& services = *app.services;
    services.patience.StartBegins();
    DebugTarv::LogWarning(DebugTag::Client, "[AppManager.StartRestartGame]");
    command.cts.Cancel();
    engine::Guarded("the restart", RestartContainer::RestartAll);

    const Completion<> loaded;
    services.scenes.AbortLoading();
    services.scenes.LoadStart([loaded] { loaded.Complete(); });
    services.networking.ConnectionStatusManager().Dispose();
    FrameManager::Restart();
    engine::Guarded("the restart", [&app] { app.Restarting.Raise(); });
    co_await loaded;
    app.msgs().restarted();
}

}

void OfferRestart(AppManager& app) {
    app.services->windowFactory->ShowStopped([&app] { TryAgain(app); });
}

void ConnectRestart(AppManager& app) {
    app.services->loop.StateChanged.Subscribe(app, [&app](const AppModel& before, const AppModel& after, const Msg&) {
        if (HasStopped(after) && !HasStopped(before)) OfferRestart(app);
        // Both wait for a person, however long that takes.
        if (after.Is<AppModel::InFunnel>() || after.Is<AppModel::VersionNotSupported>())
            app.services->content.known.StartHasArrived();
    });
    // A link's game stands in for the catalog, which says by itself when it is open.
    app.services->scenes.TargetSceneActivated.Subscribe(app, [&services = *app.services] {
        const GameScene scene = services.scenes.CurrentScene();
        if (scene != GameScene::Start && scene != GameScene::CindralTileCatalog) services.content.known.StartHasArrived();
    });
    app.On<Cmd::StartScenario>(StartScenario);
    app.On<Cmd::Restart>(Restart);
}

}
