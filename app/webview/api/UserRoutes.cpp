// The child's profile, and wiping the device.
#include "app/accounts/MiroskManager.h"
#include "app/backend/Commands.h"
#include "app/backend/sending/MainSender.h"
#include "app/data/PlayerPrefsHelper.h"
#include "app/data/RealmDatabase.h"
#include "app/messages/Loops.h"
#include "app/messages/PageHost.h"
#include "app/reminders/NotificationManager.h"
#include "app/webview/api/PageRoute.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"
#include "engine/web/WebView.h"

using namespace engine;
using namespace common;
using namespace app::page_api;

namespace app {

namespace {

// The try covers the whole function, so a date of the wrong kind or out of range is logged and
// dropped, and the rest of the edit still goes out.
std::optional<DateTime> BirthDateIn(const Body& body, const Request& request) try {
    if (!body.Has("birthDate")) return std::nullopt;
    const auto milliseconds = body.Read<std::int64_t>("birthDate");
    // The range is checked in whole seconds, so 1500000000000 is tested as 1500000000. The throw
    // is caught just below and does not reach the page.
    if (!DateTime::FromUnixSeconds(milliseconds / 1000)) throw ArgumentException("The date lies outside the calendar");
    return SystemUtils::ToBirthDate(milliseconds);
} catch (const std::exception& failure) {
    DebugTarv::LogErrorFormat(DebugTag::Client,
                              "[WebServerMessageHandler.HandleUserChildEdit] Exception on get birthDate from request:{0} "
                              "with method: {1}. Exception: {2}",
                              request.path, request.method, failure.what());
    return std::nullopt;
}

Task<> AnswerWhenSafe(Completion<Response> answer) {
    // The OK is held back until the database has synced, so the page does not hear of success
    // before that.
    co_await RealmDatabase::Synced();
    answer.Complete(RespondOk());
}

// Without a network the command stays queued and may still arrive, so the page is told neither yes nor no, and times out.
Task<Response> HandleUserChildEdit(Request request) {
    const Body body(request);
    const auto command =
        std::make_shared<ComUserUpdate>(body.TextIfThere("name"), body.TextIfThere("gender"), BirthDateIn(body, request));
    // Copies of a Completion share one answer: the callbacks complete theirs, and the caller waits
    // on the one returned.
    const Completion<Response> answer;
    command->OnSuccess = [answer](const auto&) { AnswerWhenSafe(answer); };
    // Takes a copy of the path, because the request is gone once this function has returned.
    command->OnError = [answer, path = request.path] {
        answer.Complete(Respond400("Fail to create or update child data", path + " error on request to server"));
    };
    // Sent only after both callbacks are set, so that neither outcome can be missed.
    command->SendAsync();
    return answer;
}

Task<> SignInAndRestart(MiroskManager& accounts) {
    const auto aside = WebView::StepAside();
    // The result is not looked at: the app restarts whether the parent signed in or declined.
    co_await accounts.AuthAsync();
    Loops::App().restart();
}

Response HandleUserDelete(const Request& request) {
    // Fetched before anything is removed, so a missing manager shows while the data is still
    // there.
    MiroskManager& accounts = Needed(MiroskManager::Instance);
    PageHost::Current().ForgetExperiments();
    Needed(NotificationManager::Instance).CancelAll(); // their ids lie in the database
    PlayerPrefsHelper::DeleteAllPlayerPrefs();
    // On a failure the queued commands and the accounts are kept, though experiments, reminders
    // and preferences are gone by now.
    if (!RealmDatabase::RemoveAll()) {
        DebugTarv::LogError(
            DebugTag::Critical,
            "[WebServerMessageHandler.DeleteParentAndClearDevice] call to RealmDatabase.RemoveAll() returns false!");
        return Respond400("remove from realm error", request.path + " remove from realm error");
    }
    MainSender::Instance().ForgetAllCommands();
    accounts.ClearAccounts();
    // Not awaited: the page gets its OK while the parent is still being asked, and the route's
    // three seconds are not spent on the typing.
    SignInAndRestart(accounts);
    return RespondOk();
}

}

PageRoutes UserRoutes() {
    const PageRoute::Refusal unreadable = Echoed("HandleUserChildEdit");
    // "/user/child" stands once for each method it takes, so a PATCH gets a 501, while
    // "/user/child/edit" takes any method. The three routes to HandleUserChildEdit share one
    // refusal, so their failures look the same in the log.
    return {
        {.key = "/user/child", .handler = HandleUserChildEdit, .refusal = unreadable, .method = "PUT"},
        {.key = "/user/child", .handler = HandleUserChildEdit, .refusal = unreadable, .method = "POST"},
        {.key = "/user/child", .handler = Deprecated, .method = "GET"},
        {.key = "/user/child", .handler = Deprecated, .method = "DELETE"},
        {"/user/child/edit", HandleUserChildEdit, unreadable},
        {"/user/delete", HandleUserDelete, Logged("HandleUserDelete", " Error on send HandleUserDelete")},
        {"/user/accept-terms-of-use", DoNothing},
        {"/user/childs/all", Deprecated},
        {"/user/me", Deprecated},
        {"/user/update-email", Deprecated},
        {"/user/accessShare/add", Deprecated},
        {"/user/accessShare/remove", Deprecated},
        {"/tessam/collect-user-data", Deprecated},
    };
}

}
