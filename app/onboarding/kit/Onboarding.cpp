/*
 * Runs the funnel as a chain of coroutines: each step shows a window, turns the taps on it into a
 * Completion, and waits for that. AppStart picks between a recovered user and a sign-in, and both
 * ways end in FetchCatalogConfig. Login repeats attempts until one succeeds or the parent goes
 * back to the games, and the failure windows tell it through Next how to go on. The host does the
 * signing in and holds the user, while wentBack is the only thing that the funnel itself remembers
 * between runs.
 */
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
    // Copies of a Completion share their state: the handler completes its copy, and the caller
    // waits on the one returned here.
    const Completion<> raised;
    event.Subscribe(window, [raised] { raised.Complete(); });
    return raised;
}

// The parameter is moved into context first, so the members declared after it take their
// references from context and not from what is left of the parameter.
Onboarding::Onboarding(OnboardingContext given) : context(std::move(given)) {
    host.WillLoadUserData.Subscribe(factory, &OnboardingWindowFactory::ShowLoginWaitWindow);
}

Task<> Onboarding::AppStart() {
    Log("Onboarding.AppStart()");
    // A family that has played before needs no welcome, as its parent asked to sign in; nor does one that had its welcome.
    const bool skipWelcome = host.HasGamesToGoBackTo() || host.LeftFunnelHalfWay();
    // A recovered user skips the sign-in, but may still be asked for a birth date.
    if (host.RecoveredUserCompletedOnboarding()) co_await PostLogin();
    else co_await StartManualLoginFlow(skipWelcome, true);
    co_await FetchCatalogConfig();
}

Task<> Onboarding::StartManualLoginFlow(bool skipWelcome, bool autologin) {
    Log(Format("Onboarding.StartManualLoginFlow(skipWelcome: {0})", skipWelcome));
    if (!skipWelcome) co_await Welcome();
    // When Login gives false, the birth date and the completion flag are skipped, yet AppStart
    // still goes on to the catalog.
    if (co_await Login(autologin)) co_await PostLogin();
}

Task<> Onboarding::Welcome() {
    Log("Onboarding.StartWelcomeController()");
    analytics.WelcomeOpened();
    const auto window = windows.Show<StartWindow>();
    co_await First(window->StartClicked, *window);
    analytics.StartTapped();
}

Task<bool> Onboarding::Login(bool autologin) {
    Log("Onboarding: StartLoginController");
    // Only the first attempt may sign in automatically, as the loop clears autologin after each
    // round. After UserNotFetched, for example, a tap on retry gives FetchTheUser, and the next
    // call is LoginFlow(false, true), which leaves out the sign-in.
    for (Next next = Next::SignIn; next != Next::GoBackToTheGames; autologin = false) {
        factory.ShowLoginWaitWindow();
        const LoginOutcome outcome = co_await host.LoginFlow(autologin, next == Next::FetchTheUser);
        if (outcome == LoginOutcome::LoginSuccess) {
            Log("LoginController.OnLoginSuccess");
            co_return true;
        }
        next = co_await (outcome == LoginOutcome::DeviceLimit ? ShowDeviceLimit() : ShowLoginFailure(outcome));
    }
    co_return false;
}

Task<Onboarding::Next> Onboarding::ShowDeviceLimit() {
    const auto window = windows.Show<DeviceLimitWindow>();
    // Help does not complete next, so the window stays and waits for another choice.
    window->HelpClicked.Subscribe(factory, &OnboardingWindowFactory::RedirectToHelpUrl);
    const Completion<Next> next;
    window->TryAgainClicked.Subscribe(*window, [next] { next.Complete(Next::SignIn); });
    if (host.HasGamesToGoBackTo()) window->GamesClicked.Subscribe(*window, [next] { next.Complete(Next::GoBackToTheGames); });
    return next;
}

Task<Onboarding::Next> Onboarding::ShowLoginFailure(LoginOutcome outcome) {
    const bool signedIn = outcome == LoginOutcome::UserNotFetched;
    // Being offline outweighs the outcome, since it would explain any of them. With a connection,
    // UserNotFetched becomes CatalogConfigFetchFailed, and AuthFailed and AuthTimeout both become
    // Authorization.
    const FailReason reason = !context.IsConnectionExist() ? FailReason::Offline
                              : signedIn                   ? FailReason::CatalogConfigFetchFailed
                                                           : FailReason::Authorization;
    const Completion<Next> next;
    const auto window = windows.Show<OnboardingFailWindow>();
    window->Initialize(reason, host.CurrentUser().Portrait);
    host.UserDataUpdated.Subscribe(*window, [this, window] { window->SetUserPortrait(host.CurrentUser().Portrait); });
    window->HelpClicked.Subscribe(factory, &OnboardingWindowFactory::RedirectToHelpUrl);
    window->PortraitClicked.Subscribe(*this, [this, next] {
        factory.ShowAccountPopup(
            true, {}, [this, next] { LogOutAndSignIn(false, next); }, [this, next] { LogOutAndSignIn(true, next); });
    });
    window->LoginClicked.Subscribe(*this, [this, next, reason] {
        Log("Onboarding: LoginController: OnLoginFail: LoginClicked, StartLoginFlow");
        if (OnboardingFailWindow::RequiresDifferentAccount(reason)) LogOutAndSignIn(true, next);
        else next.Complete(Next::FetchTheUser);
    });
    if (host.HasGamesToGoBackTo()) window->GamesClicked.Subscribe(*this, [next] { next.Complete(Next::GoBackToTheGames); });
    return next;
}

// A silent logout only clears the way: whether it worked or not, the parent asked to sign in.
Task<> Onboarding::LogOutAndSignIn(bool silent, Completion<Next> next) {
    // The account popup and the login button share one next, so once the choice is made a late tap
    // must not log anybody out. A logout that is not silent and gives false leaves next open, and
    // the window goes on waiting.
    if (next.Done()) co_return;
    if (co_await host.LogoutCurrentUser(silent) || silent) next.Complete(Next::SignIn);
}

bool Onboarding::LacksBirthDate() const {
    const UserViewModel user = host.CurrentUser();
    return context.BirthDate().Enabled && user.RequireBirthDate && !user.BirthDate;
}

Task<> Onboarding::PostLogin() {
    if (LacksBirthDate()) {
        analytics.BirthDateOpened();
        const Completion<std::optional<DateTime>> answered;
        const auto window = windows.Show<BirthDateWindow>();
        window->Configure(context.BirthDate());
        window->ContinueClicked.Subscribe(*window, [answered](DateTime date) { answered.Complete(date); });
        if (host.HasGamesToGoBackTo()) window->GamesClicked.Subscribe(*window, [answered] { answered.Complete(std::nullopt); });
        const std::optional<DateTime> date = co_await answered;
        // No date means that the games button was tapped. The return then comes before the
        // completion flag is set, and wentBack keeps HasToAskForBirthDate false although the date
        // is still lacking.
        wentBack = !date;
        if (wentBack) co_return;
        host.UpdateUserBirthDate(*date);
        analytics.BirthDateContinued(*date);
    }
    host.UpdateUserOnboardingCompletionFlag(true);
}

Task<> Onboarding::FetchCatalogConfig() {
    Log("Onboarding: FetchCatalogConfig");
    for (;;) {
        windows.Show<SplashWindow>();
        try {
            // Without a fetcher there is nothing to wait for, and the splash stays in front. A
            // result of false and an exception both lead to the window below, which stands outside
            // the handler because C++ allows no co_await inside a catch.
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
