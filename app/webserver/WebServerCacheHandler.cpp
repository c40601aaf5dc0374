/*
 * Maps a local path to a remote address and answers with that address's file. Handle has RemoteUrl
 * check the address for all three prefixes, then picks the cache or the package. HandleCache
 * answers on the connection's thread when a copy is there or the app is offline, and otherwise
 * sends the download through the door. Connections' threads run this at the same time, so the
 * injected pointers are atomic and the trusted roots are under a lock.
 */
#include "app/webserver/WebServerCacheHandler.h"
#include "app/content/ContentStore.h"
#include "app/content/UrlProtocols.h"
#include "app/network/ConnectionStatusManager.h"
#include "app/webserver/FileServer.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

constexpr int reloadTries = 1;
using LocalPath = WebServerRequestDownloader::LocalPath;

Response RespondCopy(const Request& request, const LocalPath& file) {
    // A download that brought no file ends as a 404.
    return IsNullOrEmpty(file) ? ResponseHelper::Respond404() : ResponseHelper::RespondFile(request, *file);
}

// Takes the request by value, because the coroutine may still need it after the caller's copy is
// gone.
Task<Response> RespondOnceThere(Task<LocalPath> download, Request request) {
    co_return RespondCopy(request, co_await download);
}

}

void WebServerCacheHandler::InjectDependencies(ContentStore* store, const ConnectionStatusManager* manager) {
    content = store;
    connection = manager;
}

void WebServerCacheHandler::TrustRoot(std::string address) {
    const std::lock_guard held(lock);
    trustedRoots.push_back(std::move(address));
}

bool WebServerCacheHandler::IsCanHandle(const std::string& path) {
    // Compares the whole first segment, so "/cached/a.png" is not taken for "/cache".
    const std::string prefix = GetFolderRoot(path);
    return prefix == Cache || prefix == FreshCache || prefix == BackupCache;
}

Response WebServerCacheHandler::Handle(const Request& request, const MainThreadDoor& door) const {
    // A path needs a prefix, a host's name and a file: "/cache/main-cdn/a.png" has three slashes,
    // "/cache/a.png" only two.
    if (std::ranges::count(request.path, '/') <= 2) {
        DebugTarv::LogError(DebugTag::Client, "[WebServerCacheHandler.Handle] Can't handle request " + request.path);
        return ResponseHelper::RespondNoRoute(request);
    }
    const std::string prefix = GetFolderRoot(request.path);
    DebugTarv::Log(DebugTag::Client, "[WebServerCacheHandler.Handle] Handle request " + prefix + ". Local path " + request.path);
    const auto url = RemoteUrl(request);
    if (!url || !content) return ResponseHelper::Respond404();
    return prefix == BackupCache ? HandleBackupCache(request, *url) : HandleCache(request, *url, prefix == FreshCache, door);
}

// The slash added to the path lets the search find a ".." at its very end too, and backslashes
// count as slashes.
std::optional<std::string> WebServerCacheHandler::RemoteUrl(const Request& request) const {
    // The remote host would decode what is still escaped here, and could be led out of its root.
    if (Contains(Replace(request.path, "\\", "/") + "/", "/../") || request.path.find('\0') != std::string::npos) return {};
    const auto url = Url::Parse(UrlProtocols::ResolveUrlByPath(request.url.PathAndQuery()).Or(""));
    if (!url) return std::nullopt;

    // TrustRoot may add to the list while a connection's thread goes through it.
    const std::lock_guard held(lock);
    const auto holdsIt = [&](const std::string& root) { return UrlProtocols::LiesUnder(*url, root); };
    if (UrlProtocols::IsOnContentHost(*url) || std::ranges::any_of(trustedRoots, holdsIt)) return url->ToString();
    DebugTarv::LogWarning(DebugTag::Client, "[WebServerCacheHandler.Handle] Not one of the app's hosts: " + url->Origin());
    return std::nullopt;
}

Response WebServerCacheHandler::HandleCache(const Request& request, const std::string& url, bool fresh,
                                            const MainThreadDoor& door) const {
    DebugTarv::Log(DebugTag::Client, Format("[WebServerCacheHandler.Handle{0}Cache] Url = {1}", fresh ? "Fresh" : "", url));
    WebServerRequestDownloader& copies = content.load()->requests;
    // Read once, so that the null check and the call see the same pointer.
    const ConnectionStatusManager* manager = connection;
    const bool offline = manager && manager->Status() == GameConnectionStatus::Offline;

    // A copy is served without waiting for a frame. A download goes by the door, so that it cannot hold up the app's end.
    const std::string path = RequireCachePath(url);
    // Offline requests stay on this thread even without a copy, since there is no download to wait
    // for; if no file comes back, the page gets a 404.
    if (offline || copies.IsHaveInFreshCache(url, path) || copies.IsHaveInCache(url, path))
        return RespondCopy(request, fresh ? copies.RequireWebDependencyFreshCacheBlocking(url, reloadTries, offline)
                                          : copies.RequireWebDependencyCacheBlocking(url, reloadTries, offline));
    // The address and request are copied because a shut door lets Ask return before the work is
    // over. The downloader can be a reference, as the store outlives the server.
    return door.Ask([&copies, url, request] { //
        return RespondOnceThere(copies.RequireWebDependencyCache(url, reloadTries, false), request);
    });
}

// The array's size counts its closing null, so 8 characters are cut from "/backup/main-cdn/a.png":
// the prefix and its slash. That leaves "main-cdn/a.png" within the package.
Response WebServerCacheHandler::HandleBackupCache(const Request& request, const std::string& url) const {
    // Raised before the file is looked up, so listeners hear of missing copies as well.
    OnBackupRequested.Raise(url);
    // From the package itself: nobody can damage it, and it needs no room on a disk that is full.
    const auto file = PageFileIn(ApplicationUtils::StreamingAssetsPath(), request.path.substr(std::size(BackupCache)));
    Response response = file ? ResponseHelper::RespondFile(request, *file) : ResponseHelper::Respond404();
    if (file && response.status == 404) DebugTarv::Log(DebugTag::Client, file->string());
    return response;
}

}
