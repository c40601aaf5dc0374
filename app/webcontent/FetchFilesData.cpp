/*
 * Compares two manifests by file name, hash and size to find what must be fetched and what must
 * go, and judges from the bytes to fetch whether the whole archive is the better download.
 */
#include "app/webcontent/FetchFilesData.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app {

namespace {

// An entry without hash or size never replaces a file.
bool NeedUpgradeFile(const FileDescriptor& old, const FileDescriptor& latest) {
    if (latest.Hash.empty() || latest.Size < 1) return false;
    return Trim(old.Hash) != Trim(latest.Hash) || old.Size != latest.Size;
}

}

FetchFilesData::FetchFilesData(const ZipDataManifest& installed, const ZipDataManifest& latest)
    : commonFilesSize(latest.TotalSize()) {
    std::map<std::string, FileDescriptor> left(installed.Files.begin(), installed.Files.end());
    left.erase(ManifestFileName);
    for (const auto& [name, file] : latest.Files) {
        if (name == ManifestFileName) continue; // it cannot know its own hash
        // Taking the entry out means that whatever is left after the loop is absent from the
        // latest manifest, and so is to be deleted.
        const auto old = left.extract(name);
        if (old && !NeedUpgradeFile(old.mapped(), file)) continue;
        (old ? ToReplaceFiles : NewFiles).emplace_back(name, file);
        if (__builtin_add_overflow(RequiredDiskSpaceBytes, std::uint64_t(file.Size), &RequiredDiskSpaceBytes))
            RequiredDiskSpaceBytes = UINT64_MAX;
    }
    for (const auto& [name, file] : left) ToDeleteFiles.push_back(name);
}

bool FetchFilesData::BetterUpdateWithArchive() const {
    // Of 1000 bytes, 950 to fetch leave 50, which is below 100, so the archive wins. With 900 to
    // fetch exactly 100 are left, and it stays file by file.
    return commonFilesSize - double(RequiredDiskSpaceBytes) < commonFilesSize / 100 * 10;
}

}
