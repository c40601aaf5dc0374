/*
 * Decides how a bundle gets ready to be shown, and carries that out. PrepareToShow reads the
 * installed manifest, picks a strategy, waits while another upgrade of the same folder runs, and
 * hands over to ApplyStrategy. There a strategy that fails falls back to another, in most cases to
 * ForceUpdate. The context's source carries the answer to whoever waits: LetShow gives the
 * version, and PrepareToShow ends with NO_VERSION in case nobody has answered.
 */
#include "app/webcontent/WebComponentContentManager.h"
#include "app/webcontent/LocalAssetsHandler.h"
#include "app/webcontent/UpdateFromStreamingAssetsStrategy.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"
#include "engine/flow/Clock.h"

using namespace engine;
using namespace common;
namespace fs = std::filesystem;

namespace app {

namespace {

bool Exists(const fs::path& path) {
    std::error_code ignored;
    return fs::exists(path, ignored);
}

void LetShow(const IWebComponentContext& context) {
    // This is the version from the configuration, even when an older installed copy is going to be
    // shown.
    context.Source.Complete(context.GetBundleInfo().Version.value_or(NO_VERSION));
}

}

WebComponentContentManager::WebComponentContentManager(ContentStore& content) : tools{content, workers, *this} {
    // A replacement that was cut off by the end of the app is put right here, before the first
    // bundle is asked for.
    RepairReplacedFolders();
}

std::optional<ZipDataManifest> WebComponentContentManager::LoadCachedManifest(const std::string& directoryName) {
    if (!IsPlainName(directoryName)) return std::nullopt;
    return ContentUpdater::TryLoadManifestFromCache(fs::path(ApplicationUtils::PersistentDataPath()) / directoryName /
                                                    ManifestFileName);
}

bool WebComponentContentManager::VerifyContentByManifest(const std::optional<ZipDataManifest>& manifest, const fs::path& dir) {
    // A name that FileInBundle refuses turns into an empty path, which does not exist, so the
    // answer is false.
    return manifest &&
           std::ranges::all_of(manifest->Files, [&](const auto& file) { return Exists(FileInBundle(dir, file.first).Or({})); });
}

UpgradeStrategy WebComponentContentManager::PreCalculateUpgradeStrategy(IWebComponentContext& context,
                                                                        bool calculateUpdateStrategy,
                                                                        bool convertBackgroundToForce) {
    // Read even when no strategy is calculated, because ApplyStrategy later looks at it to see
    // whether an old copy can be shown.
    context.LocalManifest = LoadCachedManifest(context.DirectoryName());
    if (!calculateUpdateStrategy) return UpgradeStrategy::ForceUpdate;

    const WebBundleInfo info = context.GetBundleInfo();
    // Refused names give empty paths here, so neither an archive nor a staged folder is found.
    // PrepareToShow reports the failure.
    const BundleFolders folders = BundleFolders::Of(context.DirectoryName(), info).Or({});
    // Passed on as a function, so the packaged manifest is looked up only when the decision
    // depends on it.
    const auto packagedVersion = [&] {
        const std::optional<AssetInfo> packaged = context.GetStreamingAssetInfoToUpdateFrom();
        return packaged ? LocalAssetsHandler::GetManifestFile(*packaged) : "";
    };
    const UpgradeStrategy strategy = BundleUpdateStrategy::CalculateUpgradeStrategy(
        context.LocalManifest, info, [&](const std::string& version) { return context.IsSupportedVersion(version); },
        packagedVersion, Exists(folders.archive), Exists(folders.staged));
    return convertBackgroundToForce && strategy == UpgradeStrategy::BackgroundUpdate ? UpgradeStrategy::ForceUpdate : strategy;
}

Task<> WebComponentContentManager::PrepareToShow(WebComponentContext context, bool calculateUpdateStrategy,
                                                 bool convertBackgroundToForce) {
    const std::string name = context->DirectoryName();
    const auto decide = [&] { return PreCalculateUpgradeStrategy(*context, calculateUpdateStrategy, convertBackgroundToForce); };
    // The reference outlives the waits below, since entries of a std::map stay where they are when
    // others are added.
    TaskLock& upgrade = upgrades[name];
    UpgradeStrategy strategy = decide();
    // The upgrade that was waited for may have installed the wanted version, so the strategy is
    // decided anew after each wait. The lock is checked again too, as another waiter may have
    // taken it first.
    for (; upgrade.Locked(); strategy = decide()) {
        if (strategy == UpgradeStrategy::UseLocal || strategy == UpgradeStrategy::BackgroundUpdate) co_return LetShow(*context);
        co_await Until([&] { return !upgrade.Locked(); });
    }

    TaskLock::Token lock = upgrade.Take();
    try {
        const Result<BundleFolders> folders = BundleFolders::Of(name, context->GetBundleInfo());
        if (!folders) throw std::runtime_error(folders.Why());
        folders->RemoveOtherArchives(context->GetBundleInfo());
        co_await ApplyStrategy(strategy, context, *folders);
    } catch (const std::exception& error) {
        DebugTarv::LogErrorFormat(DebugTag::Critical, "[WebComponentContentManager.PrepareToShow] {0}: {1}", name, error.what());
    }
    // Released before the source is completed, so that whoever is woken by the answer finds the
    // folder free.
    lock.reset();
    // Has an effect only if LetShow has not answered yet, after an error or an update that brought
    // nothing to show.
    context->Source.Complete(NO_VERSION);
}

Task<> WebComponentContentManager::ApplyStrategy(UpgradeStrategy strategy, WebComponentContext context, BundleFolders folders) {
    using enum UpgradeStrategy;
    if (strategy == UpdateFromStreamingAssets &&
        !co_await UpdateFromStreamingAssetsStrategy::Update(*this, &workers, context->GetStreamingAssetInfoToUpdateFrom()))
        strategy = BackgroundUpdate;

    // Made after the fallback above, so that it gets the strategy that is really used.
    BundleUpgrade upgrade(tools, *context, folders, strategy);
    if (strategy == BackgroundUpdate) {
        LetShow(*context);
        co_await upgrade.TryDoUpgrade(); // the next preparation installs it
        co_return;
    }
    if (strategy == UnzipAndRun && !co_await upgrade.TryUnzip()) strategy = ForceUpdate;
    if (strategy == FileByFile && !co_await upgrade.FileByFileUpgrade()) strategy = ForceUpdate;

    if (strategy == ForceUpdate) {
        // A failed update still shows the old copy if there is one. Without a manifest there is
        // none, and the caller gets NO_VERSION.
        if (!co_await this->ForceUpdate(context, folders) && !context->LocalManifest) co_return;
    } else if (strategy != UseLocal || upgrade.LacksDependencies()) {
        co_await upgrade.RunDependencyRezolve(); // the page is shown also without them
    }
    LetShow(*context);
}

Task<bool> WebComponentContentManager::ForceUpdate(WebComponentContext context, BundleFolders folders) {
    BundleUpgrade upgrade(tools, *context, folders, UpgradeStrategy::ForceUpdate);
    // A failed download, install or dependency step uses up one of two attempts, and the next
    // starts again from TryDoUpgrade.
    for (int attempt = 0; attempt < 2; ++attempt) {
        const UpgradeMode mode = co_await upgrade.TryDoUpgrade();
        if (mode == UpgradeMode::ContentPrepared) co_return true;
        if (mode == UpgradeMode::NoWay) continue;
        const bool installed = co_await (mode == UpgradeMode::Archive ? upgrade.TryUnzip() : upgrade.FileByFileUpgrade());
        if (!installed || !co_await upgrade.RunDependencyRezolve()) continue;
        if (mode == UpgradeMode::FileByFile) Complete.Raise(context->LocalManifest->Name);
        co_return true;
    }
    DebugTarv::LogError(DebugTag::Critical, "Не удалось выполнить ForceUpdate 1 раза");
    co_return false;
}

}
