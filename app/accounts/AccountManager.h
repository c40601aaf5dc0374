// The one entry to the account module. It reports each operation and its outcome to analytics. Main thread only.
#pragma once
#include "app/accounts/IAccountManagerModule.h"
#include "common/services/IAnalyticsDelegate.h"
#include <memory>

namespace app {

// The fake module checks nothing, so it serves only a back end on this machine, or where the admin settings allow it.
std::unique_ptr<IAccountManagerModule> MakeAccountModule(const std::string& apiHost);

class AccountManager {
public:
    template <class Result> using Answer = IAccountManagerModule::Answer<Result>;

    static inline AccountManager* Instance = nullptr;

    explicit AccountManager(std::unique_ptr<IAccountManagerModule> module);
    ~AccountManager();

    // Until then its events go to the engine's log.
    void Init(const std::string& clientId, const std::string& clientSecret, bool isProd,
              common::IAnalyticsDelegate& analyticsSender);
    IAccountManagerModule& Module() const { return *module; }
    std::string MiroskVentrelVersion() const { return module->MiroskVentrelVersion(); }

    void Login(Answer<LoginResult> answer = {});
    void TryAutoLogin(Answer<LoginResult> answer = {});
    void Logout(Answer<LogoutResult> answer = {});
    void GetVentrels(Answer<VentrelsResult> answer = {});
    void GetCurrentVentrel(Answer<CurrentVentrelResult> answer = {});
    void DropToken(Answer<DropTokenResult> answer = {});
    // These two are not reported.
    void ResetCurrentAccount(Answer<LogoutResult> answer = {});
    void ClearAccounts() { module->ClearAccounts(); }

private:
    template <class Result>
    Answer<Result> Reported(const char* eventName, const char* start, const char* end, Answer<Result> answer);
    void Report(const std::string& eventName, const std::string& action, common::EventParameters parameters) const;

    std::unique_ptr<IAccountManagerModule> module;
    common::IAnalyticsDelegate* sender = nullptr;
};

}
