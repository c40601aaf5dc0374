// The first run: welcome, sign-in, the child's birth date, splash. A failure is a window, and is tried again on a tap.
#pragma once
#include "app/onboarding/kit/OnboardingWindowFactory.h"

namespace app {

class Onboarding : public engine::Owner {
public:
    explicit Onboarding(OnboardingContext context);
    ~Onboarding() { EndAll(); }

    // Ends when the funnel is through. A user who has been through it before sees only the splash.
    engine::Task<> AppStart();
    // The same without the last step, for whoever is there.
    engine::Task<> StartManualLoginFlow(bool skipWelcome, bool autologin);
    OnboardingWindowFactory& Windows() { return factory; }
    // Once somebody has gone back to the games instead, the question waits for the next run of the app.
    bool HasToAskForBirthDate() const { return !wentBack && LacksBirthDate(); }

private:
    enum class Next { SignIn, FetchTheUser, GoBackToTheGames };

    engine::Task<> Welcome();
    // False if the parent would rather do without.
    engine::Task<bool> Login(bool autologin);
    engine::Task<Next> ShowDeviceLimit();
    engine::Task<Next> ShowLoginFailure(LoginOutcome outcome);
    engine::Task<> LogOutAndSignIn(bool silent, engine::Completion<Next> next);
    bool LacksBirthDate() const;
    engine::Task<> PostLogin();
    engine::Task<> FetchCatalogConfig();

    const OnboardingContext context;
    IOnboardingDelegate& host = context.OnboardingDelegate;
    common::IWindowManager& windows = context.WindowManager;
    const OnboardingAnalytics analytics{context.AnalyticsDelegate};
    OnboardingWindowFactory factory{context};
    bool wentBack = false;
};

}
