// Where bundles lie in the persistent data, and the only ways in which names from a server become paths. For any thread.
#pragma once
#include "app/webcontent/ZipDataManifest.h"

namespace app {

struct WebBundleInfo;

// One step of a path: not empty, not "." or "..", without a slash.
bool IsPlainName(std::string_view name);
// The file of that name in the folder. Fails for an absolute or empty name, for "..", and for a link that leads out.
engine::Result<std::filesystem::path> FileInBundle(const std::filesystem::path& folder, std::string_view name);
// Whether the folder holds this file as it is described.
engine::Result<> CheckFile(const std::filesystem::path& folder, const std::string& name, const FileDescriptor& expected);
engine::Result<> CheckFiles(const std::filesystem::path& folder, const FileList& files);
// Makes a folder's files at a new place too, without copying their bytes. Neither may be written in place afterwards.
engine::Result<> LinkFiles(const std::filesystem::path& from, const std::filesystem::path& to);

// A folder is replaced by moving the old one aside and the new one in. This finishes or undoes what a kill has cut short.
void RepairReplacedFolders();

// The places of one version of one bundle.
struct BundleFolders {
    // Fails unless the folder's name, the bundle's name and its version are plain names.
    static engine::Result<BundleFolders> Of(const std::string& directoryName, const WebBundleInfo& info);
    // "game-wrapper1_4_2.zip"
    static std::string ArchiveName(const WebBundleInfo& info);

    // Archives of this bundle in versions that the configuration has left would otherwise stay for ever.
    void RemoveOtherArchives(const WebBundleInfo& info) const;

    std::filesystem::path installed;
    std::filesystem::path next;               // where the folder that will replace it is put together
    std::filesystem::path downloadingArchive; // not yet checked
    std::filesystem::path archive;            // checked, and ready to unpack
    std::filesystem::path downloading;        // the latest manifest and the changed files, as they arrive
    std::filesystem::path staged;             // the same, once all have
};

}
