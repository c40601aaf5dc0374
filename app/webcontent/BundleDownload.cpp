// The half of BundleUpgrade that downloads.
#include "app/content/ContentStore.h"
#include "app/content/RetryableTask.h"
#include "app/content/UrlProtocols.h"
#include "app/content/ZipHelper.h"
#include "app/webcontent/BundleUpgrade.h"
#include "app/webcontent/FetchFilesData.h"
#include "app/webcontent/VersionNumber.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"
#include "engine/network/Url.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;
using namespace common;
namespace fs = std::filesystem;

namespace app {

namespace {

constexpr int reloadingFileCount = 3;
constexpr float halfProgress = 0.4f; // for the new files, and as much for the replaced ones

void Complain(const std::string& text) {
    DebugTarv::LogError(DebugTag::Critical, text);
}

// Compares both ways: the loop refuses a file that the manifest doesn't list, and CheckFiles then
// refuses a listed one that is absent or differs.
Result<> CheckUnpacked(const fs::path& folder, const ZipDataManifest& published) {
    const auto own = ContentUpdater::TryLoadManifestFromCache(folder / ManifestFileName);
    if (!own || ToJson(*own) != ToJson(published)) return Failure{"the archive's manifest is not the published one"};
    std::map<std::string, FileDescriptor> listed(published.Files.begin(), published.Files.end());
    // The manifest was compared as a whole above, so it needs no check by hash, and the loop
    // passes over it too.
    listed.erase(ManifestFileName);
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        const std::string name = entry.path().lexically_relative(folder);
        if (!entry.is_directory() && name != ManifestFileName && !listed.contains(name))
            return Failure{"the manifest does not list '" + name + "'"};
    }
    return CheckFiles(folder, {listed.begin(), listed.end()});
}

// Unpacks only to look inside. What gets installed later is the archive itself, so the scratch
// folder may be thrown away afterwards.
Result<> CheckArchive(const fs::path& archive, const ZipDataManifest& published, const fs::path& scratch) {
    const Result<> unpacked = ZipHelper::UnzipUpdateArchive(archive, scratch);
    return unpacked ? CheckUnpacked(scratch, published) : unpacked;
}

}

BundleUpgrade::BundleUpgrade(Tools tools, const IWebComponentContext& context, BundleFolders folders, UpgradeStrategy strategy)
    : tools(tools), info(context.GetBundleInfo()), installed(context.LocalManifest), folders(std::move(folders)),
      analytic(context, strategy) {}

// Judges the resolved address, since the raw one may use a scheme of the app's own. Plain http
// passes only for this device itself.
bool BundleUpgrade::IsTrustworthy(const std::string& rawUrl) {
    const Result<Url> url = Url::Parse(UrlProtocols::ResolveUrl(rawUrl).Or(""));
    return url && (url->scheme == "https" || url->IsLoopback());
}

// Picks the cheapest way to the published version: nothing, single files, or the whole archive
// when there is no usable local version or the files fail. NoWay means that this attempt leaves
// the installed version in place.
Task<UpgradeMode> BundleUpgrade::TryDoUpgrade() {
    if (!installed) co_return co_await DownloadArchive("localManifest is null");

    const std::optional<ZipDataManifest> latest = co_await TryLoadLatestManifestAsync();
    if (!latest) {
        const std::string trouble = "remoteManifest is null from rewUrl: " + info.Manifest();
        Complain(trouble);
        analytic.ErrorDoUpgrade(trouble, "loading latest manifest");
        co_return UpgradeMode::NoWay;
    }
    // The offered version is judged first. If it can't be read, nothing is downloaded, whereas an
    // unreadable local one is replaced by the archive.
    const auto had = VersionNumber::Parse(installed->Version), offered = VersionNumber::Parse(latest->Version);
    if (!offered) {
        DebugTarv::LogWarning(DebugTag::Client, "[WebComponentContentManager.TryDoUpgrade] local & remote manifests versions "
                                                "comparison error " +
                                                    latest->Version);
        co_return UpgradeMode::NoWay;
    }
    // Otherwise such a copy would stand in the way of every update.
    if (!had) co_return co_await DownloadArchive("localManifest is null");
    // Only equality ends the upgrade. A published version that is older, say 1.2 after 1.3, is
    // fetched as well, so a release can be taken back.
    if (had == offered) {
        DebugTarv::Log(DebugTag::Client, "[WebComponentContentManager.TryDoUpgrade]  local manifest version == remote manifest "
                                         "version for " +
                                             *info.Name);
        co_return UpgradeMode::ContentPrepared;
    }
    try {
        // The co_await inside the try matters: returning the task itself would let its exceptions
        // pass by this handler.
        co_return co_await DownloadChanges(FetchFilesData(*installed, *latest));
    } catch (const std::exception& error) {
        Complain(Format("error while loading the latest version of the webview bundle with a name: {0}. Error: {1}", info.Name,
                        error.what()));
    }
    // Stands after the handler because C++ allows no co_await inside a catch block.
    co_return co_await DownloadArchive("caught an exception when try do update");
}

Task<std::optional<ZipDataManifest>> BundleUpgrade::TryLoadLatestManifestAsync() {
    const std::string writer = "[WebComponentContentManager.TryLoadLatestManifestAsync] ";
    const fs::path file = folders.downloading / ManifestFileName;
    // Removes the parent, so half-finished downloads of other versions go too. Whoever calls this
    // must not need anything in that folder any more.
    SystemUtils::TryDeleteDirectory(folders.downloading.parent_path());
    // Files and archives are measured by this manifest, while nothing measures the manifest
    // itself, so its address has to pass a test first.
    if (!IsTrustworthy(info.Manifest())) Complain(writer + "a manifest must come over https: " + info.Manifest());
    else if (co_await DownloadWithRetries(info.Manifest(), file, largestDocument))
        co_return co_await tools.workers.Run([file] { return ContentUpdater::TryLoadManifestFromCache(file); });
    else Complain(writer + "RetryableTaskWithResult not load manifest from url: " + info.Manifest());
    co_return std::nullopt;
}

// A version that changes no file, or only drops some, is staged like any other: its manifest is all that it needs.
Task<UpgradeMode> BundleUpgrade::DownloadChanges(FetchFilesData changes) {
    // An archive could hold no more either.
    const std::uint64_t available = std::min<std::uint64_t>(Memory::AvailableSpaceInBytes(), ZipHelper::largestContent);
    if (available < changes.RequiredDiskSpaceBytes) {
        Complain(Format("[WebComponentContentManager.TryDoUpgrade] not enough free disk space. Required: {0}; Available: {1}",
                        changes.RequiredDiskSpaceBytes, available));
        analytic.NotEnoughStorage(changes.RequiredDiskSpaceBytes, "Prepare to downloading update");
        co_return UpgradeMode::NoWay;
    }
    // From here on the archive is the way out of every failed download. It starts afresh and uses
    // none of the single files.
    if (changes.BetterUpdateWithArchive()) co_return co_await DownloadArchive("big update");

    const WebComponentUpdateAnalytic::Load load{UpgradeMode::FileByFile, "better update wth file by file",
                                                changes.DownloadingFilesCount(), changes.RequiredDiskSpaceBytes};
    analytic.StartDownloadingUpdate(load);
    tools.events.Start.Raise(installed->Name);
    if (!co_await DownloadFiles(changes.NewFiles, 0)) {
        analytic.ErrorDoUpgrade("error downloading new files", "downloading new files");
        co_return co_await DownloadArchive("error when downloading new files");
    }
    if (!co_await DownloadFiles(changes.ToReplaceFiles, halfProgress)) {
        analytic.ErrorDoUpgrade("error downloading files to replace", "downloading files to replace");
        co_return co_await DownloadArchive("error when downloading files to replace");
    }
    tools.events.Progress.Raise(installed->Name, 0.83f);
    // Renames the parents, so Download/Ygame/1.2 becomes Download/game/1.2. The staged folder thus
    // appears in one step, after the last file has been checked, and never holds half an update.
    if (!SystemUtils::TryRenameDirectory(folders.downloading.parent_path(), folders.staged.parent_path()))
        co_return UpgradeMode::NoWay;
    analytic.CompleteDownloadingUpdate(load);
    co_return UpgradeMode::FileByFile;
}

// Takes the files one after another and stops at the first failure. A file counts only when its
// name stays inside the bundle, it has arrived, and its size and hash agree with the manifest.
Task<bool> BundleUpgrade::DownloadFiles(FileList files, float progressFrom) {
    // The 1 keeps the division below valid when every file is empty.
    const double total = std::max(1.0, ZipDataManifest{.Files = files}.TotalSize());
    double downloaded = 0;
    for (const auto& [name, expected] : files) {
        const std::string url = info.Url() + "/" + PercentEncode(name, "/");
        // The names come from the manifest, so one that leads out of the folder is refused before
        // anything is requested.
        const Result<fs::path> target = FileInBundle(folders.downloading, name);
        Result<> outcome;
        if (!target) outcome = Failure{target.Why()};
        else if (!co_await DownloadWithRetries(url, *target, expected.Size))
            outcome = Failure{"RetryableTaskWithResult not load file from url: " + url};
        else
            outcome =
                co_await tools.workers.Run([name, expected, in = folders.downloading] { return CheckFile(in, name, expected); });
        if (!outcome) {
            const std::string report = "[WebComponentContentManager.DownloadFiles] " + outcome.Why();
            Complain(report);
            tools.content.client.RaiseDownloadingFailed(url, report);
            co_return false;
        }
        downloaded += double(expected.Size);
        // With half the bytes of the replaced files loaded, this reports 0.4 + 0.5 * 0.4 = 0.6.
        tools.events.Progress.Raise(installed->Name, progressFrom + float(downloaded / total) * halfProgress);
    }
    co_return true;
}

// The result names the way that was taken. It is Archive after a failure too, which shows in the
// log and not in the returned mode.
Task<UpgradeMode> BundleUpgrade::DownloadArchive(std::string reason) {
    // An update staged file by file would otherwise remain beside the archive.
    SystemUtils::TryDeleteDirectory(folders.staged.parent_path());
    const WebComponentUpdateAnalytic::Load load{UpgradeMode::Archive, reason, 1, std::uint64_t(info.ZipSizeBytes)};
    analytic.StartDownloadingUpdate(load);
    if (const Result<> arrived = co_await UpdatedByArchiveAsync(); !arrived)
        Complain(Format("[WebComponentContentManager.UpdatedByArchive] error while loading the latest version of the webview "
                        "bundle with a name: {0}. Error: {1}",
                        info.Name, arrived.Why()));
    // After a success the archive has already been moved away, and this clears up only after a
    // failure. The unpacked copy lies in the downloading folder and goes with it in either case.
    SystemUtils::TryDeleteFile(folders.downloadingArchive);
    SystemUtils::TryDeleteDirectory(folders.downloading.parent_path());
    analytic.CompleteDownloadingUpdate(load);
    co_return UpgradeMode::Archive;
}

// The order is download, manifest, check, move. The archive reaches its final place only after the
// check, so one found there by that name has passed it when it came this way.
Task<Result<>> BundleUpgrade::UpdatedByArchiveAsync() {
    if (const Result<> arrived = co_await Download(info.Zip.value_or(""), folders.downloadingArchive, ZipHelper::largestContent);
        !arrived)
        co_return arrived;
    // Loaded anew, because this way is also taken when no manifest has been fetched yet. It
    // empties the downloading folder, but the archive lies beside that folder and survives.
    const std::optional<ZipDataManifest> published = co_await TryLoadLatestManifestAsync();
    if (!published) co_return Failure{"there is no published manifest to check the archive by"};
    const Result<> checked =
        co_await tools.workers.Run([archive = folders.downloadingArchive, published, scratch = folders.downloading / "unpacked"] {
            return CheckArchive(archive, *published, scratch);
        });
    if (!checked) tools.content.client.RaiseDownloadingFailed(*info.Zip, checked.Why());
    else if (!SystemUtils::TryMoveFile(folders.downloadingArchive, folders.archive)) co_return Failure{"it could not be moved"};
    co_return checked;
}

Task<bool> BundleUpgrade::DownloadWithRetries(std::string rawUrl, fs::path target, std::int64_t largest) {
    // The attempts outlast a waiter that is ended, and may not use this object then.
    const auto alive = std::make_shared<bool>();
    const auto attempt = [this, rawUrl, target, largest, waiter = std::weak_ptr(alive)] {
        // The order counts: Ended belongs to this object, so it may be asked only while the waiter
        // still exists.
        return waiter.expired() || Ended() ? Ready(false) : DownloadOrThrow(rawUrl, target, largest);
    };
    co_return co_await RetryableTaskWithResult::Create(attempt, reloadingFileCount).Run();
}

// Turns a failure into an exception for the retrying task. False is left for an attempt whose
// waiter is gone.
Task<bool> BundleUpgrade::DownloadOrThrow(std::string rawUrl, fs::path target, std::int64_t largest) {
    const Result<> arrived = co_await Download(rawUrl, target, largest);
    if (arrived) co_return true;
    throw std::runtime_error(
        Format("[WebComponentContentManager.TryLoadFileInTempDir] error while loading the file with a rawUrl: "
               "{0}. Error: {1}",
               rawUrl, arrived.Why()));
}

Task<Result<>> BundleUpgrade::Download(std::string rawUrl, fs::path target, std::int64_t largest) {
    const Result<std::string> url = UrlProtocols::ResolveUrl(rawUrl);
    if (!url) co_return Failure{url.Why()};
    // A leftover of an earlier attempt must not pass for the new file. It is deleted only after
    // the address has been resolved, so a bad address costs nothing.
    SystemUtils::TryDeleteFile(target);
    co_return co_await tools.content.downloader.DownloadAndCache(*url, target, largest);
}

}
