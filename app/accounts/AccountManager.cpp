#include "app/accounts/AccountManager.h"
#include "app/accounts/modules/AccountManagerModuleAndroid.h"
#include "app/accounts/modules/MiroskAccountManagerModuleFake.h"
#include "common/settings/AdminData.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/network/Url.h"

using namespace engine;
using common::EventParameters;

namespace app {

namespace {

constexpr char accountEvent[] = "AccountManager";

EventParameters With(EventParameters parameters, const char* name, const std::optional<std::string>& text) {
    if (!IsNullOrEmpty(text)) parameters.emplace_back(name, text);
    return parameters;
}

EventParameters Told(const LoginResult& result) {
    return With(With({{"Success", result.Success}}, "Error", result.Error), "ErrorCodes", Join(result.ErrorCodes, ","));
}

EventParameters Told(const LogoutResult& result) {
    return With({{"Success", result.Success}}, "Error", result.Error);
}

EventParameters Told(const VentrelsResult& result) {
    return With({{"Success", result.Success}, {"Count", result.VentrelsCount}}, "Error", result.Error);
}

EventParameters Told(const CurrentVentrelResult& result) {
    return With({{"Success", result.Success}, {"Exists", result.Exists}, {"Uid", result.Uid}}, "Error", result.Error);
}

EventParameters Told(const DropTokenResult& result) {
    return With({{"DropSuccess", result.Success}}, "Data", result.Data);
}

}

std::unique_ptr<IAccountManagerModule> MakeAccountModule(const std::string& apiHost) {
    const Result<Url> host = Url::Parse(apiHost);
    if ((host && host->IsLoopback()) || common::AdminData::Instance().pluginsData.AllowFakeSignIn)
        return std::make_unique<MiroskAccountManagerModuleFake>();
    return std::make_unique<AccountManagerModuleAndroid>(nullptr);
}

AccountManager::AccountManager(std::unique_ptr<IAccountManagerModule> module) : module(std::move(module)) {
    Instance = this;
}

AccountManager::~AccountManager() {
    if (Instance == this) Instance = nullptr;
}

void AccountManager::Init(const std::string& clientId, const std::string& clientSecret, bool isProd,
                          common::IAnalyticsDelegate& analyticsSender) {
    module->Init(clientId, clientSecret, isProd);
    sender = &analyticsSender;
}

template <class Result>
AccountManager::Answer<Result> AccountManager::Reported(const char* eventName, const char* start, const char* end,
                                                        Answer<Result> answer) {
    Report(eventName, start, {});
    return [this, eventName, end, answer = std::move(answer)](const Result& result) {
        Report(eventName, end, Told(result));
        if (answer) answer(result);
    };
}

void AccountManager::Login(Answer<LoginResult> answer) {
    module->Login(Reported(accountEvent, "Login", "LoginComplete", std::move(answer)));
}

void AccountManager::TryAutoLogin(Answer<LoginResult> answer) {
    module->TryAutoLogin(Reported(accountEvent, "TryAutologin", "AutologinComplete", std::move(answer)));
}

void AccountManager::Logout(Answer<LogoutResult> answer) {
    module->Logout(Reported(accountEvent, "Logout", "LogoutComplete", std::move(answer)));
}

void AccountManager::GetVentrels(Answer<VentrelsResult> answer) {
    module->GetVentrels(Reported(accountEvent, "GetVentrels", "GetVentrelsComplete", std::move(answer)));
}

void AccountManager::GetCurrentVentrel(Answer<CurrentVentrelResult> answer) {
    module->GetCurrentVentrel(Reported(accountEvent, "GetCurrentVentrel", "GetCurrentVentrelComplete", std::move(answer)));
}

void AccountManager::DropToken(Answer<DropTokenResult> answer) {
    module->DropToken(Reported("DropToken", "StartDrop", "DropComplete", std::move(answer)));
}

void AccountManager::ResetCurrentAccount(Answer<LogoutResult> answer) {
    module->ResetCurrentAccount(answer ? std::move(answer) : [](const LogoutResult&) {});
}

void AccountManager::Report(const std::string& eventName, const std::string& action, EventParameters parameters) const {
    parameters.emplace(parameters.begin(), "Action", action);
    if (sender) return sender->LogEvent(eventName, parameters);
    std::string line = "[AnalyticsSenderMock.LogEvent] Event=" + eventName + ", params=";
    for (const auto& [name, value] : parameters) line += Format("{0}: {1} ", name, value);
    Log(line);
}

}
