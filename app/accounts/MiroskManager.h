// The app's sign-in service. It keeps three holders of "signed in" in step: the account module, the app loop's current
// account, and the token. When one of its tasks ends, all three know. Main thread only. It sets no time limits, but who asks
// while the service signs somebody out waits for that, as it would take along whoever signs in now: ten seconds at most.
#pragma once
#include "app/accounts/AccountManager.h"
#include "engine/flow/Event.h"
#include "engine/flow/Task.h"

namespace app {

class AppUpdater;

class MiroskManager : public engine::Owner, public common::IAnalyticsDelegate {
public:
    static inline MiroskManager* Instance = nullptr;

    MiroskManager(AccountManager& accounts, AppUpdater& loop);
    ~MiroskManager() override;

    engine::Event<> OnAuthStart, OnTokenReceived;
    engine::Event<const std::string&> OnAuthError, OnAuthStatusReceived;
    engine::Event<const std::string&, const common::EventParameters&> VentrelAnalyticsEvent;

    // Empty while nobody is signed in. Never log it.
    std::string AuthToken();
    // Stored encrypted; the empty text removes it.
    void SetAuthToken(const std::string& value);

    // A success has a token that is not empty: a sign-in without one has failed.
    engine::Task<LoginResult> AuthAsync();
    engine::Task<LoginResult> TryAutoLogin();
    // Silent, and only if nobody is signed in and there is no doubt about the account.
    engine::Task<LoginResult> TryAutoLoginComplex();
    engine::Task<LogoutResult> LogoutAsync();
    // Forgets the account without telling the service.
    engine::Task<LogoutResult> ResetCurrentAccountAsync();
    engine::Task<DropTokenResult> DropToken();
    // Also tells the app loop, and brings the token in line.
    engine::Task<CurrentVentrelResult> GetCurrentVentrel();
    engine::Task<VentrelsResult> GetVentrelsAsync();
    // Forgets all accounts that this device knows, and signs out.
    void ClearAccounts();
    // At once, whatever the service says.
    void SignOut();
    // The same, and nobody is signed in silently until somebody signs in, or the app is started anew or has slept for hours.
    void PlayAsGuest();
    void StopPlayingAsGuest();
    // Since somebody last signed in.
    bool HasPlayedAsGuest() const { return hasPlayedAsGuest; }
    // Whether a parent is being asked to sign in right now.
    bool IsAsking() const { return !asking.Done(); }

    void HandleReceivedTokenWithNotification(const std::string& value);
    void HandleAuthError(const std::string& error) const { OnAuthError.Raise(error); }
    // "authorized" or "notAuthorized".
    void HandleMiroskAuthStatus(const std::string& status) const { OnAuthStatusReceived.Raise(status); }
    void LogEvent(const std::string& eventName, const common::EventParameters& parameters) override;

private:
    static constexpr double signOutSeconds = 10;

    template <class Result> engine::Task<Result> Ask(void (AccountManager::*operation)(AccountManager::Answer<Result>));
    template <class Result>
    engine::Task<Result> Leave(void (AccountManager::*operation)(AccountManager::Answer<Result>),
                               void (MiroskManager::*forget)());
    LoginResult SignIn(LoginResult result);
    void ResetAccount();

    AccountManager& accounts;
    AppUpdater& loop;
    engine::Task<LoginResult> asking;
    engine::Task<> leaving;
    int changes = 0; // counts who has come or gone
    std::string token;
    bool cleared = false; // so that nothing brings back a token that was given up
    bool playsAsGuest = false, hasPlayedAsGuest = false;
};

}
