/*
 * Unpacks packaged archives and copies packaged folders into the persistent data, and keeps a
 * state for each folder. Lists and single games both go through Handle, which lets one task at a
 * time work on a folder and picks the way for an archive or a directory. The file work runs on the
 * workers, while states and events are set by the tasks around it. Whoever needs a folder waits by
 * looking at its state once a frame.
 */
#include "app/webcontent/LocalAssetsHandler.h"
#include "app/config/StreamingAssetsGamesLatestData.h"
#include "app/content/UrlProtocols.h"
#include "app/webcontent/BundleFolders.h"
#include "app/webcontent/StreamingAssetsUtils.h"
#include "common/files/SystemUtils.h"
#include "common/log/Checks.h"
#include "common/log/DebugTarv.h"
#include "engine/flow/Clock.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

AssetInfo Folder(std::string name) {
    return {std::move(name), "", false};
}

AssetInfo GameArchive(const std::string& gameId) {
    return {gameId, "games-storage", true};
}

// Only the folder's existence counts, not its version or content. An archive is thus never
// unpacked over a folder that is already there.
bool NeedUnzip(const AssetInfo& info) {
    return !SystemUtils::DirectoryExist(info.DownloadedFolderPath());
}

// Null if the configuration is not there or doesn't list the game. The pointer leads into that
// configuration, so don't keep it beyond a change of it.
const Build* PackagedBuild(const std::string& gameId) {
    const auto& packaged = StreamingAssetsGamesLatestData::Config;
    if (!packaged) return nullptr;
    const auto build = std::ranges::find(packaged->GamesData, gameId, &Build::GameId);
    return build == packaged->GamesData.end() ? nullptr : &*build;
}

bool LacksGamesList() {
    return CheckWarning(!StreamingAssetsGamesLatestData::Config, "StreamingAssetsGamesLatestData.Config is null");
}

// Null has several meanings here: no id, no list of games, a game that is already installed, or
// one that the package lacks.
const Build* BuildToUnzip(const std::string& gameId) {
    if (CheckWarning(gameId.empty(), "gameId is null or empty string") || LacksGamesList()) return nullptr;
    return NeedUnzip(GameArchive(gameId)) ? PackagedBuild(gameId) : nullptr;
}

}

LocalAssetsHandler::LocalAssetsHandler() {
    // This must precede any call of NeedUnzip, which would take a folder that a kill left moved
    // aside for one that was never installed.
    RepairReplacedFolders();
}

AssetInfo LocalAssetsHandler::CLOUD_SQUIDEX_ROOT_DIRECTORY() {
    const std::string key = "squidex-assets";
    return {UrlProtocols::GetRootDirectoryByProtocolKey(key), "", true, key};
}

std::vector<AssetInfo> LocalAssetsHandler::GetAssetsForHandling() const {
    // The order matters: FirstListHandled waits for whichever entry stands last.
    return {CLOUD_SQUIDEX_ROOT_DIRECTORY(), Folder("video"),
            Folder("sounds-storage-fx"),    Folder("sounds-storage-music"),
            Folder("sounds-storage-voice"), Folder("sounds-storage-ambient")};
}

Task<> LocalAssetsHandler::HandleListAssets(std::vector<AssetInfo> assetInfos, OnProgress onProgress) {
    // With an empty function in place, the steps below can report without asking whether anybody
    // listens.
    if (!onProgress) onProgress = [](Text, float) {};
    for (const AssetInfo& info : assetInfos) co_await Handle(info, onProgress);
}

Task<> LocalAssetsHandler::Handle(AssetInfo info, OnProgress onProgress) {
    const std::string folder = info.AssetFolderName;
    // The reference stays good across the waiting, since a map does not move its entries when
    // others are added.
    TaskLock& handling = locks[folder];
    while (handling.Locked()) co_await NextFrame();
    // Held until this task ends. A second request for the same archive waits, then finds the
    // folder and succeeds without unpacking again.
    const TaskLock::Token lock = handling.Take();
    try {
        // Thrown inside the try, so a bad name ends like other failures: logged, and with the
        // state Error. That state also releases those who wait in Handled.
        if (!IsPlainName(folder)) throw std::runtime_error("that is no name for a folder");
        co_await (info.IsZip ? HandleZipAsset(info, onProgress) : HandleDirectoryAssets(info, onProgress));
    } catch (const std::exception& error) {
        DebugTarv::LogErrorFormat(DebugTag::Critical, "[LocalAssetsHandler.HandleListAssets] '{0}': {1}", folder, error.what());
        handledAssets[folder] = AssetsHandleState::Error;
    }
}

Task<> LocalAssetsHandler::HandleZipAsset(AssetInfo info, OnProgress onProgress) {
    const std::string folder = info.AssetFolderName;
    // A folder that is already there counts as success, with neither progress nor OnUnzipComplete.
    if (!NeedUnzip(info)) {
        handledAssets[folder] = AssetsHandleState::Success;
        co_return;
    }
    handledAssets[folder] = AssetsHandleState::Handling;
    // Fixed steps, not measurements: the unpacking itself reports nothing until it is done.
    for (const float step : {0.1f, 0.3f, 0.4f}) onProgress(folder, step);
    const Result<> unpacked = co_await workers.Run(
        [info] { return StreamingAssetsUtils::UnpackTo(info.LocalArchivePath(), info.DownloadedFolderPath()); });
    onProgress(folder, 0.8f);
    if (!unpacked)
        DebugTarv::LogErrorFormat(
            DebugTag::Critical,
            "[LocalAssetsHandler.HandleZipAsset] something went wrong while unpacking the archive at path : {0}. {1}",
            info.LocalArchivePath().string(), unpacked.Why());
    // Set before the event is raised, so that a listener who asks GetStateFor already gets the
    // final state.
    handledAssets[folder] = unpacked ? AssetsHandleState::Success : AssetsHandleState::Error;
    OnUnzipComplete.Raise(bool(unpacked), folder);
    onProgress(folder, 0.95f);
}

// Unlike an archive, a directory is copied on each call, even if its folder exists.
Task<> LocalAssetsHandler::HandleDirectoryAssets(AssetInfo info, OnProgress onProgress) {
    const std::string folder = info.AssetFolderName;
    onProgress(folder, 0.1f);
    handledAssets[folder] = AssetsHandleState::Handling;
    onProgress(folder, 0.4f);
    const Result<> copied = co_await workers.Run(
        [info] { return StreamingAssetsUtils::CopyTo(info.LocalManifestPath(), info.DownloadedFolderPath()); });
    if (!copied) DebugTarv::Log(DebugTag::Client, copied.Why());
    handledAssets[folder] = copied ? AssetsHandleState::Success : AssetsHandleState::Error;
    onProgress(folder, 0.9f);
}

AssetsHandleState LocalAssetsHandler::GetStateFor(Text folderName) const {
    const auto state = handledAssets.find(folderName);
    return state == handledAssets.end() ? AssetsHandleState::None : state->second;
}

// Relies on the order of the enum: None and Handling come before Success, and Error after it. Both
// final states end the wait, but only Success gives true.
Task<bool> LocalAssetsHandler::Handled(std::string folderName) {
    while (GetStateFor(folderName) < AssetsHandleState::Success) co_await NextFrame();
    co_return GetStateFor(folderName) == AssetsHandleState::Success;
}

Task<> LocalAssetsHandler::FirstListHandled() {
    // HandleListAssets works through its list in order, so once the last folder is done the
    // earlier ones are too.
    return Handled(GetAssetsForHandling().back().AssetFolderName);
}

Task<> LocalAssetsHandler::HandleGamesArchives() {
    if (LacksGamesList()) co_return;
    std::vector<AssetInfo> missing;
    for (const Build& build : StreamingAssetsGamesLatestData::Config->GamesData)
        if (const AssetInfo game = GameArchive(build.GameId.value_or("")); NeedUnzip(game)) missing.push_back(game);
    if (missing.empty()) co_return;
    // Marked before the first is unpacked, so a game that is still waiting for its turn doesn't
    // show as None.
    for (const AssetInfo& game : missing) handledAssets[game.AssetFolderName] = AssetsHandleState::Handling;
    co_await HandleListAssets(missing);
    GamesUnpacked.Raise();
}

// A packaged version that can't be parsed has no value and so equals no configured version.
bool LocalAssetsHandler::CanUnzipGame(Text gameId, const VersionNumber& configVersion) {
    const Build* build = BuildToUnzip(gameId);
    return build && VersionNumber::Parse(build->Version.value_or("")) == configVersion;
}

// Start is raised only if there is something to unpack. Complete follows a failure too, so success
// has to be read from the result.
Task<bool> LocalAssetsHandler::TryUnzipGame(std::string gameId) {
    if (!BuildToUnzip(gameId)) co_return false;
    Start.Raise(gameId);
    co_await Handle(GameArchive(gameId), [this](Text folder, float fraction) { Progress.Raise(folder, fraction); });
    Complete.Raise(gameId);
    co_return GetStateFor(gameId) == AssetsHandleState::Success;
}

bool LocalAssetsHandler::IsBuildInGame(Text gameId) {
    return PackagedBuild(gameId);
}

// For an archive the manifest is read out of the zip itself, for a directory from the file beside
// its content. Either failure is logged and gives an empty text, which callers must not take for a
// version.
std::string LocalAssetsHandler::GetManifestFile(const AssetInfo& assetInfo) {
    const std::string trouble = "[LocalAssetsHandler.GetManifestFile] Error while get manifest from ";
    if (assetInfo.IsZip) {
        const Result<ZipDataManifest> manifest = ZipDataManifest::OfArchive(assetInfo.LocalArchivePath());
        if (manifest) return manifest->Version;
        DebugTarv::LogErrorFormat(DebugTag::Client, trouble + "zip file. AssetFolderName: {0}, Error: {1}",
                                  assetInfo.AssetFolderName, manifest.Why());
    } else {
        if (const auto manifest = ContentUpdater::TryLoadManifestFromCache(assetInfo.LocalManifestPath()))
            return manifest->Version;
        DebugTarv::LogError(DebugTag::Client, trouble + "directory. convert string to ZipDataManifest failed.");
    }
    return "";
}

}
