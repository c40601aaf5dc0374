// Tells the local web server and the loaders of configurations where the copy of an address lies, fetching it if need be.
// The tasks are for the main thread and do their work on workers; all else is for any thread.
#pragma once
#include "app/content/SystemDependenciesDownloader.h"

namespace app {

class WebServerRequestDownloader {
public:
    using Text = const std::string&;
    // A file; empty if the caller is offline and there is no copy; none if it could not be downloaded.
    using LocalPath = std::optional<std::string>;

    WebServerRequestDownloader(SystemDependenciesDownloader& downloader, WebClientHelper& client, engine::WorkGroup& workers)
        : downloader(downloader), client(client), workers(workers) {}
    // Nothing is downloaded without it.
    void InjectDependencies(ConnectionStatusManager* manager) { connection = manager; }

    engine::SharedEvent<Text> OnDownloadFailed;

    // The path is the address's cache path.
    bool IsHaveInFreshCache(Text url, Text path) const;
    bool IsHaveInCache(Text url, Text path) const;

    // From the fresh cache, else the cache, else the package, else downloaded into the fresh cache. What is no URL throws an
    // ArgumentException.
    engine::Task<LocalPath> RequireWebDependencyCache(Text url, int tryReloadCount, bool offline);
    LocalPath RequireWebDependencyCacheBlocking(Text url, int tryReloadCount, bool offline);
    // The same, but a copy from the cache is also refreshed in the background.
    engine::Task<LocalPath> RequireWebDependencyFreshCache(Text url, int tryReloadCount, bool offline,
                                                           std::int64_t largest = largestFile);
    LocalPath RequireWebDependencyFreshCacheBlocking(Text url, int tryReloadCount, bool offline);

private:
    bool IsHaveIn(Text root, std::string_view caller, Text url, Text path) const;
    LocalPath Require(Text url, int tryReloadCount, bool offline, bool refresh, std::int64_t largest = largestFile);
    LocalPath Download(Text url, Text target, int tryReloadCount, std::int64_t largest);

    SystemDependenciesDownloader& downloader;
    WebClientHelper& client;
    engine::WorkGroup& workers;
    std::atomic<ConnectionStatusManager*> connection = nullptr;
};

// The address's cache path; throws an ArgumentException if it has none.
std::string RequireCachePath(const std::string& url);

}
