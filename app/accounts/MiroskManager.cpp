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
    const Completion<Result> answer;
    (accounts.*operation)([answer](const Result& result) { answer.Complete(result); });
    return answer;
}

Task<LoginResult> MiroskManager::AuthAsync() {
    OnAuthStart.Raise();
    const Task<LoginResult> answer = asking = Ask(&AccountManager::Login);
    co_return SignIn(co_await answer);
}

Task<LoginResult> MiroskManager::TryAutoLogin() {
    co_return SignIn(co_await Ask(&AccountManager::TryAutoLogin));
}

Task<LoginResult> MiroskManager::TryAutoLoginComplex() {
    const CurrentVentrelResult current = co_await GetCurrentVentrel();
    if (!current.Success || current.Exists) co_return LoginResult{.Error = current.Error};
    const VentrelsResult known = co_await GetVentrelsAsync();
    if (known.Success && known.VentrelsCount != 1) co_return LoginResult{.Error = known.Error};
    co_return co_await TryAutoLogin();
}

Task<LogoutResult> MiroskManager::LogoutAsync() {
    const LogoutResult result = co_await Ask(&AccountManager::Logout);
    if (result.Success) SignOut();
    co_return result;
}

Task<LogoutResult> MiroskManager::ResetCurrentAccountAsync() {
    const LogoutResult result = co_await Ask(&AccountManager::ResetCurrentAccount);
    if (!result.Success) co_return result;
    SetAuthToken("");
    loop.msgs.updateCurrentMiroskVentrel(AMCurrentVentrel::CreateDefault());
    co_return result;
}

Task<DropTokenResult> MiroskManager::DropToken() {
    const DropTokenResult result = co_await Ask(&AccountManager::DropToken);
    if (result.Success) SignOut();
    co_return result;
}

Task<CurrentVentrelResult> MiroskManager::GetCurrentVentrel() {
    const CurrentVentrelResult result = co_await Ask(&AccountManager::GetCurrentVentrel);
    if (!result.Success) co_return result;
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
    accounts.ClearAccounts();
    SignOut();
}

LoginResult MiroskManager::SignIn(LoginResult result) {
    if (!result.Success) return result;
    if (!result.Token || result.Token->Value.empty()) return {.Error = "token is null or empty string"};
    SetAuthToken(result.Token->Value);
    loop.msgs.updateCurrentMiroskVentrel({true, result.Uid, result.Token->Value});
    return result;
}

void MiroskManager::SignOut() {
    SetAuthToken("");
    loop.msgs.dropUserToDefault();
}

void MiroskManager::HandleReceivedTokenWithNotification(const std::string& value) {
    SetAuthToken(value);
    OnTokenReceived.Raise();
}

void MiroskManager::LogEvent(const std::string& eventName, const common::EventParameters& parameters) {
    VentrelAnalyticsEvent.Raise(eventName, parameters);
}

}
