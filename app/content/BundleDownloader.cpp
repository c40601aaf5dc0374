/*
 * Gets a bundle's archive into the cache folder and returns its path. The downloader decides
 * whether a download is needed; the file name comes from address and hash together, so a changed
 * hash leads to a new file and the old one stays until ClearCache.
 */
#include "app/content/BundleDownloader.h"
#include "app/content/HashHelper.h"
#include "app/content/SystemDependenciesDownloader.h"
#include "common/log/DebugTarv.h"
#include "engine/storage/Folders.h"

using namespace engine;
using namespace common;
namespace fs = std::filesystem;

namespace app::BundleDownloader {

static fs::path Folder() {
    return CacheFolder() / "bundles";
}

Task<Result<fs::path>> Download(Owner&, SystemDependenciesDownloader& downloader, std::string url, std::string hash) {
    DebugTarv::Log(DebugTag::Bundle, "DownloadTaskBase start: " + url + "; " + hash);
    // The line break keeps the parts distinct: "ab" with "c" and "a" with "bc" would otherwise
    // share a file.
    const fs::path archive = Folder() / (HashHelper::GetHashSha256(url + "\n" + hash) + ".zip");
    const Result<> downloaded = co_await downloader.DownloadIfNotCached(url, archive);
    if (downloaded) co_return archive;
    DebugTarv::LogErrorFormat(DebugTag::Critical, "Can't download bundle from {0} with hash {1}. Error: {2}", url, hash,
                              downloaded.Why());
    co_return Failure{downloaded.Why()};
}

void ClearCache() {
    std::error_code ignored;
    // With an error code the call does not throw when the folder cannot be deleted.
    fs::remove_all(Folder(), ignored);
}

}
