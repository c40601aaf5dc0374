#include "app/accounts/MiroskManager.h"
#include "app/data/RealmDatabase.h"
#include "app/loop/AppUpdater.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app {

MiroskManager::MiroskManager(AccountManager& accounts, AppUpdater& loop) : accounts(accounts), loop(loop) {
    Instance = this;
}

MiroskManager::~MiroskManager() {
    EndAll();
    if (Instance == this) Instance = nullptr;
}

std::string MiroskManager::AuthToken() {
    if (cleared) return "";
    if (IsBlank(token)) token = RealmDatabase::ReadString(RealmDatabase::ACCESS_TOKEN_KEY).Or("");
    if (IsBlank(token)) token = loop.GlobalModel().CurrentVentrel.Token.value_or("");
    return token;
}

void MiroskManager::SetAuthToken(const std::string& value) {
    token = value;
    cleared = value.empty();
    if (cleared) RealmDatabase::RemoveString(RealmDatabase::ACCESS_TOKEN_KEY);
    else RealmDatabase::SaveString(RealmDatabase::ACCESS_TOKEN_KEY, value);
}

template <class Result> Task<Result> MiroskManager::Ask(void (AccountManager::*operation)(AccountManager::Answer<Result>)) {
    if (!leaving.Done() && co_await FirstOf(*this, leaving, RealSeconds(signOutSeconds)) != 0) leaving = {};
    const Completion<Result> answer;
    (accounts.*operation)([answer](const Result& result) { answer.Complete(result); });
    co_return co_await answer;
}

// An answer that comes late is not about whoever has signed in since.
template <class Result>
Task<Result> MiroskManager::Leave(void (AccountManager::*operation)(AccountManager::Answer<Result>),
                                  void (MiroskManager::*forget)()) {
    const int before = changes;
    const Task<Result> answer = Ask(operation);
    leaving = answer;
    const Result result = co_await answer;
    if (result.Success && changes == before) (this->*forget)();
    co_return result;
}

Task<LoginResult> MiroskManager::AuthAsync() {
    OnAuthStart.Raise();
    const Task<LoginResult> answer = asking = Ask(&AccountManager::Login);
    co_return SignIn(co_await answer);
}

Task<LoginResult> MiroskManager::TryAutoLogin() {
    const LoginResult result = co_await Ask(&AccountManager::TryAutoLogin);
    co_return AuthToken().empty() ? SignIn(result) : LoginResult{}; // somebody may have signed in meanwhile
}

Task<LoginResult> MiroskManager::TryAutoLoginComplex() {
    const CurrentVentrelResult current = co_await GetCurrentVentrel();
    if (!current.Success || current.Exists) co_return LoginResult{.Error = current.Error};
    const VentrelsResult known = co_await GetVentrelsAsync();
    if (known.Success && known.VentrelsCount != 1) co_return LoginResult{.Error = known.Error};
    co_return co_await TryAutoLogin();
}

Task<LogoutResult> MiroskManager::LogoutAsync() {
    return Leave(&AccountManager::Logout, &MiroskManager::SignOut);
}

Task<LogoutResult> MiroskManager::ResetCurrentAccountAsync() {
    return Leave(&AccountManager::ResetCurrentAccount, &MiroskManager::ResetAccount);
}

Task<DropTokenResult> MiroskManager::DropToken() {
    const DropTokenResult result = co_await Leave(&AccountManager::DropToken, &MiroskManager::SignOut);
    // Whom the app has signed out meanwhile, the service would bring back with the refused token.
    if (!result.Success && cleared) playsAsGuest = true;
    co_return result;
}

Task<CurrentVentrelResult> MiroskManager::GetCurrentVentrel() {
    // The service may still know whom the app has signed out, and a start waits for this.
    if (playsAsGuest || (cleared && !leaving.Done())) co_return CurrentVentrelResult{};
    const int before = changes;
    const CurrentVentrelResult result = co_await Ask(&AccountManager::GetCurrentVentrel);
    if (!result.Success || changes != before || playsAsGuest) co_return result; // it is out of date
    // The module knows best: a token stored earlier may be that of an account which has gone from it since.
    if (!result.Exists) SetAuthToken("");
    else if (!IsBlank(result.Token.value_or(""))) SetAuthToken(*result.Token);
    loop.msgs.updateCurrentMiroskVentrel({result.Exists, result.Uid, result.Token});
    co_return result;
}

Task<VentrelsResult> MiroskManager::GetVentrelsAsync() {
    return Ask(&AccountManager::GetVentrels);
}

void MiroskManager::ClearAccounts() {
    SignOut();
    LogoutAsync(); // not every service can clear its accounts
    accounts.ClearAccounts();
}

void MiroskManager::PlayAsGuest() {
    EndWaitingTasks(); // no late answer counts
    SignOut();
    DropToken();
    playsAsGuest = hasPlayedAsGuest = true;
}

void MiroskManager::StopPlayingAsGuest() {
    if (std::exchange(playsAsGuest, false)) EndWaitingTasks(); // a drop that fails only now would begin it again
}

LoginResult MiroskManager::SignIn(LoginResult result) {
    if (!result.Success) return result;
    if (!result.Token || result.Token->Value.empty()) return {.Error = "token is null or empty string"};
    ++changes;
    playsAsGuest = hasPlayedAsGuest = false;
    SetAuthToken(result.Token->Value);
    loop.msgs.updateCurrentMiroskVentrel({true, result.Uid, result.Token->Value});
    return result;
}

void MiroskManager::SignOut() {
    ++changes;
    SetAuthToken("");
    loop.msgs.dropUserToDefault();
}

void MiroskManager::ResetAccount() {
    ++changes;
    SetAuthToken("");
    loop.msgs.updateCurrentMiroskVentrel(AMCurrentVentrel::CreateDefault());
}

void MiroskManager::HandleReceivedTokenWithNotification(const std::string& value) {
    SetAuthToken(value);
    OnTokenReceived.Raise();
}

void MiroskManager::LogEvent(const std::string& eventName, const common::EventParameters& parameters) {
    VentrelAnalyticsEvent.Raise(eventName, parameters);
}

}
