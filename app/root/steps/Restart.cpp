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

// Whoever fails to restart, the start scene comes back.
Task<> Restart(AppManager& app, Cmd::Restart command) {
    Services& services = *app.services;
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

void ConnectRestart(AppManager& app) {
    app.On<Cmd::StartScenario>(StartScenario);
    app.On<Cmd::Restart>(Restart);
}

}
