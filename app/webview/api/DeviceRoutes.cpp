// What pages ask of the device: turning, links, sharing, shortcuts and notifications.
#include "app/content/ContentStore.h"
#include "app/content/HashHelper.h"
#include "app/content/UrlProtocols.h"
#include "app/device/UrlOpener.h"
#include "app/links/AndroidShortcutManager.h"
#include "app/links/DeepLinkManager.h"
#include "app/messages/Loops.h"
#include "app/messages/PageHost.h"
#include "app/reminders/NotificationManager.h"
#include "app/ui/DeviceScreenHelper.h"
#include "app/ui/screens/UIManager.h"
#include "app/webview/api/PageRoute.h"
#include "app/webview/api/ShareSheet.h"
#include "common/files/SystemUtils.h"
#include "engine/flow/TaskLock.h"

using namespace engine;
using namespace common;
using namespace app::page_api;

namespace app {

namespace {

// By name, or by its place in this list. "Unknown" is none.
std::optional<ScreenOrientation> OrientationFrom(const std::string& text) {
    using enum ScreenOrientation;
    const std::pair<std::string, std::optional<ScreenOrientation>> known[] = {{"Unknown", {}},
                                                                              {"Portrait", Portrait},
                                                                              {"PortraitUpsideDown", PortraitUpsideDown},
                                                                              {"LandscapeLeft", LandscapeLeft},
                                                                              {"LandscapeRight", LandscapeRight},
                                                                              {"AutoRotation", AutoRotation}};
    if (text == "Landscape") return LandscapeLeft;
    for (int code = 0; code < std::ssize(known); ++code)
        if (text == known[code].first || ParseInt(text) == code) return known[code].second;
    throw ArgumentException("There is no orientation '" + text + "'");
}

// A turn covers the back button.
Task<> LeaveTimeForAPress(TaskLock::Token) {
    co_await RealSeconds(4);
}

Task<Response> HandleRotate(Request request) {
    const std::optional<ScreenOrientation> orientation = OrientationFrom(Body(request).Text("orientation"));
    if (!orientation) return Ready(RespondOk());
    // The way back to the catalog waits behind all turns that were asked for.
    static TaskLock turning;
    if (turning.Locked()) return Ready(Respond400("the screen is turning"));
    const Completion<Response> turned;
    const bool turns = DeviceScreenHelper::IsOrientationChanged(*orientation);
    const auto done = [turned, turns, turn = turning.Take()]() mutable {
        if (turns) LeaveTimeForAPress(turn);
        turn.reset();
        turned.Complete(RespondOk());
    };
    Needed(UIManager::Instance).RotateScreen(*orientation, done, true);
    return turned;
}

Response OpenExternalUrl(const Request& request) {
    const std::optional<std::string> url = Body(request).TextIfThere("url");
    if (IsNullOrEmpty(url)) throw ArgumentException(url ? "url is null or empty string" : "jToken url is null");
    Require(UrlOpener::Open(*url));
    return RespondOk();
}

Response OpenExternalUrlWithRestart(const Request& request) {
    Loops::App().setRestartOnAppFocus();
    return OpenExternalUrl(request);
}

Response LinkRefused(const Request&, const std::string& why) {
    return Respond400(why, "Failed open url.");
}

Task<Response> AppShareText(Request request) {
    const Body body(request);
    const std::string subject = body.TextOrEmpty("subject"), title = subject.empty() ? body.TextOrEmpty("title") : subject;
    // A page may ask again and again. A no holds for the whole visit.
    static Ref<Object> refused;
    const Ref<Object> visit = Visit();
    ShareSheet::Outcome outcome{.result = ShareSheet::Result::NotShared};
    if (!visit || visit != refused) outcome = co_await ShareSheet::Ask(title, body.Text("text"));
    if (outcome.result != ShareSheet::Result::Shared) refused = visit;
    co_return RespondJson(Json(Json::Members{{"shareResult", int(outcome.result)}, {"shareTarget", outcome.target}}).Compact());
}

// A foreign host can share its place in the cache with one of ours, and its file would then be served as ours.
std::string CachePathOfIcon(const std::string& url) {
    const bool ours = UrlProtocols::IsOnContentHost(Require(Url::Parse(url)));
    return ours ? RequireCachePath(url) : "foreign-icons/" + HashHelper::GetHashSha256(url);
}

Task<Response> HandleAddIconInHomeScreen(Request request) {
    const Body body(request);
    for (const std::string name : {"iconUrl", "label", "payload"})
        if (!body.Has(name)) co_return Respond400(name + " is null", request.path + " Error on [HandleAddIconInHomeScreen]");
    SystemDependenciesDownloader& downloader = Needed(PageHost::Current().content).downloader;
    const std::string url = Require(UrlProtocols::ResolveUrl(body.Text("iconUrl"))), payload = body.Text("payload");
    const std::string icon = SystemUtils::GetPathInCache(CachePathOfIcon(url), downloader.CacheRoot);
    if (!downloader.IsDownloaded(url, icon)) Require(co_await downloader.DownloadAlways(url, icon));
    Needed(AndroidShortcutManager::Instance)
        .MakeShortcut(payload, icon, body.Text("label"), DeepLinkManager::TryGetEssenceName(payload));
    co_return RespondOk();
}

// In spite of its name, the time is in milliseconds since the year 1.
Response HandleSchedulePushNotification(const Request& request) {
    const Body body(request);
    std::int64_t ticks = 0;
    const bool tooLarge = __builtin_mul_overflow(body.Read<std::int64_t>("ticksToNotification"), 10'000, &ticks);
    const std::optional<DateTime> fireTime = DateTime::FromTicks(ticks, DateTime::Zone::Local);
    if (tooLarge || !fireTime) throw ArgumentException("The time lies outside the calendar");
    NotificationManager& notifications = Needed(NotificationManager::Instance);
    if (notifications.SchedulePushNotification(NotificationManager::FROM_PAGES, body.TextOrEmpty("title"),
                                               body.TextOrEmpty("body"), *fireTime))
        return RespondJson("notification pushed");
    return Respond400("notification not pushed");
}

}

PageRoutes DeviceRoutes() {
    return {
        {"/app/rotate", InFront(HandleRotate), Logged("HandleRotate", " Error on rotate screen or parse params")},
        {"/system/open-url-ext", InFront(OpenExternalUrl), LinkRefused},
        {"/system/open-url-with-restart", InFront(OpenExternalUrlWithRestart), LinkRefused},
        {"/app-share-text", InFront(AppShareText), Named("AppShareText")},
        {"/system/add_icon_home_screen/", HandleAddIconInHomeScreen, Named("HandleAddIconInHomeScreen")},
        {"/scheduleNotification", HandleSchedulePushNotification,
         Logged("HandleSchedulePushNotification", " Error on parse request body")},
        {"/system/close-keyboard", DoNothing},
    };
}

}
