#include "app/records/AssetInfo.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"

using namespace common;
namespace fs = std::filesystem;

namespace app {

AssetInfo::AssetInfo(std::string folderName, std::string rootDirectoryName, bool isZip)
    : IsZip(isZip), AssetFolderName(std::move(folderName)), RootDirectoryName(std::move(rootDirectoryName)) {
    if (!engine::IsBlank(AssetFolderName)) return;
    DebugTarv::LogErrorFormat(DebugTag::Critical,
                              "[AssetInfo.ctor] folderName is null or empty string. rootDirectoryName: {0}. isZip: {1}",
                              RootDirectoryName, IsZip);
}

fs::path AssetInfo::PartInStreamingAssets() const {
    const fs::path packaged = ApplicationUtils::StreamingAssetsPath();
    return RootDirectoryName.empty() ? packaged : packaged / RootDirectoryName;
}

fs::path AssetInfo::LocalArchivePath() const {
    return PartInStreamingAssets() / (AssetFolderName + ".zip");
}

fs::path AssetInfo::LocalManifestPath() const {
    return PartInStreamingAssets() / AssetFolderName / "manifest.json";
}

fs::path AssetInfo::DownloadedFolderPath() const {
    return fs::path(ApplicationUtils::PersistentDataPath()) / AssetFolderName;
}

}
