/*
 * Brings packaged content into the persistent data, either file by file along a manifest or as a
 * whole archive. CopyTo first clears what an older package has left, then copies what is missing,
 * and the manifest last. UnpackTo works in a folder beside the destination and renames it at the
 * end. Failures come back as results.
 */
#include "app/webcontent/StreamingAssetsUtils.h"
#include "app/content/ZipHelper.h"
#include "app/webcontent/BundleFolders.h"
#include "common/files/SystemUtils.h"
#include "engine/flow/Threads.h"
#include "engine/storage/Files.h"

using namespace engine;
using namespace common;
namespace fs = std::filesystem;

namespace app::StreamingAssetsUtils {

namespace {

Result<> CopyFileTo(const fs::path& fromFolder, const fs::path& toFolder, const std::string& name) {
    const Result<fs::path> target = FileInBundle(toFolder, name);
    if (!target) return Failure{target.Why()};
    // Makes a repeated copy cheap, and lets one that was interrupted go on where it stopped.
    if (std::error_code ignored; fs::exists(*target, ignored)) return {};
    const Result<std::string> bytes = ReadFile(fromFolder / name);
    if (!bytes) return Failure{bytes.Why()};
    PartialFile file(*target);
    const Result<> written = file.Write(*bytes);
    return written ? file.Commit(false) : written; // a sync for each would hold the first start up
}

// The manifest beside them tells what an earlier build has put there. What has changed since came from a server, and stays.
void RemoveOutdated(const fs::path& folder, const ZipDataManifest& packaged) {
    const auto earlier = ContentUpdater::TryLoadManifestFromCache(folder / ManifestFileName);
    // Equal lists mean the same package as last time, so no file has to be read and checked.
    if (!earlier || earlier->Files == packaged.Files) return;
    const std::map<std::string, FileDescriptor> current(packaged.Files.begin(), packaged.Files.end());
    for (const auto& [name, file] : earlier->Files) {
        const auto found = current.find(name);
        // Three things must hold: the file is still packaged, its description has changed, and the
        // copy on disk still matches the old description. A name that the package has dropped is
        // not deleted.
        if (found != current.end() && found->second != file && CheckFile(folder, name, file))
            SystemUtils::TryDeleteFile(folder / name);
    }
    // CopyFileTo skips what exists, so the old manifest has to go or the new one would not be
    // written. It goes after the files: if the loop is cut short, the next run can still compare.
    SystemUtils::TryDeleteFile(folder / ManifestFileName);
}

}

Result<> CopyTo(const fs::path& manifestPath, const fs::path& destinationPath) {
    const std::optional<ZipDataManifest> manifest = ContentUpdater::TryLoadManifestFromCache(manifestPath);
    if (!manifest) return Failure{"text of manifest file is null or empty string. manifestPath = " + manifestPath.string()};
    RemoveOutdated(destinationPath, *manifest);
    for (const auto& [name, file] : manifest->Files) {
        if (WorkersShouldStop()) return Failure{"the app is ending"};
        // An empty name would stand for the folder itself.
        if (name.empty()) continue;
        if (const Result<> copied = CopyFileTo(manifestPath.parent_path(), destinationPath, name); !copied) return copied;
    }
    // Reached only when each listed file is in place, so a failed copy does not bring the new
    // manifest.
    return CopyFileTo(manifestPath.parent_path(), destinationPath, manifestPath.filename());
}

Result<> UnpackTo(const fs::path& archive, const fs::path& destinationPath) {
    const Result<std::string> bytes = ReadFile(archive);
    if (!bytes || bytes->empty()) return Failure{"data == null || data.Length == 0! path : " + archive.string()};
    // The same parent folder keeps the rename within one file system.
    const fs::path beside = destinationPath.string() + "_unpacking";
    SystemUtils::TryDeleteDirectory(beside);
    Result<> outcome = ZipHelper::StreamCopyArchiveData(*bytes, beside);
    if (outcome) {
        std::error_code error;
        fs::rename(beside, destinationPath, error);
        // A destination with files in it means that another has been quicker, which counts as
        // success. The copy made here is then thrown away below.
        if (error && error != std::errc::directory_not_empty) outcome = Failure{error.message()};
    }
    SystemUtils::TryDeleteDirectory(beside);
    return outcome;
}

}
