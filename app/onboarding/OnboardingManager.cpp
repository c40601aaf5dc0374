/*
 * Runs the funnel and opens single onboarding windows for the rest of the app. The kit and its
 * localizer are made by Init at the first call that needs them, as they read the configuration.
 * Run holds the camera until the funnel is through, and then tells the app loop. Restart ends the
 * waiting tasks of the manager, the kit and the delegate's sign-in, but keeps the kit for the next
 * run.
 */
#include "app/onboarding/OnboardingManager.h"
#include "app/accounts/MiroskManager.h"
#include "app/loop/AppUpdater.h"
#include "app/network/ConnectionStatusManager.h"
#include "app/onboarding/Localizer.h"
#include "app/onboarding/windows/SplashWindow.h"
#include "app/onboarding/windows/WindowProviders.h"
#include "app/ui/start/ISupportMessenger.h"
#include "engine/scene/Engine.h"

using namespace engine;
using namespace common;

namespace app {

OnboardingManager::OnboardingManager(UIWindowManager& windows, OnboardingHost host) : windows(windows), host(std::move(host)) {
    Instance = this;
    RestartContainer::Register(this);
    windows.AddProvider(windows.object->Add("Lintaro").Add<LintaroWindowProvider>());
    windows.AddProvider(windows.object->Add("Onboarding").Add<OnboardingWindowProvider>());
    ISupportMessenger::Unreachable.Subscribe(*this, &OnboardingManager::TellNoHelp);
}

OnboardingManager::~OnboardingManager() {
    EndAll();
    // Another manager may have taken the place since, and then it stays.
    if (Instance == this) Instance = nullptr;
}

void OnboardingManager::Init() {
    // The kit is made once, so it is given functions that ask for the birth date settings and the
    // connection anew at each use.
    if (kit) return;
    IGlobalModel& global = host.loop.GlobalModel();
    const auto localizer = std::make_shared<Localizer>(global);
    windows.SetLocalizer(localizer);
    kit.emplace(OnboardingContext{windows, delegate, *this, localizer,
                                  [&global] { return ConfigProvider::GetBirthDateConfig(global); },
                                  [this] { return host.connection.IsConnectionExist(); }});
}

Task<> OnboardingManager::Run() {
    Init();
    windows.RetainCamera();
    // If the funnel did not go through, the camera and the windows stay as they are, and the app
    // loop hears nothing.
    if (!co_await kit->AppStart()) co_return;
    // Read before the app loop is told of the completion, so a family that had finished earlier
    // raises no End.
    if (!host.loop.GlobalModel().IsOnboardingFinishedAlready) End.Raise();
    host.loop.msgs.funnelSuccessCompleted();
    windows.ReleaseCamera();
    windows.CloseAllWindows();
}

bool OnboardingManager::HasToAsk() {
    // Comes first so that no kit is made when there is nothing to complete.
    if (!delegate.HasSignInToComplete()) return false;
    Init();
    return kit->HasToAskForBirthDate();
}

void OnboardingManager::Restart() {
    EndWaitingTasks();
    if (kit) kit->EndWaitingTasks();
    delegate.Abandon();
    windows.CloseAllPopups();
}

void OnboardingManager::ShowVersionNotSupported(std::string storePageUrl) {
    Init();
    windows.RetainCamera();
    kit->Windows().ShowForceUpdateWindow([this, storePageUrl] { delegate.OpenUrl(storePageUrl); });
}

void OnboardingManager::ShowSignInRefused() {
    if (host.signIn.HasPlayedAsGuest()) return PlayAsGuest(); // the parent knows, and now it may be a child who is there
    // Ends a sign-in or funnel step that is still waiting, before the window goes up.
    Restart();
    Init();
    windows.RetainCamera();
    // Without games to go back to, the second action is an empty function.
    kit->Windows().ShowSignInRefusedWindow([] { Engine::Current().Quit(); },
                                           delegate.HasGamesToGoBackTo() ? [this] { PlayAsGuest(); } : std::function<void()>());
}

// Whoever kept the refused token would soon be back at that window.
void OnboardingManager::PlayAsGuest() {
    host.signIn.PlayAsGuest();
    host.loop.msgs.restart();
}

void OnboardingManager::ShowAccountPopup(std::function<void()> closeAction, const std::string& notice) {
    Init();
    kit->Windows().ShowAccountPopup(false, std::move(closeAction), [this] { LogOut(); }, host.goToOnboarding, notice);
}

// The restart takes the account's favourites and gifts off the screen.
Task<> OnboardingManager::LogOut() {
    // If the sign-out did not take place, the app goes on without a restart.
    if (co_await delegate.LogoutCurrentUser(false)) host.loop.msgs.restart();
}

Task<> OnboardingManager::OpenHelp(std::function<void()> open) {
    // From Offline this may wait up to 1.5 seconds for a probe, so `open` can run after the caller
    // has gone on.
    if (co_await delegate.FindConnection()) open();
    else TellNoHelp();
}

// The messenger's Unreachable event leads here too, and may come before there is a kit.
void OnboardingManager::TellNoHelp() {
    Init();
    kit->Windows().ShowNoInternetPopup({}, "Help");
}

void OnboardingManager::FillIn(SplashSource& splash) {
    // Each call makes a new Localizer, which copies the configuration as it is at that moment.
    splash.makeLocalizer = [&global = host.loop.GlobalModel()] { return std::make_shared<Localizer>(global); };
    splash.showSplash = [this](IWindowManager& manager, float helpDelay, std::function<void()> onHelp) {
        // The help button goes through OpenHelp, so without a connection the popup appears instead
        // of `onHelp` being called.
        manager.Show<SplashWindow>()->ShowHelpButtonAfterDelay(helpDelay, [this, onHelp] { OpenHelp(onHelp); });
    };
}

void OnboardingManager::LogEvent(const std::string& eventName, const EventParameters& parameters) {
    AnalyticsEvent.Raise(eventName, parameters);
}

}
