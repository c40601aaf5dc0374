// The app's own state: its connection, its life, its configuration, its cache and the support chat.
#include "app/backend/BackendService.h"
#include "app/config/ConfigService.h"
#include "app/content/ContentStore.h"
#include "app/content/UrlProtocols.h"
#include "app/messages/Loops.h"
#include "app/messages/PageHost.h"
#include "app/webview/api/PageRoute.h"
#include "app/webview/api/WebServerMessageHandler.h"
#include "app/webview/messenger/MiroskMessengerInitializer.h"
#include "common/files/SystemUtils.h"
#include "engine/base/Log.h"
#include "engine/scene/Engine.h"

using namespace engine;
using namespace common;
using namespace app::page_api;

namespace app {

namespace {

Response HandleAppStatus(const Request&) {
    return RespondJson(Json(Json::Members{{"offline", PageHost::Current().IsOffline()}}).Compact());
}

Response HandleAppQuit(const Request&) {
    Engine::Current().Quit();
    return RespondOk();
}

Response HandleAppRestart(const Request&) {
    Loops::App().restart();
    return RespondOk();
}

Response HandleApplyRemoteConfig(const Request&) {
    Needed(PageHost::Current().config).UpdateConfigFromPersisted("LocalServerRequest");
    CindralMessagesBroadcaster::Instance().BroadcastReinitializeMessage();
    return RespondJson("");
}

Response HandleSaveOnboardingFinishFlag(const Request&) {
    Loops::App().setOnboardingCompleted();
    return Loops::Global().IsOnboardingFinishedAlready ? RespondOk() : Respond400("something went wrong", "unknown");
}

Response HandleGetResponsesStatistic(const Request&) {
    const BackendService* backend = PageHost::Current().backend();
    return RespondJson(backend ? ToJsonText(backend->ResponsesStatistic()) : "null");
}

Response HandleShowConsole(const Request&) {
    LogError("ShowConsole");
    return ResponseHelper::Respond(200, "Console");
}

Response HandleTryRemoveFile(const Request& request) {
    const std::optional<std::string> asked = Body(request).TextIfThere("url");
    if (!asked) return Respond400("path is null", request.path + " Error on [HandleTryRemoveFile]");
    WebServerMessageHandler::OnTryRemoveFile.Raise(*asked);

    const ContentStore& content = Needed(PageHost::Current().content);
    const std::string url =
        Require(asked->starts_with('/') ? UrlProtocols::ResolveUrlByPath(*asked) : UrlProtocols::ResolveUrl(*asked));
    const std::string path = RequireCachePath(url);
    if (content.requests.IsHaveInFreshCache(url, path))
        SystemUtils::TryDeleteFile(SystemUtils::GetPathInFreshCache(path, content.downloader.FreshCacheRoot));
    if (content.requests.IsHaveInCache(url, path))
        SystemUtils::TryDeleteFile(SystemUtils::GetPathInCache(path, content.downloader.CacheRoot));
    return RespondOk();
}

Task<Response> HandleOpenMiroskMessenger(Request request) {
    std::string context;
    HttpHeaders headers;
    if (request.body.starts_with('{') && request.body.ends_with('}')) {
        const Body body(request);
        if (const auto found = body.json.FindAll("query_context"); !found.empty()) context = found.front()->Plain();
        for (const auto& [name, value] : body.json["headers"].Entries()) headers.Add(name, value.Plain());
        if (!headers.AreWellFormed()) throw ArgumentException("A header is not valid");
    }
    if (PageHost::Current().IsOffline()) co_return Respond400("offline");
    // Whoever closes it has time to leave the page that opened it.
    if (Needed(MiroskMessengerInitializer::Instance).WasJustClosed()) co_return Respond400("just closed");
    const Result<> opened = co_await Needed(MiroskMessengerInitializer::Instance).RunWebView(context, headers);
    co_return opened ? RespondOk() : Respond400(opened.Why());
}

}

PageRoutes AppRoutes() {
    return {
        {"/app/status", HandleAppStatus},
        {"/app/statistic/responses", HandleGetResponsesStatistic},
        {"/app-quit", HandleAppQuit, Logged("HandleAppQuit", " Error on HandleAppQuit")},
        {"/app-restart", HandleAppRestart, Logged("HandleAppReload", " Error on HandleAppReload")},
        {"/apply-remote-config", HandleApplyRemoteConfig, Named("HandleApplyRemoteConfig")},
        {"/onboarding/save_finish", HandleSaveOnboardingFinishFlag},
        {"/showConsole", HandleShowConsole},
        {"/system/try-remove-file", HandleTryRemoveFile, Named("HandleTryRemoveFile")},
        {"/open_mirosk_messenger", HandleOpenMiroskMessenger, Named("HandleOpenMiroskMessenger")},
    };
}

}
