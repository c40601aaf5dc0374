/*
 * Finds a usable text for an address and starts the download of a newer one. LoadText reads the
 * cache through ReadCopy, lets LastKnownGood choose, and turns to the package if that gives
 * nothing. The caller's test decides what is usable, and the download affects the present call
 * only if there is patience to wait for it.
 */
#include "app/content/ClientConfigUtil.h"
#include "app/content/PackagedContent.h"
#include "common/log/DebugTarv.h"
#include "engine/flow/Clock.h"

using namespace engine;
using namespace common;

namespace app {

// The newest that is a document. A login page or half a text must hide neither the copy before it nor the next download.
Task<std::optional<std::string>> ClientConfigUtil::ReadCopy(std::string url, Reads reads) {
    const std::string path = RequireCachePath(url);
    return workers.Run([=, this]() -> std::optional<std::string> {
        downloader.WaitForPromotion();
        // The order matters, as the first copy that passes is returned. A fresh one that fails is
        // deleted, and the older root gets its turn.
        for (const std::string& root : {downloader.FreshCacheRoot, downloader.CacheRoot}) {
            const std::string file = SystemUtils::GetPathInCache(path, root);
            const std::optional<std::string> text =
                downloader.IsDownloaded(url, file) ? SystemUtils::TryReadFileText(file) : std::nullopt;
            if (text && reads(*text)) return text;
            // Where no text could be read, nothing is known to be bad, so no file is deleted.
            if (!text) continue;
            DebugTarv::LogWarning(DebugTag::Client, "[ClientConfigUtil] this copy is no document of its kind: " + file);
            SystemUtils::TryDeleteFile(file);
        }
        return std::nullopt;
    });
}

Task<std::optional<std::string>> ClientConfigUtil::LoadText(std::string url, Reads reads, double patience) {
    std::optional<std::string> text = known.Choose(url, co_await ReadCopy(url, reads), reads);
    if (const auto packaged = text ? std::nullopt : PackagedContent::CopyOf(url))
        text = co_await SystemUtils::TryReadFileTextAsync(*packaged);
    // Requested before the early return, or a device with a good copy would not get a newer one
    // from here.
    const auto fetched = requests.RequireWebDependencyFreshCache(url, 0, false, largestDocument);
    // The packaged text is put to the test here for the first time.
    if (text && reads(*text)) co_return text;

    // Ends with the download or the time limit, whichever is first; the next line asks the task
    // which it was.
    if (patience > 0) co_await FirstOf(*this, Task<>(fetched), Seconds(patience));
    // The text comes from the cache, not from the task. If the download is not done, a packaged
    // text that failed the test is dropped, so the caller gets none.
    if (patience > 0 && fetched.Done()) text = known.Choose(url, co_await ReadCopy(url, reads), reads);
    else text.reset();
    if (!text) DebugTarv::LogError(DebugTag::Critical, "[ClientConfigUtil] there is no copy of " + url);
    co_return text;
}

}
