// Runs the funnel of the first run for the app loop, and shows the windows of onboarding that others ask for.
#pragma once
#include "app/onboarding/OnboardingDelegate.h"
#include "app/onboarding/kit/Onboarding.h"
#include "app/ui/start/StartScreenController.h"
#include "common/runtime/RestartContainer.h"

namespace app {

class OnboardingManager : public engine::Owner, common::IRestartable, common::IAnalyticsDelegate {
public:
    static inline OnboardingManager* Instance = nullptr;

    // Tells the window manager of onboarding's windows.
    OnboardingManager(UIWindowManager& windows, OnboardingHost host);
    ~OnboardingManager() override;

    // The funnel is through for the first time; the app loop hears of it next.
    engine::Event<> End;
    engine::Event<const std::string&, const common::EventParameters&> AnalyticsEvent;

    // Once the configuration is there. The others call it themselves.
    void Init();
    engine::Task<> Run();
    // A family that has its games already signed in, and was never asked for the birth date, or gave one that was refused.
    bool HasToAsk();
    void ForgetBirthDate() { delegate.ForgetBirthDate(); }
    void ShowVersionNotSupported(std::string storePageUrl);
    // When the back end has refused so many tokens that the app loop has stopped. It offers to quit, and a
    // family that has games to play them as a guest.
    void ShowSignInRefused();
    void ShowAccountPopup(std::function<void()> closeAction, const std::string& notice = "");
    // Gives the start screen its window and texts.
    void FillIn(SplashSource& splash);

private:
    engine::Task<> LogOut();
    void PlayAsGuest();
    engine::Task<> OpenHelp(std::function<void()> open);
    void TellNoHelp();
    // The next run of the app's flow begins its own funnel.
    void Restart() override;
    void LogEvent(const std::string& eventName, const common::EventParameters& parameters) override;

    UIWindowManager& windows;
    const OnboardingHost host;
    OnboardingDelegate delegate{host, windows};
    std::optional<Onboarding> kit;
};

}
