/*
 * Keeps the packs of some games up to date on the device. Catalogs, read first from their stored
 * copies and then fetched, fill a map from key to pack; a game needs a download when the folder
 * installed for its key is not named after the hash in that map. A download fetches the archive,
 * checks and unpacks it on a worker, and then looks at the disk again to learn whether it worked.
 * Statuses and failures go out as events on the way, and an older pack stays usable when an update
 * fails.
 */
#include "app/hosting/AddressablesManager.h"
#include "app/content/ContentStore.h"
#include "app/content/UrlProtocols.h"
#include "app/content/ZipHelper.h"
#include "app/network/ConnectionStatusManager.h"
#include "app/webcontent/BundleFolders.h"
#include "common/log/DebugTarv.h"
#include "engine/flow/Clock.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

using namespace engine;
using namespace common;
namespace fs = std::filesystem;

namespace app {

namespace {

// The game's id is what callers use; the key names its pack in the catalogs and its folder on
// disk.
constexpr std::pair<const char*, const char*> keyOfGame[] = {
    {"island-cindral-game", "IslandScene"}, {"cats_3", "CatsRootScene"}, {"constructor-cindral", "ConstructorRoot"}};
constexpr char anyVersion[] = "0.0.0";

// A key's folder holds one folder, named after the pack's hash, or "outdated".
fs::path PacksFolder() {
    return CacheFolder() / "packs";
}

std::optional<fs::path> CatalogFile(const std::string& url) {
    const auto cachePath = ProtocolUrlResolver::UrlToPath(UrlProtocols::ResolveUrl(url).Or(url));
    return IsNullOrEmpty(cachePath) ? std::nullopt : std::optional(CacheFolder() / "pack-catalogs" / *cachePath);
}

std::string ErrorText(const Exception& error) {
    return Format("exception: {0} with message: {1}", error.TypeName(), error.Message());
}

// The new pack is checked and unpacked beside the old one and moved in at the end, so a failure
// before that leaves the old pack as it was. For "IslandScene" the work happens in
// "IslandScene_temp".
Result<> Install(const fs::path& archive, const FileDescriptor& expected, const fs::path& keyFolder) {
    const fs::path next = keyFolder.string() + "_temp";
    // Remains of an interrupted attempt would otherwise move in together with the new pack, and a
    // key's folder may hold just one.
    SystemUtils::TryDeleteDirectory(next);
    Result<> outcome = CheckFile(archive.parent_path(), archive.filename(), expected);
    if (outcome) outcome = ZipHelper::UnzipUpdateArchive(archive, next / expected.Hash);
    if (outcome && !SystemUtils::TryRenameDirectory(next, keyFolder)) outcome = Failure{"it could not be moved in"};
    // Deleted after a failure too, so that a damaged archive is not kept for the next attempt.
    SystemUtils::TryDeleteFile(archive);
    return outcome;
}

}

void AddressablesManager::Pack::Describe(JsonMembers& members) {
    FileDescriptor::Describe(members);
    members("url", Url).Required();
}

std::optional<std::string> AddressablesManager::GetSceneId(std::string_view gameId) {
    for (const auto& [id, key] : keyOfGame)
        if (id == gameId) return key;
    return std::nullopt;
}

// Waits for the network just when a stored catalog is missing or unreadable. With two addresses
// and one stored copy it waits; with both stored it returns while the fetch goes on. The answer is
// true in either case.
Task<bool> AddressablesManager::LoadCatalogs(std::vector<std::string> urls) {
    // This is the list of catalogs still to be fetched: FetchCatalogs takes out those that arrive.
    catalogUrls = urls;
    notUpdated.clear();
    OnLoadCatalogs.Raise(urls.empty() ? "catalogsUrls is null or empty" : Join(urls, ";"));
    if (urls.empty())
        DebugTarv::LogWarning(DebugTag::Client, "[AddressablesManager.LoadCatalogs] configs is null or configs.Count = 0");
    bool allStored = true;
    // The &= does not stop at the first missing catalog, so the others are still read.
    for (const std::string& url : urls) allStored &= ReadCatalog(CatalogFile(url).value_or(""));
    const Task<> newer = CheckCatalogsAsync();
    if (!allStored) co_await newer;
    co_return true;
}

Task<> AddressablesManager::CheckCatalogsAsync() {
    // While one fetch runs, later callers get the same task and no second one starts.
    if (fetching.Done()) fetching = FetchCatalogs();
    return fetching;
}

void AddressablesManager::CheckCatalogsSometimes() {
    if (!catalogUrls.empty() && GetClock().realTime >= nextCheck) CheckCatalogsAsync();
}

Task<> AddressablesManager::FetchCatalogs() {
    const std::string writer = "[AddressablesManager.LoadCatalogs]";
    const GameStatuses before = GetAdressablesGameStatuses();
    try {
        // Goes through a copy, since the loop erases from the list and a new list may be set while
        // it waits.
        for (const std::string& url : std::vector(catalogUrls)) {
            if (const Result<> loaded = co_await LoadCatalog(url)) {
                std::erase(catalogUrls, url);
                OnCatalogLoaded.Raise(url);
            } else {
                DownloadingFailed.Raise({{"from", writer},
                                         {"reason", "exception load addressable catalog from url"},
                                         {"url", url},
                                         {"exceptionInfo", ErrorText(Exception(loaded.Why()))},
                                         {"innerExceptionInfo", "empty"}});
            }
        }
    } catch (const std::exception&) { // start-up goes on with what has come
        const std::string error = ErrorText(Exception::From(std::current_exception()));
        OnLoadCatalogsError.Raise(error);
        DownloadingFailed.Raise({{"from", writer}, {"reason", "exception"}, {"exceptionInfo", error}});
        DebugTarv::LogError(DebugTag::Critical, writer + " caught exception when LoadContentCatalog. " + error);
    }
    // Each failure makes the app look for its connection, and that it is back is the sign to check again.
    const bool refused = !catalogUrls.empty() && !connection.LatestProbeFailed();
    // From 0 the rest grows to 30, 60, 120, 240, 480 and then stays at 600 while catalogs fail
    // with the connection up. Success or a lost connection sets it to 0, so the next check is due
    // at once.
    rest = refused ? std::clamp(2 * rest, 30., 600.) : 0;
    nextCheck = GetClock().realTime + rest;
    // Both maps are filled from keyOfGame, so at() finds each game.
    for (const auto& [gameId, status] : GetAdressablesGameStatuses())
        if (status != before.at(gameId)) StatusChanged.Raise(gameId, status);
}

// The stored copy only bridges the time until the fetched one is there: it may name packs that are no longer published.
Task<Result<>> AddressablesManager::LoadCatalog(std::string url) {
    const std::optional<fs::path> file = CatalogFile(url);
    if (!file) co_return Failure{"that is no URL"};
    const Result<> fetched =
        co_await content.downloader.DownloadAlways(UrlProtocols::ResolveUrl(url).Or(url), *file, largestDocument);
    if (!fetched) co_return fetched;
    if (ReadCatalog(*file)) co_return {};
    // An unreadable file must not stay behind as the stored copy for the next start.
    SystemUtils::TryDeleteFile(*file);
    co_return Failure{"that is no list of packs"};
}

bool AddressablesManager::ReadCatalog(const fs::path& file) {
    const auto catalog = FromJsonText<std::map<std::string, Pack>>(ReadFile(file).Or(""));
    // The hash becomes a folder and file name, so a pack whose hash is no plain name is left out.
    // The catalog still counts as read, and packs from earlier ones stay unless the key comes
    // again.
    for (const auto& [key, pack] : catalog.Or({}))
        if (IsPlainName(pack.Hash)) packs[key] = pack;
    return bool(catalog);
}

// What is there may be all that the family gets today. So it only counts as outdated, and goes when the next comes.
void AddressablesManager::ClearCache() {
    std::error_code failure;
    // After the first failure the remaining folders are left as they are. One that is already
    // called "outdated" is renamed to itself, which changes nothing.
    for (const auto& [gameId, key] : keyOfGame)
        if (const auto folder = FolderOf(gameId); folder && !failure)
            fs::rename(*folder, folder->parent_path() / "outdated", failure);
    if (!failure) return OnCacheCleared.Raise();
    const std::string error = ErrorText(Exception("IOException", failure.message()));
    OnClearCacheError.Raise(error);
    DebugTarv::LogError(DebugTag::Critical, "[AddressablesManager.ClearCache] caught exception. " + error);
}

// The pointer leads into the map, whose entry a later catalog may overwrite, so it is not to be
// kept across a wait.
const AddressablesManager::Pack* AddressablesManager::PackOf(Text gameId) const {
    const auto pack = packs.find(GetSceneId(gameId).value_or(""));
    return IsAddressableScene(gameId) && pack != packs.end() ? &pack->second : nullptr;
}

std::optional<fs::path> AddressablesManager::FolderOf(Text gameId) const {
    std::error_code absent;
    // With the error code, a missing folder gives the end iterator instead of an exception.
    const fs::directory_iterator installed(PacksFolder() / GetSceneId(gameId).value_or("none"), absent);
    return installed == end(installed) ? std::nullopt : std::optional(installed->path());
}

// Has three answers: no value when no catalog has the pack, true when the folder is absent or has
// another name than the hash, false when they match. An installed "outdated" therefore counts as
// missing.
std::optional<bool> AddressablesManager::IsNeedDownload(Text gameId) {
    const Pack* pack = PackOf(gameId);
    if (!pack) {
        DebugTarv::LogWarning(DebugTag::Client,
                              "[AddressablesManager.IsNeedDownload] no catalog has a pack for assetId = " + gameId);
        return std::nullopt;
    }
    const bool missing = FolderOf(gameId).value_or("").filename() != pack->Hash;
    IsNeedDownloadAsset.Raise(gameId, missing, ToText(missing ? pack->Size : 0));
    return missing;
}

WebGlGameStatus AddressablesManager::StatusOf(Text gameId, std::optional<bool> outdated) const {
    // With nothing installed, a pack that a catalog knows asks for an upgrade; without one the
    // game is not available.
    if (!FolderOf(gameId))
        return outdated ? WebGlGameStatus::GetNeedForceUpgradeStatus() : WebGlGameStatus::GetAddressablesNotAvailableStatus();
    WebGlGameStatus status = WebGlGameStatus::GetUprgadeNotNeedStatus(anyVersion);
    // Once an update has failed, the installed pack may be played and no upgrade is forced, until
    // LoadCatalogs clears the set.
    status.ForceUpgradeNeeded = outdated.value_or(false) && !notUpdated.contains(gameId);
    return status;
}

GameStatuses AddressablesManager::GetAdressablesGameStatuses() {
    GameStatuses statuses;
    for (const auto& [gameId, key] : keyOfGame) statuses[gameId] = StatusOf(gameId);
    return statuses;
}

Task<> AddressablesManager::DownloadAssets(Text gameId) {
    // A second request for the same game joins the running download, so two never write to the
    // same folder.
    if (downloads[gameId].Done()) downloads[gameId] = Download(gameId);
    return downloads[gameId];
}

Task<> AddressablesManager::Download(std::string gameId) {
    DebugTarv::Log(DebugTag::Client, "[AddressablesManager.DownloadAssets] Start download asset with id: " + gameId);
    OnStartDownloadAsset.Raise(gameId);
    if (!IsAddressableScene(gameId)) co_return;
    // The pack may be unknown just because its catalog has not come yet.
    if (!PackOf(gameId)) co_await CheckCatalogsAsync();
    // The comparison with true also shuts out the missing value, so both dereferences have
    // something to point to.
    if (IsNeedDownload(gameId) == true) co_await DownloadAssetAsync(*GetSceneId(gameId), *PackOf(gameId), gameId);
    // The disk is asked again, as DownloadAssetAsync returns no outcome.
    const std::optional<bool> missing = IsNeedDownload(gameId);
    // No known pack counts as not updated as well. The game is entered before StatusOf runs,
    // because that reads the set.
    if (missing.value_or(true)) notUpdated.insert(gameId);
    StatusChanged.Raise(gameId, StatusOf(gameId, missing));
    if (missing) OnEndDownloadAsset.Raise(gameId, *missing);
    // An older pack that is still there keeps a failed update from being reported here.
    if (!FolderOf(gameId)) DownloadFailed.Raise();
}

// Takes the pack by value, since a catalog read during the waits may change the entry in the map.
Task<> AddressablesManager::DownloadAssetAsync(std::string key, Pack pack, std::string gameId) {
    const std::string writer = "[AddressablesManager.DownloadAssetAsync]", url = UrlProtocols::ResolveUrl(pack.Url).Or(pack.Url);
    const fs::path archive = PacksFolder() / (pack.Hash + ".zip");
    const Task<Result<>> transfer = content.downloader.DownloadAndCache(url, archive, pack.Size);
    // Wakes when the transfer ends or after ten frames, whichever is first, to look at the
    // connection and report progress.
    for (double fraction = 0; !transfer.Done(); co_await FirstOf(*this, Task<>(transfer), Frames(10))) {
        if (!connection.IsConnectionExist())
            co_return DownloadingFailed.Raise({{"from", writer}, {"reason", "offline"}, {"assetKey", key}});
        // Without a status for this address the last fraction is reported again, so progress does
        // not fall back to 0.
        if (const WebClientHelper::Status status = content.client.DownloadingFiles()[url]) fraction = status->Percentage();
        StatusChanged.Raise(gameId, WebGlGameStatus::GetUpgradeProgressStatus(anyVersion, fraction));
    }
    Result<> outcome = transfer.Answer();
    // The worker gets copies of what it needs, and the folder is worked out before the work is
    // handed over.
    if (outcome)
        outcome = co_await workers.Run([=, keyFolder = PacksFolder() / key] { return Install(archive, pack, keyFolder); });
    if (!outcome) DebugTarv::LogErrorFormat(DebugTag::Critical, "{0} {1}: {2}", writer, key, outcome.Why());
}

}
