// Three built-in games bring only their code with the app. Their scenes, pictures and sounds come as a pack: an archive
// that a content catalog names under the game's key, with its size and hash. For the main thread.
#pragma once
#include "app/hosting/WebGlGameStatus.h"
#include "app/webcontent/ZipDataManifest.h"
#include "common/services/IAnalyticsDelegate.h"
#include "engine/flow/Event.h"
#include "engine/flow/WorkGroup.h"

namespace app {

class ConnectionStatusManager;
class ContentStore;

class AddressablesManager : public engine::Owner {
public:
    using Text = const std::string&;

    AddressablesManager(ContentStore& content, ConnectionStatusManager& connection) : content(content), connection(connection) {}
    ~AddressablesManager() { EndAll(); }

    engine::Event<Text, const WebGlGameStatus&> StatusChanged;
    engine::Event<> DownloadFailed;

    // For analytics.
    engine::Event<> OnCacheCleared;
    engine::Event<Text> OnClearCacheError;
    engine::Event<Text> OnLoadCatalogs, OnCatalogLoaded, OnLoadCatalogsError;
    engine::Event<Text, bool, Text> IsNeedDownloadAsset; // the game, and how many bytes
    engine::Event<Text> OnStartDownloadAsset;
    engine::Event<Text, bool> OnEndDownloadAsset; // whether it is still missing
    engine::Event<const common::EventParameters&> DownloadingFailed;

    static bool IsAddressableScene(std::string_view gameId) { return GetSceneId(gameId).has_value(); }
    static std::optional<std::string> GetSceneId(std::string_view gameId);

    // Ends at once if the device has copies, and fetches newer ones behind them. The answer is always true.
    engine::Task<bool> LoadCatalogs(std::vector<std::string> urls);
    // Fetches those again that could not be had in this run. A failure is reported, and the last copy used.
    engine::Task<> CheckCatalogsAsync();
    // The same for when nobody waits for one: what a server refuses, it is asked for ever more rarely.
    void CheckCatalogsSometimes();
    // All packs are to be fetched anew. A failure is reported; start-up goes on either way.
    void ClearCache();

    // Whether the catalogs have a newer pack than the device. None if they have none of the game.
    std::optional<bool> IsNeedDownload(Text gameId);
    WebGlGameStatus StatusOf(Text gameId) { return StatusOf(gameId, IsNeedDownload(gameId)); }
    GameStatuses GetAdressablesGameStatuses();
    // Callers for the same game share one download. It always ends with a status.
    engine::Task<> DownloadAssets(Text gameId);
    // Where the game's pack lies unpacked, in whichever version; none if it does not.
    std::optional<std::filesystem::path> FolderOf(Text gameId) const;

private:
    struct Pack : FileDescriptor {
        std::string Url;
        void Describe(engine::JsonMembers& members);
    };

    engine::Task<engine::Result<>> LoadCatalog(std::string url);
    engine::Task<> FetchCatalogs();
    bool ReadCatalog(const std::filesystem::path& file);
    const Pack* PackOf(Text gameId) const;
    WebGlGameStatus StatusOf(Text gameId, std::optional<bool> outdated) const;
    engine::Task<> Download(std::string gameId);
    engine::Task<> DownloadAssetAsync(std::string key, Pack pack, std::string gameId);

    ContentStore& content;
    ConnectionStatusManager& connection;
    std::vector<std::string> catalogUrls; // that are still to be fetched in this run
    engine::Task<> fetching;
    double rest = 0, nextCheck = 0;    // seconds, and by the clock
    std::map<std::string, Pack> packs; // by key
    std::map<std::string, engine::Task<>> downloads;
    std::set<std::string> notUpdated; // of these games the installed pack serves until the next start, as no newer one can be had
    engine::WorkGroup workers;
};

}
