#include "app/accounts/modules/MiroskAccountManagerModuleFake.h"
#include "app/accounts/modules/FakeAuthWindow.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Scope.h"
#include "engine/storage/Preferences.h"

using namespace engine;

namespace app {

static constexpr char notAuthenticated[] = "Not authenticated";

void MiroskAccountManagerModuleFake::Init(const std::string&, const std::string&, bool) {
    uid = std::max<std::int64_t>(ParseInteger(Preferences::GetString(PREFS_UID_KEY)).value_or(-1), -1);
    if (SignedIn()) Log(Format("{0} user restored: {1}", "MiroskAccountManagerModuleFake", uid));
}

void MiroskAccountManagerModuleFake::Login(Answer<LoginResult> answer) {
    if (!window && !OpenWindow()) return answer({.Error = "The sign-in window is missing"});
    window->OnAuthenticated.Subscribe(*this, [this, answer](const std::string& id) {
        uid = ParseInteger(id).value_or(0);
        Preferences::SetString(PREFS_UID_KEY, ToText(uid));
        TryAutoLogin(answer);
    });
    window->OnCanceled.Subscribe(*this, [answer] { answer({.Error = "Authentication canceled"}); });
}

bool MiroskAccountManagerModuleFake::OpenWindow() {
    if (const auto original = GetScope().LoadTemplate<FakeAuthWindow>("FakeAuthWindow")) window = GetScope().Kept().Add(original);
    common::RestartContainer::Register(this);
    return bool(window);
}

void MiroskAccountManagerModuleFake::Restart() {
    if (window) window->Cancel();
}

void MiroskAccountManagerModuleFake::TryAutoLogin(Answer<LoginResult> answer) {
    if (SignedIn()) answer({.Success = true, .Token = {{ToText(uid), 9999999}}, .Uid = uid});
    else answer({.Error = notAuthenticated});
}

void MiroskAccountManagerModuleFake::GetVentrels(Answer<VentrelsResult> answer) {
    answer({.VentrelsCount = SignedIn(), .Success = true});
}

void MiroskAccountManagerModuleFake::GetCurrentVentrel(Answer<CurrentVentrelResult> answer) {
    if (!SignedIn()) return answer({.Success = true, .Error = notAuthenticated});
    answer({.Exists = true,
            .Success = true,
            .Name = "Fake User",
            .Login = "fake.user",
            .AvatarUrl = "https://avatars.example.test/fake.png",
            .Uid = uid,
            .Token = ToText(uid)});
}

void MiroskAccountManagerModuleFake::Logout(Answer<LogoutResult> answer) {
    ClearAccounts();
    answer({.Success = true});
}

void MiroskAccountManagerModuleFake::DropToken(Answer<DropTokenResult> answer) {
    ClearAccounts();
    answer({true, "Token dropped successfully"});
}

void MiroskAccountManagerModuleFake::ClearAccounts() {
    uid = -1;
    Preferences::DeleteKey(PREFS_UID_KEY);
}

}
