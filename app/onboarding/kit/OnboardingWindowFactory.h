// Shows the kit's windows that stand on their own, and the ways out of the app, which all lead through the parental gate.
// Any action may be left out.
#pragma once
#include "app/onboarding/kit/OnboardingAnalytics.h"
#include "app/onboarding/kit/OnboardingContext.h"

namespace app {

class OnboardingWindowFactory : public engine::Owner {
public:
    using Action = std::function<void()>;

    // The context outlasts this.
    explicit OnboardingWindowFactory(const OnboardingContext& context);

    // Unless one is open.
    void ShowLoginWaitWindow();
    void ShowForceUpdateWindow(Action updateAction);
    // It stays, and offers no other try. Without games to go back to, the second is left out.
    void ShowSignInRefusedWindow(Action closeAction, Action gamesAction);
    // Outside the parents' zone, its button asks the gate first. For a guest that button signs in, which takes a network.
    void ShowAccountPopup(bool parentZone, Action closeAction, Action logoutAction, Action signInAction = {},
                          std::string notice = "");
    void ShowParentControlPopup(Action closeAction, Action successAction);
    void ShowNoInternetPopup(Action closeAction, const std::string& reason);

    // Opens the address that the texts hold under "urls." and the link's name; "help_email" begins a letter to support.
    void HandleHyperlink(const std::string& link);
    // Without a network there is no chat, and the popup that says so offers to write.
    void RedirectToHelpUrl();
    std::string GetHelpUrl() const;

private:
    // Without a network, nobody need pass the gate to hear of that.
    engine::Task<> ShowGateIfConnected(Action successAction, std::string reason);

    const OnboardingContext& context;
    common::IWindowManager& windows;
    const OnboardingAnalytics analytics;
    engine::Task<> goingOnline;
};

}
