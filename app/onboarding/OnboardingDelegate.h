// The app's side of the onboarding kit: its user, its sign-in, its back end and its support chat.
#pragma once
#include "app/onboarding/kit/OnboardingContext.h"

namespace app {

class AppUpdater;
class ConnectionStatusManager;
class DownloadHelper;
class MiroskManager;
class UIWindowManager;

// All of it outlasts the onboarding.
struct OnboardingHost {
    AppUpdater& loop;
    MiroskManager& signIn;
    DownloadHelper& downloads;
    ConnectionStatusManager& connection;
    // Takes the account's experiments out of the configuration, and tells the pages.
    std::function<void()> signedOut;
    // Leads a guest back to the funnel.
    std::function<void()> goToOnboarding;
};

class OnboardingDelegate : public IOnboardingDelegate, public engine::Owner {
public:
    OnboardingDelegate(OnboardingHost host, UIWindowManager& windows);

    UserViewModel CurrentUser() const override;
    bool RecoveredUserCompletedOnboarding() const override;
    bool LeftFunnelHalfWay() const override;
    bool HasGamesToGoBackTo() const override;
    engine::Task<LoginOutcome> LoginFlow(bool autologin, bool skipLogin) override;
    engine::Task<bool> LogoutCurrentUser(bool silent) override;
    void UpdateUserBirthDate(engine::DateTime date) override;
    // The server has refused it: what counts is its own copy, and a later start asks if that has none.
    void ForgetBirthDate();
    void UpdateUserOnboardingCompletionFlag(bool completed) override;
    // Somebody may have signed in since the funnel was last through: a page can do that, and the network can go on the way.
    bool HasSignInToComplete() const;
    engine::Task<bool> FindConnection() override;
    void Help() override;
    void OpenUrl(const std::string& url) override;

    // Ends the sign-in that is under way.
    void Abandon();

private:
    // What is known of a user beyond the app loop's record. It is never shown for another.
    struct Extras {
        std::int64_t puid = 0;
        engine::Sprite portrait;
        std::optional<engine::DateTime> birthDate;
    };

    engine::Task<LoginOutcome> RunMiroskAuth(bool autologin, bool skipLogin);
    engine::Task<bool> ClientLogin(bool autologin);
    engine::Task<> LoadAvatar();
    engine::Task<> Probe();
    Extras& OwnExtras();

    const OnboardingHost host;
    UIWindowManager& windows;
    Extras extras;
    engine::Task<> attempt, silentLogin, helping;
};

}
