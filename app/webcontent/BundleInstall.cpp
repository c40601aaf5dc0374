// The half of BundleUpgrade that installs.
#include "app/content/ContentStore.h"
#include "app/content/UrlProtocols.h"
#include "app/content/ZipHelper.h"
#include "app/webcontent/BundleUpgrade.h"
#include "app/webcontent/FetchFilesData.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;
namespace fs = std::filesystem;

namespace app {

namespace {

// Stops at the first name that is refused or can't be copied and leaves the folder half filled.
// That does no harm, because MoveNextIn deletes it when it gets the failure.
Result<> ReplaceFiles(const BundleFolders& folders, const FileList& files) {
    for (const auto& [name, file] : files) {
        const Result<fs::path> target = FileInBundle(folders.next, name);
        if (!target) return Failure{target.Why()};
        // Copied, so that the staged set is still whole if the app is killed now.
        if (!SystemUtils::CopyFile(folders.staged / name, *target)) return Failure{"can't put '" + name + "' in"};
    }
    return {};
}

// The next folder starts as a linked twin of the installed one, so files that did not change cost
// no copying. Then the obsolete files go, and the fetched ones are put in from the staged set.
Result<> AssembleNext(const BundleFolders& folders, const FetchFilesData& changes) {
    // What an attempt that was cut short left here would otherwise mix with the new files.
    SystemUtils::TryDeleteDirectory(folders.next);
    Result<> outcome = LinkFiles(folders.installed, folders.next);
    for (const std::string& name : changes.ToDeleteFiles)
        if (const Result<fs::path> obsolete = FileInBundle(folders.next, name)) SystemUtils::TryDeleteFile(*obsolete);
    // The manifest is added by hand, since FetchFilesData leaves it out of its lists. It goes
    // last, and its descriptor can stay empty because ReplaceFiles reads only the name. After a
    // failure the remaining lists are skipped.
    for (const FileList& files : {changes.ToReplaceFiles, changes.NewFiles, FileList{{ManifestFileName, {}}}})
        if (outcome) outcome = ReplaceFiles(folders, files);
    return outcome;
}

// Pairs of a file name in the bundle and the address it comes from. A manifest that can't be
// loaded, or one without dependencies, gives an empty list, so callers need no case of their own
// for it.
std::vector<std::pair<std::string, std::string>> DependenciesOf(const fs::path& bundle) {
    const auto manifest = ContentUpdater::TryLoadManifestFromCache(bundle / ManifestFileName);
    return manifest.value_or(ZipDataManifest()).Dependencies.value_or(Dependencies()).Cache;
}

}

// The last step of both ways to install. It takes the outcome of the assembly, so a failure there
// and a failed move end alike: the next folder is deleted, the reason is logged and handed back.
Result<> BundleUpgrade::MoveNextIn(Result<> assembled) const {
    if (assembled && SystemUtils::TryRenameDirectory(folders.next, folders.installed)) return {};
    SystemUtils::TryDeleteDirectory(folders.next);
    const Failure failure{assembled ? "the new folder could not be moved in" : assembled.Why()};
    DebugTarv::LogErrorFormat(DebugTag::Critical, "[WebComponentContentManager] can't install {0}: {1}", info.Name, failure.why);
    return failure;
}

Task<bool> BundleUpgrade::TryUnzip() {
    std::error_code missing;
    // Asking for the size is also the test for existence. Without an archive the error code is
    // set, and the method returns before any update is reported as started.
    const WebComponentUpdateAnalytic::Load load{UpgradeMode::Archive, "exist archive", 1,
                                                fs::file_size(folders.archive, missing)};
    if (missing) co_return false;
    analytic.StartUpdating(load);
    // The job gets its own copy of the paths, so it does not reach into this object from the
    // worker.
    const Result<> moved = MoveNextIn(co_await tools.workers.Run([folders = folders] {
        SystemUtils::TryDeleteDirectory(folders.next);
        return ZipHelper::UnzipUpdateArchive(folders.archive, folders.next);
    }));
    // Also after a failure: a broken archive that stayed would be found and tried again.
    SystemUtils::TryDeleteFile(folders.archive);
    if (moved) analytic.FinishUpdating(load);
    co_return bool(moved);
}

// ApplyStagedFiles has several exits, so the cleaning up is done here, once for all of them.
// Deleting the parent takes the staged set with it, which the new folder no longer needs because
// its files were copied.
Task<bool> BundleUpgrade::FileByFileUpgrade() {
    const bool applied = co_await ApplyStagedFiles();
    SystemUtils::TryDeleteDirectory(folders.staged.parent_path());
    co_return applied;
}

// The files are checked again: they may have lain there since an earlier run.
Task<bool> BundleUpgrade::ApplyStagedFiles() {
    const auto latest = ContentUpdater::TryLoadManifestFromCache(folders.staged / ManifestFileName);
    // Without both manifests there is no difference to apply. It is worked out afresh from the
    // staged manifest, so nothing about it has to be remembered between runs.
    if (!installed || !latest) co_return false;
    const FetchFilesData changes(*installed, *latest);
    // Both lists must pass before anything is assembled. The first one that fails ends the attempt
    // with the installed folder untouched.
    for (const auto& [kind, files] : {std::pair{"new", changes.NewFiles}, std::pair{"to replace", changes.ToReplaceFiles}}) {
        const Result<> checked =
            co_await tools.workers.Run([files, staged = folders.staged] { return CheckFiles(staged, files); });
        if (checked) continue;
        DebugTarv::LogWarning(DebugTag::Client, "[WebComponentContentManager.CheckFiles] " + checked.Why());
        analytic.ErrorDoUpgrade(Format("{0} files not pass the check", kind), Format("check {0} files", kind));
        co_return false;
    }
    const WebComponentUpdateAnalytic::Load load{UpgradeMode::FileByFile, "exist correct files", changes.DownloadingFilesCount(),
                                                changes.RequiredDiskSpaceBytes};
    analytic.StartUpdating(load);
    const Result<> moved =
        MoveNextIn(co_await tools.workers.Run([changes, folders = folders] { return AssembleNext(folders, changes); }));
    if (moved) analytic.FinishUpdating(load);
    else analytic.ErrorDoUpgrade("error replacing to replace files", "replace to replace files");
    co_return bool(moved);
}

// A name that FileInBundle refuses does not count as lacking, while a file whose existence can't
// be determined does.
bool BundleUpgrade::LacksDependencies() const {
    return std::ranges::any_of(DependenciesOf(folders.installed), [&](const auto& dependency) {
        const Result<fs::path> target = FileInBundle(folders.installed, dependency.first);
        std::error_code ignored;
        return target && !fs::exists(*target, ignored);
    });
}

// Works in three passes: resolve every entry, download them all, then place them. One bad name or
// address therefore ends it before anything is downloaded.
Task<bool> BundleUpgrade::RunDependencyRezolve() {
    const auto fail = [](const std::string& why) {
        DebugTarv::LogError(DebugTag::Critical, "[WebComponentContentManager.RunDependencyRezolve] " + why);
        return false;
    };
    std::vector<fs::path> targets;
    std::vector<std::string> urls;
    for (const auto& [name, address] : DependenciesOf(folders.installed)) {
        const Result<fs::path> target = FileInBundle(folders.installed, name);
        const Result<std::string> url = UrlProtocols::ResolveUrl(address);
        if (!target || !url) co_return fail(target.Why() + url.Why());
        if (!IsTrustworthy(address)) co_return fail("a dependency must come over https: " + *url);
        targets.push_back(*target);
        urls.push_back(*url);
    }
    if (urls.empty()) co_return true;
    const auto cached = co_await tools.content.downloader.DownloadAllDependencies(urls);
    if (!cached) co_return fail(cached.Why());
    // Both vectors were filled in step, so one index fits both. A file that can't be placed makes
    // the result false, but the others are still tried.
    bool all = true;
    for (std::size_t index = 0; index < urls.size(); ++index)
        if (!co_await SystemUtils::CopyFileAsync(cached->at(urls[index]), targets[index]))
            all = fail("can't place " + urls[index]);
    co_return all;
}

}
