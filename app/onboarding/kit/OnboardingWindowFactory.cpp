/*
 * Shows the windows that are not steps of the funnel, and ties their buttons to analytics, the
 * host and the caller's actions. Help, links and, outside the parent zone, the account button lead
 * through the parental gate before anything happens. Help and a guest's sign-in look for a
 * connection first, and end in the no-internet popup if there is none. Actions are copied into the
 * handlers, as taps come later than the call.
 */
#include "app/onboarding/kit/OnboardingWindowFactory.h"
#include "app/onboarding/windows/AccountPopup.h"
#include "app/onboarding/windows/NoticeWindows.h"
#include "app/onboarding/windows/OnboardingFailWindow.h"
#include "app/onboarding/windows/ParentControlPopup.h"
#include "app/onboarding/windows/SplashWindow.h"
#include "app/ui/screens/CoversPages.h"
#include "engine/base/Log.h"
#include "engine/network/Url.h"

using namespace engine;

namespace app {

// Calling an empty std::function throws, and callers pass {} for what they do not need.
static void Run(const OnboardingWindowFactory::Action& action) {
    if (action) action();
}

OnboardingWindowFactory::OnboardingWindowFactory(const OnboardingContext& context)
    : context(context), windows(context.WindowManager), analytics(context.AnalyticsDelegate) {
    windows.SetHyperlinkHandler([this](const std::string& link) { HandleHyperlink(link); });
}

void OnboardingWindowFactory::ShowLoginWaitWindow() {
    // Login shows this before an attempt, and WillLoadUserData asks for it again during the same
    // one; the check keeps the window that is already there.
    if (!windows.GetWindow<LoginWaitWindow>()) windows.Show<LoginWaitWindow>();
}

void OnboardingWindowFactory::ShowForceUpdateWindow(Action updateAction) {
    analytics.UnsupportedOpened();
    const auto window = windows.Show<ForceUpdateWindow>();
    window->HelpClicked.Subscribe(*this, [this] {
        RedirectToHelpUrl();
        analytics.SupportTapped();
    });
    window->UpdateClicked.Subscribe(*this, [this, updateAction] {
        analytics.UpdateTapped();
        Run(updateAction);
    });
}

void OnboardingWindowFactory::ShowSignInRefusedWindow(Action closeAction, Action gamesAction) {
    const auto window = windows.Show<OnboardingFailWindow>();
    window->object->Add<CoversPages>();
    window->Initialize(FailReason::SignInRefused);
    window->HelpClicked.Subscribe(*this, &OnboardingWindowFactory::RedirectToHelpUrl);
    window->CloseClicked.Subscribe(*this, [closeAction] { Run(closeAction); });
    // Subscribed only if there is an action, just as Onboarding does when there are no games to go
    // back to.
    if (gamesAction) window->GamesClicked.Subscribe(*this, gamesAction);
}

void OnboardingWindowFactory::ShowAccountPopup(bool parentZone, Action closeAction, Action logoutAction, Action signInAction,
                                               std::string notice) {
    const UserViewModel user = context.OnboardingDelegate.CurrentUser();
    // A guest is offered the sign-in only if the caller gave an action for it; otherwise the
    // button keeps the logout action.
    const bool guest = user.IsDefault && signInAction;
    // The child may have closed the popup that told of it.
    if (notice.empty() && guest && context.OnboardingDelegate.HasGamesToGoBackTo())
        notice = context.Localizer->Localize("account.guest_text");
    const auto popup = windows.Show<AccountPopup>();
    popup->Populate({user.RealName, user.Email, user.Portrait, guest, notice});
    const auto close = [this, popup, closeAction] {
        windows.ClosePopup(popup);
        Run(closeAction);
    };
    popup->CloseClicked.Subscribe(*this, close);
    popup->HelpClicked.Subscribe(*this, &OnboardingWindowFactory::RedirectToHelpUrl);
    // In the parent zone the action runs directly, with no gate. Elsewhere a guest needs a
    // connection and then the gate, while a logout needs the gate alone.
    popup->LogoutClicked.Subscribe(*this, [this, close, parentZone, guest, action = guest ? signInAction : logoutAction] {
        // Runs closeAction too, so a caller hears of the closing before the logout or the sign-in
        // begins.
        close();
        if (parentZone) Run(action);
        else if (guest) ShowGateIfConnected(action, "SignIn");
        else ShowParentControlPopup({}, action);
    });
}

void OnboardingWindowFactory::ShowParentControlPopup(Action closeAction, Action successAction) {
    analytics.GateOpened();
    ParentControlPopup::Ask(windows, *this, [this, closeAction, successAction](bool passed) {
        // A gate that is closed sends no event of its own, only the opening.
        if (passed) analytics.GatePassed();
        Run(passed ? successAction : closeAction);
    });
}

void OnboardingWindowFactory::ShowNoInternetPopup(Action closeAction, const std::string& reason) {
    analytics.NoInternetOpened(reason);
    const auto popup = windows.Show<NoInternetPopup>();
    popup->CloseClicked.Subscribe(*this, [this, popup, closeAction] {
        windows.ClosePopup(popup);
        analytics.NoInternetClosed();
        Run(closeAction);
    });
}

void OnboardingWindowFactory::HandleHyperlink(const std::string& link) {
    Log("handleHyperlink: " + link);
    // A link without a text comes back as its own key: "unknown" gives "urls.unknown", and is
    // dropped below. The help address needs a subject and a body, so it is put together apart.
    const std::string key = "urls." + link, url = link == "help_email" ? GetHelpUrl() : context.Localizer->Localize(key);
    Log("handleHyperlink url: " + url);
    if (url.empty() || url == key) return;
    Log("openUrl: " + url);
    ShowParentControlPopup({}, [this, url] { context.OnboardingDelegate.OpenUrl(url); });
}

void OnboardingWindowFactory::RedirectToHelpUrl() {
    // While one search for a connection is still running, further taps are ignored, or each would
    // bring its own gate or popup.
    if (goingOnline.Done()) goingOnline = ShowGateIfConnected([this] { context.OnboardingDelegate.Help(); }, "Help");
}

// Both parameters are taken by value, because the coroutine still needs them after the wait, when
// the caller's own may be gone.
Task<> OnboardingWindowFactory::ShowGateIfConnected(Action successAction, std::string reason) {
    if (co_await context.OnboardingDelegate.FindConnection()) ShowParentControlPopup({}, successAction);
    else ShowNoInternetPopup({}, reason);
}

std::string OnboardingWindowFactory::GetHelpUrl() const {
    common::ILocalizer& texts = *context.Localizer;
    // Subject and body are encoded, as an "&" in a translation would otherwise begin a new field
    // of the link.
    return "mailto:" + texts.Localize("urls.help_email") + "?subject=" + PercentEncode(texts.Localize("urls.help_subject")) +
           "&body=" + PercentEncode(texts.Localize("urls.help_body"));
}

}
