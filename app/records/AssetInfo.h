// Content that ships with the app, as an archive or a folder: where it lies, and where its unpacked copy goes.
#pragma once
#include <filesystem>
#include <string>

namespace app {

struct AssetInfo {
    // A blank folder name is logged.
    AssetInfo(std::string folderName, std::string rootDirectoryName, bool isZip, std::string packagedName = "");

    std::filesystem::path PartInStreamingAssets() const;
    std::filesystem::path LocalArchivePath() const;
    std::filesystem::path TempArchivePath() const { return LocalArchivePath(); }
    std::filesystem::path LocalManifestPath() const;
    std::filesystem::path DownloadedFolderPath() const;

    bool IsZip;
    std::string AssetFolderName;
    std::string RootDirectoryName; // empty for the top of the packaged files
    std::string PackagedName;      // the folder's own, unless it takes another from its host
};

}
