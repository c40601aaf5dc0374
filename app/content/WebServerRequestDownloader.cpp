/*
 * Finds a local copy of an address, or downloads one. The public Require methods all end in
 * Require, either on a worker or on the caller's thread. It looks in the fresh cache, then the
 * cache, then the package, and turns to Download when none of them has the file and the caller is
 * not offline. Downloads go to the fresh cache, where the next request looks first.
 */
#include "app/content/WebServerRequestDownloader.h"
#include "app/content/PackagedContent.h"
#include "app/content/ProtocolUrlResolver.h"
#include "app/network/ConnectionStatusManager.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

using LocalPath = WebServerRequestDownloader::LocalPath;

constexpr auto retryWarning = "-=-=-=-=-=-=- Была ошибка при попытке скачать файл через веб сервер. "
                              "SystemDependenciesDownloader.RequireWebDependencyAlwaysCache(): "
                              "осталось попыток скачивания: {0} -=-=-=-=-";

}

std::string RequireCachePath(const std::string& url) {
    const auto path = ProtocolUrlResolver::UrlToPath(url);
    if (!path) throw ArgumentException("'" + url + "' is no URL");
    return *path;
}

bool WebServerRequestDownloader::IsHaveInFreshCache(Text url, Text path) const {
    return IsHaveIn(downloader.FreshCacheRoot, "IsHaveInFreshCache", url, path);
}

bool WebServerRequestDownloader::IsHaveInCache(Text url, Text path) const {
    return IsHaveIn(downloader.CacheRoot, "IsHaveInCache", url, path);
}

bool WebServerRequestDownloader::IsHaveIn(Text root, std::string_view caller, Text url, Text path) const {
    downloader.WaitForPromotion();
    const std::string target = SystemUtils::GetPathInCache(path, root);
    // A blank target is logged under the caller's name and counts as no copy, so Require goes on
    // to the next place.
    if (!IsBlank(target)) return downloader.IsDownloaded(url, target);
    DebugTarv::LogWarningFormat(DebugTag::Client,
                                "[WebServerRequestDownloader.{0}] target is null or empty string. url: {1}; path: {2}", caller,
                                url, path);
    return false;
}

Task<LocalPath> WebServerRequestDownloader::RequireWebDependencyCache(Text url, int tryReloadCount, bool offline) {
    // The copy capture gives the task its own string, so the caller's url may be gone when it
    // runs. This object itself is captured by pointer and must outlive the work.
    return workers.Run([=, this] { return Require(url, tryReloadCount, offline, false); });
}

Task<LocalPath> WebServerRequestDownloader::RequireWebDependencyFreshCache(Text url, int tryReloadCount, bool offline,
                                                                           std::int64_t largest) {
    return workers.Run([=, this] { return Require(url, tryReloadCount, offline, true, largest); });
}

LocalPath WebServerRequestDownloader::RequireWebDependencyCacheBlocking(Text url, int tryReloadCount, bool offline) {
    return Require(url, tryReloadCount, offline, false);
}

LocalPath WebServerRequestDownloader::RequireWebDependencyFreshCacheBlocking(Text url, int tryReloadCount, bool offline) {
    return Require(url, tryReloadCount, offline, true);
}

LocalPath WebServerRequestDownloader::Require(Text url, int tryReloadCount, bool offline, bool refresh, std::int64_t largest) {
    const std::string path = RequireCachePath(url);
    const std::string fresh = std::filesystem::path(downloader.FreshCacheRoot) / path;
    if (IsHaveInFreshCache(url, path)) return fresh;
    const bool cached = IsHaveInCache(url, path);
    const auto packaged = cached ? std::nullopt : PackagedContent::CopyOf(url);
    // The empty string tells "offline without a copy" apart from the missing value of a failed
    // download.
    if (!cached && !packaged) return offline ? "" : Download(url, fresh, tryReloadCount, largest);
    // The caller gets the older copy at once, and the result of the background download is
    // dropped. A later call finds the new file in the fresh cache.
    if (refresh && !offline) workers.Start([=, this] { Download(url, fresh, tryReloadCount, largest); });
    return packaged ? packaged->string() : SystemUtils::GetPathInCache(path, downloader.CacheRoot);
}

LocalPath WebServerRequestDownloader::Download(Text url, Text target, int tryReloadCount, std::int64_t largest) {
    // Read once from the atomic, so that the check and the later use see the same pointer even if
    // InjectDependencies runs meanwhile.
    ConnectionStatusManager* manager = connection;
    if (!manager || !manager->IsConnectionExist()) return std::nullopt;
    if (downloader.DownloadAndCacheBlocking(url, target, largest)) return target;
    // A stop is not a failure: no event, no change of the connection status, no retry.
    if (client.IsStopping()) return std::nullopt;

    OnDownloadFailed.Raise(url);
    manager->ForceSetStatus(GameConnectionStatus::Offline, "WebServerRequestDownloaderFailed. url=" + url);
    if (tryReloadCount <= 0) return std::nullopt;
    DebugTarv::LogWarningFormat(DebugTag::Client, retryWarning, tryReloadCount);
    // The count is of retries after the first attempt: 2 allows three attempts at most. Each retry
    // passes the connection check again, and ends there if the manager reports no connection.
    return Download(url, target, tryReloadCount - 1, largest);
}

}
