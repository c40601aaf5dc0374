#include "app/accounts/modules/AccountManagerModuleAndroid.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/flow/Threads.h"
#include "engine/scene/Engine.h"

using namespace engine;

namespace app {

namespace {

constexpr int childAccountType = 7;

std::string Line(std::string_view operation, std::string_view text) {
    return Format("[AccountManagerModuleAndroid.{0}] {1}", operation, text);
}

void LogCaught(std::string_view operation, const std::exception& error) {
    LogError(Line(operation, Format("exception caught: {0}", error.what())));
}

std::optional<std::string> TextOf(const Json& value) {
    return value.IsText() ? std::optional(value.AsText()) : std::nullopt;
}

// The text forms leave the token out.
std::string AccountText(const Json& account) {
    if (!account.IsObject()) return "null";
    return Format("Name={0}, Uid={1}, Login={2}, AvatarUrl={3}, AccountType={4}", account["primaryDisplayName"],
                  account["uid"]["value"], account["machineReadableLogin"], account["avatarUrl"], account["accountType"]);
}

std::string PlainText(const Json& result) {
    return Format("Success={0}, Error={1}", result["success"].AsBool(), result["error"]);
}

std::string LoginText(const Json& result) {
    return Format("Success={0}, Uid={1}, Error={2}", result["success"].AsBool(), result["uid"].AsInteger(), result["error"]);
}

std::string AccountsText(const Json& result) {
    const Json& all = result["ventrels"];
    std::string list;
    for (const Json& account : all.Items()) list += AccountText(account) + "; ";
    return Format("Success={0}, Count={1}, Ventrels={2}, Error={3}", result["success"].AsBool(),
                  all.IsList() ? ToText(all.Items().size()) : "null", all.IsList() ? "{" + list + "}" : "null", result["error"]);
}

std::string CurrentText(const Json& result) {
    return Format("Success={0}, Ventrel={1}, Error={2}", result["success"].AsBool(), AccountText(result["ventrel"]),
                  result["error"]);
}

LoginResult AutoLoginOf(const Json& result) {
    return {.Success = result["success"].AsBool(), .Token = {{result["token"].AsText()}}, .Uid = result["uid"].AsInteger()};
}

LoginResult LoginOf(const Json& result) {
    LoginResult login = AutoLoginOf(result);
    login.Error = TextOf(result["error"]);
    return login;
}

template <class Result> Result PlainOf(const Json& result) {
    return {result["success"].AsBool(), TextOf(result["error"])};
}

VentrelsResult AccountsOf(const Json& result) {
    return {result["ventrels"].IsList() ? int(result["ventrels"].Items().size()) : -1, result["success"].AsBool()};
}

CurrentVentrelResult CurrentOf(const Json& result) {
    const Json& account = result["ventrel"];
    return {.Exists = account.IsObject(),
            .Success = result["success"].AsBool(),
            .IsChild = account["accountType"].AsInteger() == childAccountType,
            .Name = TextOf(account["primaryDisplayName"]),
            .Login = TextOf(account["machineReadableLogin"]),
            .AvatarUrl = TextOf(account["avatarUrl"]),
            .Uid = account.IsObject() ? account["uid"]["value"].AsInteger() : -1,
            .Token = TextOf(result["token"]),
            .Error = TextOf(result["error"])};
}

template <class Result> Result FailureOf(const std::string& message) {
    if constexpr (std::same_as<Result, DropTokenResult>) return {.Data = message};
    else return {.Error = "Err: $" + message};
}

}

template <class Result> struct AccountManagerModuleAndroid::Operation {
    const char *name, *method, *resultName;
    std::string (*text)(const Json&);
    Result (*convert)(const Json&);
};

template <class Result> Task<> AccountManagerModuleAndroid::Run(Operation<Result> operation, Answer<Result> answer) {
    Log(Line(operation.name, "invoke"));
    Log(Line(operation.name, Format("call bridge {0}...", operation.method)));
    const Completion<Json> completed;
    try {
        if (!initialized) throw std::runtime_error("the account kit is not initialized");
        kit->Start(operation.method, [completed](Json result) { Post([completed, result] { completed.Complete(result); }); });
    } catch (const std::exception& error) {
        LogCaught(operation.name, error);
        answer(FailureOf<Result>(error.what()));
        co_return;
    }
    const Json result = co_await completed;
    Log(Line(operation.name, Format("{0}: {1}", operation.resultName, operation.text(result))));
    answer(operation.convert(result));
}

void AccountManagerModuleAndroid::Init(const std::string&, const std::string&, bool isProd) {
    Log(Line("Init", "invoke"));
    try {
        if (!kit) throw std::runtime_error("this device has no account kit");
        kit->Init(isProd, true);
        if (!std::exchange(initialized, true))
            Engine::Current().focusChanged.Subscribe(*this, &AccountManagerModuleAndroid::OnAppFocus);
    } catch (const std::exception& error) {
        LogCaught("Init", error);
    }
}

void AccountManagerModuleAndroid::OnAppFocus(bool focused) {
    try {
        if (focused) kit->RestartPendingAction();
    } catch (const std::exception& error) {
        LogCaught("RestartPendingAction", error);
    }
}

std::string AccountManagerModuleAndroid::MiroskVentrelVersion() {
    if (!initialized) return "not initialized";
    try {
        if (!version) version = kit->Version();
    } catch (const std::exception& error) {
        version = Format("exception caught: {0}", error.what());
    }
    return *version;
}

void AccountManagerModuleAndroid::Login(Answer<LoginResult> answer) {
    Run({"Login", "login", "loginResult", LoginText, LoginOf}, std::move(answer));
}

void AccountManagerModuleAndroid::TryAutoLogin(Answer<LoginResult> answer) {
    Run({"TryAutoLogin", "autoLogin", "autoLogin", LoginText, AutoLoginOf}, std::move(answer));
}

void AccountManagerModuleAndroid::Logout(Answer<LogoutResult> answer) {
    Run({"Logout", "logout", "logoutResult", PlainText, PlainOf<LogoutResult>}, std::move(answer));
}

void AccountManagerModuleAndroid::DropToken(Answer<DropTokenResult> answer) {
    Run({"DropToken", "dropToken", "dropTokenResult", PlainText, PlainOf<DropTokenResult>}, std::move(answer));
}

void AccountManagerModuleAndroid::GetVentrels(Answer<VentrelsResult> answer) {
    Run({"GetAccounts", "getAccounts", "getAccounts", AccountsText, AccountsOf}, std::move(answer));
}

void AccountManagerModuleAndroid::GetCurrentVentrel(Answer<CurrentVentrelResult> answer) {
    Run({"GetCurrentVentrel", "getCurrentAccount", "getCurrentAccount", CurrentText, CurrentOf}, std::move(answer));
}

void AccountManagerModuleAndroid::ResetCurrentAccount(Answer<LogoutResult> answer) {
    LogError(Line("ResetCurrentAccount", "not implemented"));
    answer({.Error = "not implemented"});
}

void AccountManagerModuleAndroid::ClearAccounts() {
    LogError(Line("ClearAccounts", "not implemented"));
}

}
