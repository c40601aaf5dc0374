/*
 * Replaces folders in the persistent data with bundles from the app's package. Update first
 * handles the packaged content assets, once for each app version, then the module if there is one.
 * For both, TakeOver has a worker unpack into a work folder, merges the downloaded files into it
 * if wanted, and then renames it over the installed folder. Until that rename the installed folder
 * is only read, so a failure before it costs just the work folder.
 */
#include "app/webcontent/UpdateFromStreamingAssetsStrategy.h"
#include "app/content/ZipHelper.h"
#include "app/data/RealmDatabase.h"
#include "app/webcontent/BundleFolders.h"
#include "app/webcontent/LocalAssetsHandler.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"
#include "engine/storage/Files.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;
using namespace common;
namespace fs = std::filesystem;

namespace app::UpdateFromStreamingAssetsStrategy {

namespace {

Result<> UnpackModule(const fs::path& archive, const fs::path& target) {
    const Result<ZipDataManifest> manifest = ZipDataManifest::OfArchive(archive);
    if (!manifest) return Failure{Format("can't read the manifest of {0}: {1}", archive.string(), manifest.Why())};
    // Checked before anything is deleted or written. The bundle must be smaller than the free
    // space: 1000 bytes do not go into exactly 1000.
    if (manifest->TotalSize() >= double(Memory::AvailableSpaceInBytes()))
        return Failure{Format("not enough disk space to unpack {0}. Size={1}", archive.string(), manifest->TotalSize())};
    SystemUtils::TryDeleteDirectory(target);
    return ZipHelper::UnzipUpdateArchive(archive, target);
}

// What has been downloaded wins over what is packaged.
Result<> Merge(const fs::path& mergeWith, const fs::path& target) {
    // Both manifests are needed: one tells which files to bring over, the other is extended to
    // cover them.
    const auto had = ContentUpdater::TryLoadManifestFromCache(mergeWith / ManifestFileName);
    auto merged = ContentUpdater::TryLoadManifestFromCache(target / ManifestFileName);
    if (!had || !merged) return Failure{"mergeWithManifest or targetManifest is null!"};
    int added = 0, replaced = 0;
    for (const auto& [name, file] : had->Files) {
        const auto packaged = std::ranges::find(merged->Files, name, &FileList::value_type::first);
        const bool listed = packaged != merged->Files.end();
        // The unpacked file is already the same, so it needs no copy.
        if (listed && FileDescriptor::IsSame(packaged->second, file)) continue;
        const Result<fs::path> from = FileInBundle(mergeWith, name);
        // One listed file that is missing from the downloaded folder fails the whole merge, and
        // the work folder is dropped.
        if (!from || !SystemUtils::CopyFile(*from, target / name)) return Failure{"can't copy '" + name + "'"};
        // The manifest entry has to follow the file, or the merged folder would not match its own
        // manifest. With a and b downloaded and an older a and c packaged, a is replaced, b is
        // added, and three entries result.
        if (listed) packaged->second = file;
        else merged->Files.emplace_back(name, file);
        ++(listed ? replaced : added);
    }
    DebugTarv::Log(DebugTag::Client,
                   Format("UpdateFromStreamingAssetsStrategy.UnpackAndMerge] complete. added: {0}, replaced: {1}, nochanges: {2}",
                          added, replaced, int(had->Files.size()) - added - replaced));
    return WriteFile(target / ManifestFileName, ToJsonText(*merged));
}

// What becomes of the files in the installed folder: they go with it, or are first copied into the
// new one.
enum class Old { IsDropped, IsMergedIn };

Task<bool> TakeOver(Owner&, WorkGroup* workers, AssetInfo asset, std::string workFolderName, Old old) {
    const fs::path work = fs::path(ApplicationUtils::PersistentDataPath()) / workFolderName;
    Result<> outcome = co_await workers->Run([=]() -> Result<> {
        // The name becomes part of paths that are deleted and renamed, so it is checked before the
        // first of them is used.
        if (!IsPlainName(asset.AssetFolderName)) return Failure{"the folder has no name"};
        const Result<> unpacked = UnpackModule(asset.LocalArchivePath(), work);
        return unpacked && old == Old::IsMergedIn ? Merge(asset.DownloadedFolderPath(), work) : unpacked;
    });
    if (outcome && !SystemUtils::TryRenameDirectory(work, asset.DownloadedFolderPath()))
        outcome = Failure{"can't rename directory " + work.string()};
    if (outcome) co_return true;
    SystemUtils::TryDeleteDirectory(work);
    DebugTarv::LogError(DebugTag::Critical, "[UpdateFromStreamingAssetsStrategy.Update] error: " + outcome.Why());
    co_return false;
}

}

Task<bool> Update(Owner& owner, WorkGroup* workers, std::optional<AssetInfo> module) {
    const std::string mergedKey = "update_from_streaming_assets_resources_merged_" + ApplicationUtils::Version();
    // A value that can't be read counts like one that is absent: the merge is done again.
    if (RealmDatabase::ReadBool(mergedKey).Or(std::nullopt) != true) {
        const AssetInfo assets = LocalAssetsHandler::CLOUD_SQUIDEX_ROOT_DIRECTORY();
        if (!co_await TakeOver(owner, workers, assets, "temp_resources", Old::IsMergedIn)) co_return false;
        // Saved only after success, so a failed merge is tried again by the next update. Until it
        // succeeds, the module is not touched either.
        RealmDatabase::SaveBool(mergedKey, true);
    }
    // Without a module there is nothing more to do, which is a success.
    co_return !module || co_await TakeOver(owner, workers, *module, "temp_" + module->AssetFolderName + "_sa", Old::IsDropped);
}

}
