/*
 * Turns a game's address into a remote one, derives a cache path from it, and answers with the
 * bytes. A copy that ships with the app is used if the cache has none; otherwise the downloader
 * fills the cache and the file is read from there. Forget takes the same two steps to the path, so
 * it deletes the very file that a download would read.
 */
#include "app/statics/CachedWebDownloadClient.h"
#include "app/content/PackagedContent.h"
#include "app/content/SystemDependenciesDownloader.h"
#include "app/content/UrlProtocols.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// Its result converts to an empty answer, so a caller can log and give up in one statement.
std::nullopt_t Failed(const std::string& why) {
    DebugTarv::Log(DebugTag::Client, "Download error: " + why);
    return std::nullopt;
}

}

kit::BytesTask CachedWebDownloadClient::DownloadAsync(std::string baseUrl) {
    const Result<std::string> url = Resolve(baseUrl);
    if (!url) co_return Failed(url.Why());
    const Result<std::string> path = CachedFile(*url);
    if (!path) co_return Failed(path.Why());
    // From where it ships, which needs no room on the disk.
    if (const auto packaged = downloader.IsDownloaded(*url, *path) ? std::nullopt : PackagedContent::CopyOf(*url))
        co_return co_await SystemUtils::TryReadFileBytesAsync(*packaged);
    const Result<> downloaded = co_await downloader.DownloadAndCache(*url, *path);
    if (!downloaded) co_return Failed(downloaded.Why());
    co_return co_await SystemUtils::TryReadFileBytesAsync(*path);
}

bool CachedWebDownloadClient::Forget(const std::string& baseUrl) {
    const Result<std::string> url = Resolve(baseUrl);
    // An address that does not resolve carries its failure into the path, and the answer is then
    // false.
    const Result<std::string> path = url ? CachedFile(*url) : url;
    return path && SystemUtils::TryDeleteFile(*path);
}

Result<std::string> CachedWebDownloadClient::CachedFile(const std::string& url) const {
    // The path comes from the resolved address, so different spellings of one address share a
    // file.
    const auto path = ProtocolUrlResolver::UrlToPath(url);
    if (!path) return Failure{url + " is no address"};
    return SystemUtils::GetPathInCache(*path, downloader.CacheRoot);
}

Result<std::string> CachedWebDownloadClient::Resolve(const std::string& baseUrl) const {
    // Configured protocols replace those in force entirely; the two are not merged. The choice is
    // made anew on each call.
    const ProtocolMap known = protocols.empty() ? UrlProtocols::Protocols() : protocols;
    const Result<std::string> remote = ProtocolUrlResolver::ToHttps(baseUrl, known);
    if (!remote) return remote;
    const auto config = UrlProtocols::OriginalCfg();
    // Without a configuration an empty document stands in, so plain addresses can still be
    // resolved.
    return ProtocolUrlResolver::ResolveUrl(*remote, known, config ? *config : Json());
}

}
