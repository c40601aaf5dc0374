// The module over the account service's own kit. Where there is no such kit, every operation fails.
#pragma once
#include "app/accounts/IAccountManagerModule.h"
#include "engine/flow/Task.h"
#include "engine/storage/Json.h"

namespace app {

// The kit's bridge. Any call may throw.
class IAccountKit {
public:
    virtual ~IAccountKit() = default;
    virtual void Init(bool isProd, bool logsEnabled) = 0;
    virtual std::string Version() = 0;
    // "login", "autoLogin", "logout", "dropToken", "getAccounts" or "getCurrentAccount". Any thread may bring the result.
    virtual void Start(const std::string& method, std::function<void(engine::Json)> onComplete) = 0;
    // Goes on with what the loss of the focus interrupted.
    virtual void RestartPendingAction() = 0;
};

class AccountManagerModuleAndroid : public IAccountManagerModule, public engine::Owner {
public:
    // The kit, if there is one, outlasts this.
    explicit AccountManagerModuleAndroid(IAccountKit* kit) : kit(kit) {}

    std::string MiroskVentrelVersion() override;
    // The kit has a client registration of its own.
    void Init(const std::string& clientId, const std::string& clientSecret, bool isProd) override;
    void Login(Answer<LoginResult> answer) override;
    void GetVentrels(Answer<VentrelsResult> answer) override;
    void GetCurrentVentrel(Answer<CurrentVentrelResult> answer) override;
    void Logout(Answer<LogoutResult> answer) override;
    void ResetCurrentAccount(Answer<LogoutResult> answer) override;
    void ClearAccounts() override;
    void TryAutoLogin(Answer<LoginResult> answer) override;
    void DropToken(Answer<DropTokenResult> answer) override;

private:
    template <class Result> struct Operation;
    template <class Result> engine::Task<> Run(Operation<Result> operation, Answer<Result> answer);
    void OnAppFocus(bool focused);

    IAccountKit* const kit;
    bool initialized = false;
    std::optional<std::string> version;
};

}
