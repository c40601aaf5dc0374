/*
 * Brings remote files to local paths. Whichever entry a caller uses, the work ends in Download,
 * which waits for a running promotion, looks on the disk and in the package if an existing copy
 * will do, and then joins or begins a transfer. The table of transfers and the count of running
 * ones are shared by all threads and guarded by one lock, which is not held while a file is on its
 * way. At a start, ClearFreshCache moves the files of the run before into the cache.
 */
#include "app/content/SystemDependenciesDownloader.h"
#include "app/content/PackagedContent.h"
#include "app/content/ProtocolUrlResolver.h"
#include "app/network/ConnectionStatusManager.h"
#include "common/files/SystemUtils.h"
#include "common/log/Logger.h"
#include "engine/base/Strings.h"
#include "engine/network/Url.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

using namespace engine;
using namespace common;
namespace fs = std::filesystem;

namespace app {

namespace {

using PathsByUrl = SystemDependenciesDownloader::PathsByUrl;
// Younger partial files are left alone, as a transfer may still be writing them.
constexpr auto abandonedAfter = std::chrono::hours(24);

// None if there is no such file.
std::optional<std::uintmax_t> SizeOf(const std::string& file) {
    std::error_code absent;
    const auto size = fs::file_size(file, absent);
    return absent ? std::nullopt : std::optional(size);
}

Result<> AsResult(const DownloadError& error) {
    if (error) return Failure{error->Message()};
    return {};
}

std::string FailureReport(const std::string& url, const Exception& error) {
    const Json details(Json::Members(error.details.begin(), error.details.end()));
    return Format("[SystemDependenciesDownloader.DownloadAndCache] Exception: {0}; url: {1}; message: {2}; Extra details: {3}",
                  error.TypeName(), url, error.Message(), error.details.empty() ? "" : details.Compact());
}

// Waits for every download even after one has failed, since the paths are handed out when all have
// ended. The first failure is logged and the paths are returned all the same.
Task<Result<PathsByUrl>> AfterAll(std::vector<Task<Result<>>> downloads, PathsByUrl paths) {
    Result<> first;
    for (const auto& download : downloads) {
        const Result<> outcome = co_await download;
        if (first) first = outcome;
    }
    if (!first)
        Logger::Error("[SystemDependenciesDownloader.DownloadAllDependencies] Exception on load. Message: " + first.Why());
    co_return paths;
}

void RemoveIfAbandoned(const fs::path& partial) {
    std::error_code gone;
    const auto written = fs::last_write_time(partial, gone);
    // If the time cannot be read, the file may just have been finished and renamed, so nothing is
    // removed.
    if (!gone && fs::file_time_type::clock::now() - written > abandonedAfter) fs::remove(partial, gone);
}

// Half a game's archive from a killed run would otherwise stay for ever. What an error hides is found at the next start.
void RemoveAbandonedFiles(const std::vector<fs::path>& folders) {
    std::error_code error;
    for (const fs::path& folder : folders)
        for (fs::recursive_directory_iterator entry(folder, error); entry != end(entry); entry.increment(error))
            if (IsPartialFile(*entry)) RemoveIfAbandoned(*entry);
}

// File by file: the fresh cache is read first, so whatever stays in it is never refreshed.
bool Promote(const fs::path& fresh, const fs::path& cache) {
    std::error_code error;
    // The entries are listed in full before the first move, because the loop changes the folder it
    // would be walking through.
    const std::vector<fs::directory_entry> entries(fs::directory_iterator(fresh, error), {});
    // A missing fresh folder means that there is nothing to move, which is a success.
    bool allMoved = !error || error == std::errc::no_such_file_or_directory;
    for (const fs::directory_entry& entry : entries) {
        const fs::path target = cache / entry.path().filename();
        // "&=" evaluates its right side even after a failure, so one file that cannot be moved
        // does not hold back the others. Partial files stay behind without counting as a failure.
        if (entry.is_directory(error)) allMoved &= Promote(entry, target);
        else if (IsPartialFile(entry)) continue;
        else if (SizeOf(entry.path()) == 0) fs::remove(entry, error); // it must not replace a good copy
        else allMoved &= SystemUtils::TryMoveFile(entry.path(), target);
    }
    fs::remove(fresh, error); // only if it is empty
    return allMoved;
}

}

SystemDependenciesDownloader::SystemDependenciesDownloader(WebClientHelper& client, WorkGroup& workers, std::string root)
    : PersistentDataPath(root), CacheRoot(root), FreshCacheRoot(fs::path(root) / "fresh"),
      BackupCacheRoot(fs::path(root) / "backup"), client(client), workers(workers) {}

// The query is left out, so "a.json?r=1" and "a.json?r=2" of one host share a transfer if they go
// to the same path. The same address with another path is a transfer of its own.
std::optional<std::string> SystemDependenciesDownloader::key(Text url, Text path) {
    const auto uri = Url::Parse(url);
    if (!uri) return std::nullopt;
    return uri->Origin() + uri->path + " $$$ " + path;
}

bool SystemDependenciesDownloader::IsDownloaded(Text url, Text path) const {
    // What is no URL has no key and so matches no transfer; a file that lies at the path still
    // counts.
    const std::string wanted = key(url, path).value_or("");
    std::unique_lock held(lock);
    const auto size = SizeOf(path);
    // A file that is being fetched again does not count as downloaded, even while its old copy is
    // there.
    if (!size || dependencies.contains(wanted)) return false;
    if (*size > 0) return true;
    std::error_code error;
    fs::remove(path, error); // under the lock, or it might hit a copy that has just come
    // Writing the log must not hold up the other threads.
    held.unlock();
    Logger::Error("[SystemDependenciesDownloader.IsDownloaded] zero file size! path: " + path);
    if (error) Logger::Error("[SystemDependenciesDownloader.IsDownloaded] the file was not deleted: " + error.message());
    return false;
}

int SystemDependenciesDownloader::WaitingCount() const {
    const std::lock_guard held(lock);
    int count = 0;
    // A transfer counts its first caller too: one that two others have joined adds 3, even while
    // it waits for its turn.
    for (const auto& [key, transfer] : dependencies) count += transfer.callers;
    return count;
}

Task<Result<>> SystemDependenciesDownloader::DownloadAlways(Text url, Text path, std::int64_t largest) {
    // The capture copies both strings, so the caller's own may be gone by the time a worker gets
    // to them.
    return workers.Run([=, this] { return DownloadAlwaysBlocking(url, path, largest); });
}

Task<Result<>> SystemDependenciesDownloader::DownloadIfNotCached(Text url, Text path) {
    return workers.Run([=, this] { return AsResult(Download(url, path, When::IfMissing, largestFile)); });
}

Task<Result<>> SystemDependenciesDownloader::DownloadAndCache(Text url, Text path, std::int64_t largest) {
    return workers.Run([=, this] { return DownloadAndCacheBlocking(url, path, largest); });
}

Result<> SystemDependenciesDownloader::DownloadAlwaysBlocking(Text url, Text path, std::int64_t largest) {
    return AsResult(Download(url, path, When::Always, largest));
}

Result<> SystemDependenciesDownloader::DownloadAndCacheBlocking(Text url, Text path, std::int64_t largest) {
    const DownloadError error = Download(url, path, When::IfMissing, largest);
    // Failures that come while the client is stopping are not reported, nor do they mark the app
    // offline in Download.
    if (error && !client.IsStopping()) client.RaiseDownloadingFailed(url, FailureReport(url, *error));
    return AsResult(error);
}

DownloadError SystemDependenciesDownloader::Download(Text url, Text path, When when, std::int64_t largest) {
    // This has to come before the look at the disk, or a file might be moved to its place just
    // after it was found missing.
    WaitForPromotion();
    if (when == When::IfMissing && (IsDownloaded(url, path) || TakeFromPackage(url, path))) return std::nullopt;
    const auto wanted = key(url, path);
    // A bad address is the caller's mistake and says nothing of the network, so it returns before
    // the event and the change to offline.
    if (!wanted) return Exception("InvalidUrl", Url::Parse(url).Why());

    const DownloadError error = ShareTransfer(*wanted, url, path, when, largest);
    if (!error || client.IsStopping()) return error;
    // Callers that joined a transfer come through here as well, so a failure is raised once for
    // each of them and not once for each transfer.
    OnDownloadFailed.Raise(url);
    // The pointer is read once, so the one that was tested is the one that is used.
    if (ConnectionStatusManager* manager = connection)
        manager->ForceSetStatus(GameConnectionStatus::Offline, "SystemDependenciesDownloaderFailed. url=" + url);
    return error;
}

bool SystemDependenciesDownloader::TakeFromPackage(Text url, Text path) const {
    const auto place = ProtocolUrlResolver::UrlToPath(url);
    if (!place || path != fs::path(CacheRoot) / *place) return false; // a refresh wants what is newer
    const auto packaged = PackagedContent::CopyOf(url);
    // If the copy fails, the answer is false and Download goes on to the network.
    return packaged && SystemUtils::CopyFile(*packaged, path);
}

// The first to ask does the transfer; the others wait for its outcome.
DownloadError SystemDependenciesDownloader::ShareTransfer(Text key, Text url, Text path, When when, std::int64_t largest) {
    std::unique_lock held(lock);
    if (dependencies.contains(key)) {
        ++dependencies[key].callers;
        // This copy of the future stays valid when the entry is erased. The lock must be released
        // before the wait, because the thread that does the transfer needs it to finish.
        const auto underWay = dependencies[key].outcome;
        held.unlock();
        return underWay.get();
    }
    // A missing file has no size, and an empty optional is not greater than 0, so the transfer
    // goes ahead.
    if (when == When::IfMissing && SizeOf(path) > 0) return std::nullopt; // a transfer has ended since the caller looked
    std::promise<DownloadError> outcome;
    // The entry is made before the wait for a free place, so that callers who come in the meantime
    // join it instead of queueing for a second transfer.
    dependencies[key].outcome = outcome.get_future();
    transferEnded.wait(held, [this] { return runningTransfers < mostTransfersAtOnce; });
    ++runningTransfers;
    held.unlock();

    DownloadError error;
    // An exception that got out here would leave the entry and the count behind: later callers for
    // this key would join a dead transfer, and one of the places would be lost.
    try {
        error = client.DownloadFile(url, path, inactivityTimeout, largest);
    } catch (...) {
        error = Exception::From(std::current_exception());
    }
    // The count, the entry and the outcome change under one hold of the lock, so another caller
    // finds either the transfer or its result on the disk. One place has become free, so waking
    // one waiter is enough.
    held.lock();
    --runningTransfers;
    transferEnded.notify_one();
    dependencies.erase(key);
    outcome.set_value(error);
    return error;
}

Task<Result<PathsByUrl>> SystemDependenciesDownloader::DownloadAllDependencies(std::vector<std::string> urls) {
    PathsByUrl paths;
    // All addresses are checked before the first download begins, so a bad one fails the set with
    // nothing fetched.
    for (const std::string& url : urls) {
        const auto path = ProtocolUrlResolver::UrlToPath(url);
        if (!path) return Ready<Result<PathsByUrl>>(Failure{"'" + url + "' is no URL"});
        paths[url] = fs::path(CacheRoot) / *path;
    }
    struct Set {
        std::vector<std::pair<std::string, std::string>> files;
        std::atomic<std::size_t> next = 0;
    };
    // The workers share the list and the position in it, and they go on after this function has
    // returned.
    const auto set = std::make_shared<Set>();
    for (const std::string& url : urls) set->files.emplace_back(url, paths[url]);
    const auto takeTurns = [this, set] {
        Result<> first;
        // The atomic step hands each index to one worker. A failure does not end the turns; only
        // the end of the list or a stopping client does.
        for (std::size_t index; (index = set->next++) < set->files.size() && !client.IsStopping();) {
            const Result<> outcome = DownloadAndCacheBlocking(set->files[index].first, set->files[index].second);
            if (first) first = outcome;
        }
        return first;
    };
    std::vector<Task<Result<>>> downloads;
    // Twenty files get six workers that take turns, two files get two, and an empty list gets
    // none.
    while (downloads.size() < std::min<std::size_t>(urls.size(), mostTransfersOfASet))
        downloads.push_back(workers.Run(takeTurns));
    return AfterAll(std::move(downloads), std::move(paths));
}

Task<bool> SystemDependenciesDownloader::ClearFreshCache() {
    // An earlier promotion must end first, so that two do not move the same files.
    WaitForPromotion();
    return promotion.Run([this] {
        const bool allMoved = Promote(FreshCacheRoot, CacheRoot);
        // The sweep through the folders runs on the ordinary workers, so those who wait for the
        // promotion do not wait for it too.
        workers.Start(
            [folders = std::vector<fs::path>{CacheRoot, CacheFolder(), PrivateFolder()}] { RemoveAbandonedFiles(folders); });
        return allMoved;
    });
}

void SystemDependenciesDownloader::WaitForPromotion() const {
    promotion.Wait();
}

}
