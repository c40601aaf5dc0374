// All that the onboarding kit needs from the app that hosts it. Main thread only.
#pragma once
#include "common/services/IAnalyticsDelegate.h"
#include "common/services/ILocalizer.h"
#include "common/services/IWindowManager.h"
#include "engine/base/DateTime.h"
#include "engine/drawing/Sprite.h"
#include "engine/flow/Event.h"
#include "engine/flow/Task.h"

namespace app {

// A copy: it does not follow later changes.
struct UserViewModel {
    bool IsDefault = true; // nobody is signed in
    bool RequireBirthDate = true;
    std::string RealName, Email;
    engine::Sprite Portrait;
    std::optional<engine::DateTime> BirthDate;
};

// The ages bound the years that are offered.
struct BirthDateConfig {
    bool Enabled = false;
    int MinAge = 0, MaxAge = 0;
};

enum class LoginOutcome { LoginSuccess, AuthFailed, UserNotFetched, DeviceLimit, AuthTimeout };

class IOnboardingDelegate {
public:
    virtual ~IOnboardingDelegate() = default;

    engine::Event<> UserDataUpdated;
    // Between the sign-in and the fetching of its user.
    engine::Event<> WillLoadUserData;

    virtual UserViewModel CurrentUser() const = 0;
    virtual bool RecoveredUserCompletedOnboarding() const = 0;
    // The app was closed after the sign-in, and before the funnel was through.
    virtual bool LeftFunnelHalfWay() const { return false; }
    // The family has been through the funnel before, and may go back to its games without signing in.
    virtual bool HasGamesToGoBackTo() const = 0;
    // One attempt, which must end. With skipLogin, only the user is fetched again; with autologin too, if one is signed in.
    virtual engine::Task<LoginOutcome> LoginFlow(bool autologin, bool skipLogin) = 0;
    virtual engine::Task<bool> LogoutCurrentUser(bool silent) = 0;
    virtual void UpdateUserBirthDate(engine::DateTime date) = 0;
    virtual void UpdateUserOnboardingCompletionFlag(bool /*completed*/) {}
    // Looks once more if there was none: whoever asks may have mended the network just now.
    virtual engine::Task<bool> FindConnection() = 0;
    virtual void Help() = 0;
    virtual void OpenUrl(const std::string& url) = 0;
};

struct OnboardingContext {
    common::IWindowManager& WindowManager;
    IOnboardingDelegate& OnboardingDelegate;
    common::IAnalyticsDelegate& AnalyticsDelegate;
    std::shared_ptr<common::ILocalizer> Localizer;
    std::function<BirthDateConfig()> BirthDate; // asked each time
    std::function<bool()> IsConnectionExist;
    std::function<engine::Task<bool>()> FetchCatalogConfig; // may be left out
};

}
