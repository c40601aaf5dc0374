// For tests: an account module whose answers the test sets, with a token that is easy to look for.
#pragma once
#include "app/accounts/IAccountManagerModule.h"

namespace app {

struct ScriptedAccountModule : IAccountManagerModule {
    static constexpr char TOKEN[] = "very-secret-token";

    LoginResult login{.Success = true, .Token = {{TOKEN}}, .Uid = 42};
    LoginResult autoLogin{.Error = "nobody"};
    VentrelsResult ventrels{0, true};
    CurrentVentrelResult current{.Success = true};
    LogoutResult logout{true};
    DropTokenResult drop{true};
    std::vector<std::string> calls;

    std::string MiroskVentrelVersion() override { return "scripted"; }
    void Init(const std::string&, const std::string&, bool) override {}
    void Login(Answer<LoginResult> answer) override { Give("Login", answer, login); }
    void GetVentrels(Answer<VentrelsResult> answer) override { answer(ventrels); }
    void GetCurrentVentrel(Answer<CurrentVentrelResult> answer) override { answer(current); }
    void Logout(Answer<LogoutResult> answer) override { Give("Logout", answer, logout); }
    void ResetCurrentAccount(Answer<LogoutResult> answer) override { Give("Reset", answer, logout); }
    void ClearAccounts() override { calls.push_back("ClearAccounts"); }
    void TryAutoLogin(Answer<LoginResult> answer) override { Give("TryAutoLogin", answer, autoLogin); }
    void DropToken(Answer<DropTokenResult> answer) override { Give("DropToken", answer, drop); }

private:
    template <class Result> void Give(const char* call, const Answer<Result>& answer, const Result& result) {
        calls.push_back(call);
        answer(result);
    }
};

}
