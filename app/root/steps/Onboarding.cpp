// The funnel of the first run, and the window that asks for an update.
#include "app/records/AppIdentity.h"
#include "app/root/StartSceneController.h"
#include "app/root/steps/Steps.h"
#include "app/ui/GlobalSettingsProvider.h"
#include "app/ui/screens/UIManager.h"
#include "common/collections/DictUtils.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// Without a StartSceneController only the messenger holds the window back. Both conditions are
// tested together on each frame, so a messenger opened during the jingle still delays it.
Task<> ShowVersionNotSupported(AppManager& app) {
    const auto start = app.FindInScene<StartSceneController>();
    // A chat turns the device back when it closes, and the window stands upright.
    while ((start && !start->JingleCompleted()) || app.global().IsMessengerOpened) co_await NextFrame();
    app.services->onboarding->ShowVersionNotSupported(DictUtils::SafeGet(AppIdentity::Instance().StorePages, AppUtils::Store));
}

}

// Also handed to the OnboardingHost as its last callback, so the funnel can be reopened from
// inside a run.
void ForceGoToOnboarding(AppManager& app) {
    UIManager::Instance->ForceRotateScreen(ScreenOrientation::Portrait);
    app.msgs().restart();
    app.msgs().reopenFunnel(); // after it, since a restart forgets what belongs to one run
}

void ConnectOnboarding(AppManager& app) {
    Services& services = *app.services;
    UIWindowManager& windows = *GlobalSettingsProvider::Instance->UiWindowManager();
    services.windowFactory.emplace(windows);
    // The host's callbacks and the lambdas below keep references to app, the services and this
    // manager. It has to stay in its place in app.services for as long as commands and state
    // changes arrive.
    OnboardingManager& onboarding = services.onboarding.emplace(
        windows,
        OnboardingHost{services.loop, services.signIn, services.downloadHelper, services.networking.ConnectionStatusManager(),
                       [&services] { services.pages.ForgetExperiments(); }, [&app] { ForceGoToOnboarding(app); }});
    onboarding.FillIn(services.splash);
    onboarding.End.Subscribe(services.reminders, &NotificationManager::OnFunnelSuccessCompleted);

    app.On<Cmd::InitOnboardingContext>([&onboarding](AppManager&) { onboarding.Init(); });
    app.On<Cmd::RunFunnel>([&onboarding](AppManager&) { onboarding.Run(); });
    app.On<Cmd::ShowVersionNotSupported>(ShowVersionNotSupported);
    services.loop.StateChanged.Subscribe(onboarding, [&](const AppModel& before, const AppModel& after, const Msg&) {
        using Stopped = AppModel::TokenDropsLimitError;
        // Comparing with the state before makes this fire on entry alone: a message that leaves
        // the app in TokenDropsLimitError does not show the refusal a second time.
        if (after.Is<Stopped>() && !before.Is<Stopped>()) onboarding.ShowSignInRefused();
        // Here HasToAsk decides, and it is asked only while the state is
        // AwaitingJingleInStartScene.
        if (after.Is<AppModel::AwaitingJingleInStartScene>() && onboarding.HasToAsk()) services.loop.msgs.reopenFunnel();
    });
}

}
