// Stands in for the account service: any number signs in, and is both the account's id and its token.
#pragma once
#include "app/accounts/IAccountManagerModule.h"
#include "common/runtime/RestartContainer.h"
#include "engine/flow/Owner.h"
#include "engine/flow/Ref.h"

namespace app {

class FakeAuthWindow;

class MiroskAccountManagerModuleFake : public IAccountManagerModule, engine::Owner, common::IRestartable {
public:
    static constexpr char PREFS_UID_KEY[] = "am_fake_uid";

    std::string MiroskVentrelVersion() override { return "fake-1.0"; }
    void Init(const std::string& clientId, const std::string& clientSecret, bool isProd) override;
    // Whoever asks while the window is open gets the same answer.
    void Login(Answer<LoginResult> answer) override;
    void GetVentrels(Answer<VentrelsResult> answer) override;
    void GetCurrentVentrel(Answer<CurrentVentrelResult> answer) override;
    void Logout(Answer<LogoutResult> answer) override;
    void ResetCurrentAccount(Answer<LogoutResult> answer) override { Logout(std::move(answer)); }
    void ClearAccounts() override;
    void TryAutoLogin(Answer<LoginResult> answer) override;
    void DropToken(Answer<DropTokenResult> answer) override;
    bool IsFake() const override { return true; }

private:
    void Restart() override;
    bool OpenWindow();
    bool SignedIn() const { return uid >= 0; }

    std::int64_t uid = -1;
    engine::Ref<FakeAuthWindow> window;
};

}
