#include "app/content/ClientConfigUtil.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"

using namespace engine;
using namespace common;

namespace app {

Task<std::optional<std::string>> ClientConfigUtil::ReadCached(const std::string& url, const std::string& path) {
    return workers.Run([=, this]() -> std::optional<std::string> {
        if (!requests.IsHaveInCache(url, path)) return std::nullopt;
        DebugTarv::Log(DebugTag::Client,
                       "[ClientConfigUtil.LoadDataOnlineFromUrl] Will be used local data. url: " + url + "; path: " + path);
        return SystemUtils::TryReadFileText(SystemUtils::GetPathInCache(path, downloader.CacheRoot));
    });
}

std::string ClientConfigUtil::PackagedFile(const std::string& path) {
    return std::filesystem::path(ApplicationUtils::StreamingAssetsPath()) / path;
}

void ClientConfigUtil::LogMissing(const std::string& path) {
    DebugTarv::LogError(DebugTag::Critical, "Data to path " + path + " from streamingAssets is null");
}

}
