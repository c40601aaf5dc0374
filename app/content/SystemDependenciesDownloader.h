// The one place that puts remote files into the content cache: one transfer however many ask, and never half a file.
// The tasks are for the main thread and do their work on workers; all else is for any thread.
#pragma once
#include "app/content/WebClientHelper.h"
#include "engine/flow/WorkGroup.h"
#include <future>

namespace app {

class ConnectionStatusManager;

class SystemDependenciesDownloader {
public:
    using Text = const std::string&;
    using PathsByUrl = std::map<std::string, std::string>;
    // The others wait for their turn: hundreds at once would run out of descriptors, and starve each other into time-outs.
    static constexpr int mostTransfersAtOnce = 16;
    // Fewer, so that a single request need not wait behind a large set.
    static constexpr int mostTransfersOfASet = 6;

    SystemDependenciesDownloader(WebClientHelper& client, engine::WorkGroup& workers, std::string persistentDataPath);
    void InjectDependencies(ConnectionStatusManager* manager) { connection = manager; }

    const std::string PersistentDataPath, CacheRoot;
    const std::string FreshCacheRoot; // what came in this run; it becomes the cache at the next start
    const std::string BackupCacheRoot;
    double inactivityTimeout = 5;
    engine::SharedEvent<Text> OnDownloadFailed;

    // Requests with the same key share a transfer. None for what is no URL.
    static std::optional<std::string> key(Text url, Text path);
    // There, not empty, and not being downloaded. An empty file is deleted.
    bool IsDownloaded(Text url, Text path) const;

    // How many callers are doing a transfer, or waiting for one.
    int WaitingCount() const;

    // A failure marks the app offline. Only DownloadAndCache also reports it a second time, with its details.
    engine::Task<engine::Result<>> DownloadAlways(Text url, Text path, std::int64_t largest = largestFile);
    engine::Task<engine::Result<>> DownloadIfNotCached(Text url, Text path);
    engine::Task<engine::Result<>> DownloadAndCache(Text url, Text path, std::int64_t largest = largestFile);
    engine::Result<> DownloadAlwaysBlocking(Text url, Text path, std::int64_t largest = largestFile);
    engine::Result<> DownloadAndCacheBlocking(Text url, Text path, std::int64_t largest = largestFile);

    // Side by side, into the cache. Every address gets its path, whether its download succeeded or not; what is no URL fails all.
    engine::Task<engine::Result<PathsByUrl>> DownloadAllDependencies(std::vector<std::string> urls);

    // Moves the fresh cache into the cache. The task need not be awaited; it tells whether every finished file was moved.
    // Afterwards the unfinished files that killed runs left anywhere in the cache are removed in the background.
    engine::Task<bool> ClearFreshCache();
    // Whoever is about to hand out a path waits here first, so that the file does not move away under its reader.
    void WaitForPromotion() const;

private:
    enum class When { Always, IfMissing };
    struct Transfer {
        std::shared_future<DownloadError> outcome;
        int callers = 1;
    };

    DownloadError Download(Text url, Text path, When when, std::int64_t largest);
    DownloadError ShareTransfer(Text key, Text url, Text path, When when, std::int64_t largest);
    bool TakeFromPackage(Text url, Text path) const;

    WebClientHelper& client;
    engine::WorkGroup& workers;
    std::atomic<ConnectionStatusManager*> connection = nullptr;
    mutable std::mutex lock;
    std::map<std::string, Transfer> dependencies;
    int runningTransfers = 0;
    std::condition_variable transferEnded;
    mutable engine::WorkGroup promotion;
};

}
