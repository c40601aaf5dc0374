// One way to the account service. An operation never throws; it answers once, on the main thread, at once or later.
#pragma once
#include "app/accounts/AccountResults.h"
#include <functional>

namespace app {

class IAccountManagerModule {
public:
    template <class Result> using Answer = std::function<void(const Result&)>;

    virtual ~IAccountManagerModule() = default;

    virtual std::string MiroskVentrelVersion() = 0;
    virtual void Init(const std::string& clientId, const std::string& clientSecret, bool isProd) = 0;
    // With the service's own screens; TryAutoLogin is silent.
    virtual void Login(Answer<LoginResult> answer) = 0;
    virtual void GetVentrels(Answer<VentrelsResult> answer) = 0;
    virtual void GetCurrentVentrel(Answer<CurrentVentrelResult> answer) = 0;
    virtual void Logout(Answer<LogoutResult> answer) = 0;
    virtual void ResetCurrentAccount(Answer<LogoutResult> answer) = 0;
    virtual void ClearAccounts() = 0;
    virtual void TryAutoLogin(Answer<LoginResult> answer) = 0;
    virtual void DropToken(Answer<DropTokenResult> answer) = 0;
    // Its tokens are no real ones, and the back end must be told so.
    virtual bool IsFake() const { return false; }
};

}
