/*
 * Works out the paths of packaged content and of its unpacked copy by joining names; no path is
 * checked against the disk. The archive and the manifest go by the packaged name, the unpacked
 * copy by the folder name.
 */
#include "app/records/AssetInfo.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"

using namespace common;
namespace fs = std::filesystem;

namespace app {

// AssetFolderName is declared before PackagedName, so it is already set when an empty packagedName
// falls back on it. Swapping the two fields would break this.
AssetInfo::AssetInfo(std::string folderName, std::string rootDirectoryName, bool isZip, std::string packagedName)
    : IsZip(isZip), AssetFolderName(std::move(folderName)), RootDirectoryName(std::move(rootDirectoryName)),
      PackagedName(packagedName.empty() ? AssetFolderName : std::move(packagedName)) {
    // A blank name is reported but does not stop the construction.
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
    return PartInStreamingAssets() / (PackagedName + ".zip");
}

fs::path AssetInfo::LocalManifestPath() const {
    return PartInStreamingAssets() / PackagedName / "manifest.json";
}

fs::path AssetInfo::DownloadedFolderPath() const {
    return fs::path(ApplicationUtils::PersistentDataPath()) / AssetFolderName;
}

}
