#include "app/statics/CachedWebDownloadClient.h"
#include "app/content/SystemDependenciesDownloader.h"
#include "app/content/UrlProtocols.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

std::nullopt_t Failed(const std::string& why) {
    DebugTarv::Log(DebugTag::Client, "Download error: " + why);
    return std::nullopt;
}

}

kit::BytesTask CachedWebDownloadClient::DownloadAsync(std::string baseUrl) {
    const Result<std::string> url = Resolve(baseUrl);
    if (!url) co_return Failed(url.Why());
    const auto cachePath = ProtocolUrlResolver::UrlToPath(*url);
    if (!cachePath) co_return Failed(*url + " is no address");
    const std::string path = SystemUtils::GetPathInCache(*cachePath, downloader.CacheRoot);
    const Result<> downloaded = co_await downloader.DownloadAndCache(*url, path);
    if (!downloaded) co_return Failed(downloaded.Why());
    co_return co_await SystemUtils::TryReadFileBytesAsync(path);
}

Result<std::string> CachedWebDownloadClient::Resolve(const std::string& baseUrl) const {
    const ProtocolMap known = protocols.empty() ? UrlProtocols::Protocols() : protocols;
    const Result<std::string> remote = ProtocolUrlResolver::ToHttps(baseUrl, known);
    if (!remote) return remote;
    const auto config = UrlProtocols::OriginalCfg();
    return ProtocolUrlResolver::ResolveUrl(*remote, known, config ? *config : Json());
}

}
