#include "app/onboarding/kit/Onboarding.h"
#include "app/onboarding/windows/BirthDateWindow.h"
#include "app/onboarding/windows/NoticeWindows.h"
#include "app/onboarding/windows/OnboardingFailWindow.h"
#include "app/onboarding/windows/SplashWindow.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app {

// The first time that it is raised: a second tap counts for nothing.
static Task<> First(Event<>& event, Owner& window) {
    const Completion<> raised;
    event.Subscribe(window, [raised] { raised.Complete(); });
    return raised;
}

Onboarding::Onboarding(OnboardingContext given) : context(std::move(given)) {
    host.WillLoadUserData.Subscribe(factory, &OnboardingWindowFactory::ShowLoginWaitWindow);
}

Task<> Onboarding::AppStart() {
    Log("Onboarding.AppStart()");
    if (!host.RecoveredUserCompletedOnboarding()) co_await StartManualLoginFlow(false, true);
    co_await FetchCatalogConfig();
}

Task<> Onboarding::StartManualLoginFlow(bool skipWelcome, bool autologin) {
    Log(Format("Onboarding.StartManualLoginFlow(skipWelcome: {0})", skipWelcome));
    if (!skipWelcome) co_await Welcome();
    co_await Login(autologin);
    co_await PostLogin();
}

Task<> Onboarding::Welcome() {
    Log("Onboarding.StartWelcomeController()");
    analytics.WelcomeOpened();
    const auto window = windows.Show<StartWindow>();
    co_await First(window->StartClicked, *window);
    analytics.StartTapped();
}

Task<> Onboarding::Login(bool autologin) {
    Log("Onboarding: StartLoginController");
    for (Retry retry = Retry::WithSignIn;; autologin = false) {
        factory.ShowLoginWaitWindow();
        const LoginOutcome outcome = co_await host.LoginFlow(autologin, retry == Retry::OnlyTheUser);
        if (outcome == LoginOutcome::LoginSuccess) break;
        retry = co_await (outcome == LoginOutcome::DeviceLimit ? ShowDeviceLimit() : ShowLoginFailure());
    }
    Log("LoginController.OnLoginSuccess");
}

Task<Onboarding::Retry> Onboarding::ShowDeviceLimit() {
    const auto window = windows.Show<DeviceLimitWindow>();
    window->HelpClicked.Subscribe(factory, &OnboardingWindowFactory::RedirectToHelpUrl);
    co_await First(window->TryAgainClicked, *window);
    co_return Retry::WithSignIn;
}

Task<Onboarding::Retry> Onboarding::ShowLoginFailure() {
    const FailReason reason = context.IsConnectionExist() ? FailReason::Authorization : FailReason::Offline;
    const Completion<Retry> retry;
    const auto window = windows.Show<OnboardingFailWindow>();
    window->Initialize(reason, host.CurrentUser().Portrait);
    host.UserDataUpdated.Subscribe(*window, [this, window] { window->SetUserPortrait(host.CurrentUser().Portrait); });
    window->HelpClicked.Subscribe(factory, &OnboardingWindowFactory::RedirectToHelpUrl);
    window->PortraitClicked.Subscribe(
        *this, [this, retry] { factory.ShowAccountPopup(true, {}, [this, retry] { LogOutAndRetry(false, retry); }); });
    window->LoginClicked.Subscribe(*this, [this, retry, reason] {
        Log("Onboarding: LoginController: OnLoginFail: LoginClicked, StartLoginFlow");
        if (OnboardingFailWindow::RequiresDifferentAccount(reason)) LogOutAndRetry(true, retry);
        else retry.Complete(Retry::OnlyTheUser);
    });
    return retry;
}

// A silent logout only clears the way: whether it worked or not, the parent asked to sign in.
Task<> Onboarding::LogOutAndRetry(bool silent, Completion<Retry> retry) {
    if (retry.Done()) co_return;
    if (co_await host.LogoutCurrentUser(silent) || silent) retry.Complete(Retry::WithSignIn);
}

Task<> Onboarding::PostLogin() {
    const BirthDateConfig config = context.BirthDate();
    const UserViewModel user = host.CurrentUser();
    if (config.Enabled && user.RequireBirthDate && !user.BirthDate) {
        analytics.BirthDateOpened();
        const Completion<DateTime> entered;
        const auto window = windows.Show<BirthDateWindow>();
        window->Configure(config);
        window->ContinueClicked.Subscribe(*window, [entered](DateTime date) { entered.Complete(date); });
        const DateTime date = co_await entered;
        host.UpdateUserBirthDate(date);
        analytics.BirthDateContinued(date);
    }
    host.UpdateUserOnboardingCompletionFlag(true);
}

Task<> Onboarding::FetchCatalogConfig() {
    Log("Onboarding: FetchCatalogConfig");
    for (;;) {
        windows.Show<SplashWindow>();
        try {
            if (!context.FetchCatalogConfig || co_await context.FetchCatalogConfig()) co_return;
        } catch (const std::exception& error) {
            LogError(Format("Onboarding: FetchCatalogConfig: {0}", error.what()));
        }
        const auto window = windows.Show<OnboardingFailWindow>();
        window->Initialize(FailReason::CatalogConfigFetchFailed);
        window->HelpClicked.Subscribe(factory, &OnboardingWindowFactory::RedirectToHelpUrl);
        co_await First(window->LoginClicked, *window);
    }
}

}
