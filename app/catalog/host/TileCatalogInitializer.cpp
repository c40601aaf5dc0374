/*
 * Runs the catalog on behalf of the app. RunCatalog loads the scene, obtains a configuration,
 * injects the services and starts the catalog, in that order. The callbacks packed by StartRecord
 * then lead back here when the catalog wants another configuration, has finished building, or has
 * a game launched or downloaded. Connection and download news arrives through HandleCindralMsg and
 * is passed on while a catalog exists. The catalog may vanish during a wait, so RunCatalog tests
 * `_catalogManager` again before going on.
 */
#include "app/catalog/host/TileCatalogInitializer.h"
#include "app/catalog/TileCatalogManager.h"
#include "app/catalog/TileCatalogSettings.h"
#include "app/catalog/config/GameMapHelper.h"
#include "app/catalog/host/CatalogMessages.h"
#include "app/catalog/host/TileCatalogSoundPlayer.h"
#include "app/data/PlayerPrefsHelper.h"
#include "app/data/RealmStorageWrapper.h"
#include "app/hosting/AddressablesManager.h"
#include "app/hosting/GameHelper.h"
#include "app/hosting/GameSession.h"
#include "app/scenes/SceneController.h"
#include "common/log/DebugTarv.h"
#include "common/settings/AdminData.h"
#include "common/widgets/ResourcesPopupProvider.h"
#include "engine/drawing/Camera.h"
#include "kit/WebDownloader.h"

using namespace engine;
using namespace common;

namespace app {

using Text = const std::string&;

namespace {

struct EventRaiser : IAnalyticsDelegate {
    explicit EventRaiser(TileCatalogInitializer& of) : initializer(of) {}
    void LogEvent(Text name, const EventParameters& parameters) override {
        // The catalog's services share ownership of this object, so it can outlast the
        // initializer. Events that come after that are dropped.
        if (initializer) initializer->AnalyticsEvent.Raise(name, parameters);
    }
    Ref<TileCatalogInitializer> initializer;
};

// Pages read this record, and keep more in it.
void UpdateLastGame(Text gameId, const Json& gameParams) {
    const Result<std::string> stored = PlayerPrefsHelper::LoadPrefs(TileCatalogInitializer::WEB_INFO_KEY);
    // A record that could not be read is left alone; saving now would replace all that pages keep
    // in it with these two fields.
    if (!stored) return;
    Result<Json> record = Json::Parse(stored->empty() ? "{}" : *stored);
    if (!record || !record->IsObject())
        return DebugTarv::LogErrorFormat(DebugTag::Critical,
                                         "[TileCatalogInitializer.UpdatePrefs]exception: {0} in working with json",
                                         record ? "expected an object" : record.Why());
    const std::string type = GameParamsUtils::TryGetGameType(gameParams);
    record->Set("last_game", gameId);
    // A game whose parameters name no type is recorded under its id in both fields.
    record->Set("last_game_type", type.empty() ? gameId : type);
    PlayerPrefsHelper::SavePrefs(TileCatalogInitializer::WEB_INFO_KEY, record->Indented());
}

}

TileCatalogInitializer::TileCatalogInitializer(SceneController& scenes)
    : scenes(scenes), _soundPlayer(std::make_shared<TileCatalogSoundPlayer>()) {
    CindralMessagesBroadcaster::Instance().AddMessageHandler(*this);
    RestartContainer::Register(this);
}

Task<> TileCatalogInitializer::RunCatalog(GameConnectionStatus status) {
    // Ends what an earlier run still waits for, so that a second call replaces the first instead
    // of opening the catalog alongside it.
    EndWaitingTasks();
    // From here until the catalog is open, ReportTrouble only makes a note, which the end of this
    // method shows.
    isOpen = false;
    // Recorded before the scene is there; PushStatuses hands the latest state to the new catalog
    // once it is built.
    SetConnection(NameOf(status));
    if (!co_await LoadScene()) co_return;
    std::string configText = co_await RequestConfigText();
    if (!_catalogManager) co_return;

    _catalogManager->InjectDependencies(ServicesForCatalog());
    _soundPlayer->PlaySoundById(catalog::TileCatalogSettings::CATALOG_BACKGROUND_MUSIC, "music", true);
    try {
        co_await _catalogManager->Startup(StartRecord(std::move(configText)));
    } catch (const std::exception& error) {
        DebugTarv::LogErrorFormat(DebugTag::Critical, "[TileCatalogInitializer.RunCatalog] {0}", error.what());
        // Leaves `isOpen` false and raises no Opened, so trouble reported meanwhile stays noted.
        co_return host.OfferRestart();
    }
    isOpen = true;
    Opened.Raise();
    // The exchange clears the note, so that trouble is shown once and not again at the next
    // opening. The catalog is tested anew because handlers of Opened have just run.
    if (_catalogManager && std::exchange(hasTrouble, false)) _catalogManager->ShowTrouble();
}

void TileCatalogInitializer::ReportTrouble() {
    if (isOpen && _catalogManager && host.IsOnCatalog()) _catalogManager->ShowTrouble();
    else hasTrouble = true;
}

Task<bool> TileCatalogInitializer::LoadScene() {
    const Task<bool> load = scenes.SimpleLoadSceneAsync(GameScene::CindralTileCatalog);
    // The limit only decides when to complain. The load itself goes on and is awaited again below,
    // so a scene that takes 25 seconds is logged at 20 and still opens.
    co_await FirstOf(*this, Task<>(load), RealSeconds(RUNNING_CATALOG_TIME_OUT_SECONDS));
    if (!load.Done())
        DebugTarv::LogError(DebugTag::Critical,
                            "[TileCatalogInitializer.RunCatalog] loading the catalog scene timed out; still waiting");
    if (!co_await load) co_return false;
    _catalogManager = AllScenes().FindBelow<catalog::TileCatalogManager>(Search::All);
    if (!_catalogManager)
        DebugTarv::LogError(DebugTag::Critical, "[TileCatalogInitializer.RunCatalog] tileCatalog not found in scene: " +
                                                    NameOf(scenes.CurrentScene()));
    co_return bool(_catalogManager);
}

// Empty if the catalog is to load its configuration from its address. That stands in without a word for one that cannot be had.
Task<std::string> TileCatalogInitializer::RequestConfigText() {
    if (!host.Config().UseBackendConfig) co_return "";
    if (const std::optional<std::string> text = co_await host.FetchBackendConfig()) co_return *text;
    DebugTarv::LogError(DebugTag::Critical, "[TileCatalogInitializer.RequestConfigText] the back end has sent no catalog");
    co_return "";
}

// Without a catalog the child would sit before a closed iris, so another stands in for one that cannot be had.
Task<std::string> TileCatalogInitializer::LoadConfig(std::string url) {
    const std::string packaged = TileCatalogConfig::DEFAULT_CFG_BACKUP_URL;
    // Tried in this order until one gives a catalog: the address asked for, the configured
    // default, the packaged copy. Without a configured default the packaged address takes its
    // place. If all fail, the caller gets an empty text.
    const std::vector<std::string> addresses{url, host.Config().DefaultCfgUrl.value_or(packaged), packaged};
    for (const std::string& address : addresses) {
        if (const std::optional<std::string> text = co_await host.LoadConfig(address)) co_return *text;
        DebugTarv::LogError(DebugTag::Critical, "[TileCatalogInitializer.LoadConfig] no catalog at " + address);
    }
    co_return "";
}

// Call it only after LoadScene has succeeded: the popups are put on the catalog's own canvas.
// `memory` belongs to the initializer, so what the catalog notes there survives a reload of the
// scene.
catalog::CatalogServices TileCatalogInitializer::ServicesForCatalog() {
    // One raiser serves both the catalog and its popups, so the events of both come out of
    // AnalyticsEvent.
    const auto analytics = std::make_shared<EventRaiser>(*this);
    return {.downloader = host.downloader,
            .storage = std::make_shared<RealmStorageWrapper>(),
            .sounds = _soundPlayer,
            .progressProvider = host.Progress(),
            .memory = memory,
            .analytics = analytics,
            .popups =
                std::make_shared<ResourcesPopupProvider>("CommonPopups", _catalogManager->PopupCanvas(), _soundPlayer, analytics),
            .featureFlags = host.IsFeatureEnabled};
}

std::string TileCatalogInitializer::KeyOfChild(const std::string& key) {
    // For account 42 the key "island" becomes "island_42". The account is read at the time of the
    // call, so a key made earlier still belongs to the child who was signed in then.
    return Format("{0}_{1}", key, GameSession::CurrentAccount());
}

// An island that was won under an earlier version, which did not keep whose it is, is still due to grow.
static void TakeOverWonIsland(const catalog::CatalogStart& usual) {
    const std::string island = RealmDatabase::ReadString(usual.LastIslandStorageKey).Or("");
    if (island.empty()) return;
    const bool won = RealmDatabase::ReadBool(usual.LevelCompletedFlagStorageKey).Or(std::nullopt).value_or(false);
    RealmDatabase::SaveString(TileCatalogInitializer::KeyOfChild(usual.LastIslandStorageKey), island);
    RealmDatabase::SaveBool(TileCatalogInitializer::KeyOfChild(usual.LevelCompletedFlagStorageKey), won);
    // Removed last, so that a move cut short is repeated at the next start. Once it is gone, the
    // test above ends the method early, and a second child does not inherit the same island.
    RealmDatabase::RemoveString(usual.LastIslandStorageKey);
}

catalog::CatalogStart TileCatalogInitializer::StartRecord(std::string configText) {
    // A default record, made to read the plain key names from; the record returned carries them
    // with the account added.
    const catalog::CatalogStart usual;
    TakeOverWonIsland(usual);
    // The bound callbacks hold a bare `this`, so the initializer must live for as long as the
    // catalog can call them.
    return {.IsProd = !AdminData::IS_DEV,
            .Language = host.Language(),
            .ConfigJson = std::move(configText),
            .ConfigUrl = host.Config().CfgUrl.value_or(""),
            .LoadConfigFunc = std::bind_front(&TileCatalogInitializer::LoadConfig, this),
            .LastIslandStorageKey = KeyOfChild(usual.LastIslandStorageKey),
            .LevelCompletedFlagStorageKey = KeyOfChild(usual.LevelCompletedFlagStorageKey),
            .HasNoNetwork = host.HasNoNetwork,
            .OnInitializationComplete = std::bind_front(&TileCatalogInitializer::PushStatuses, this),
            .OnLaunchAction = std::bind_front(&TileCatalogInitializer::LaunchGame, this),
            .OnDownloadAction = std::bind_front(&TileCatalogInitializer::DownloadGame, this),
            .OnOpenExternalLink = std::bind_front(&TileCatalogInitializer::OpenExternalLink, this),
            .SendPromoInteraction = host.SendPromoInteraction,
            .OnClickParentButtonAction = host.ShowAccountPopup,
            .OpenSupportWindow = [this](Text source) { host.ShowParentalGate(source + "Support", host.OpenSupport); }};
}

Ref<Camera> TileCatalogInitializer::GetCatalogCamera() const {
    return _catalogManager ? _catalogManager->InCatalogCamera() : nullptr;
}

void TileCatalogInitializer::HandleCindralMsg(const CindralMessage& message) {
    DebugTarv::Log(DebugTag::Client,
                   "[TileCatalogInitializer.HandleCindralMsg] Cindral->TileCatalogInitializer: " + message.ForLog());
    if (const auto* connection = message.As<SystemConnectionStatusChanged>()) SetConnection(connection->status);
    if (const auto* changed = message.As<CatalogGameStatusChangedMessage>())
        if (const auto status = FromJson<WebGlGameStatus>(changed->status)) Relay(changed->gameId, *status);
}

void TileCatalogInitializer::SetConnection(Text statusName) {
    // Whatever is not named Online counts as offline. An unknown name is logged, and the catalog
    // is still told that there is no connection.
    isOnline = statusName == NameOf(GameConnectionStatus::Online);
    if (!isOnline && statusName != NameOf(GameConnectionStatus::Offline))
        DebugTarv::Log(DebugTag::Client,
                       "[TileCatalogInitializer.ConnectionStatusChanged] unhandled gameConnectionStatus: " + statusName);
    // Tested because the constructor signs up for messages while `host` is still empty, and a
    // connection message could come before it is filled.
    if (isOnline && host.CheckPacks) host.CheckPacks();
    if (_catalogManager) _catalogManager->ConnectionStatusChanged(isOnline);
}

void TileCatalogInitializer::Relay(Text gameId, const WebGlGameStatus& status) const {
    if (!_catalogManager) return;
    // The pack's availability matters only to games that are addressable scenes. For others the
    // flag is overruled: false in the status still reaches the catalog as available.
    const bool available = status.AddressablesGameAvailable || !AddressablesManager::IsAddressableScene(gameId);
    _catalogManager->GameStatusChanged(
        gameId, {status.Downloading, status.Progress, status.ForceUpgradeNeeded, status.CurrentVersion, available});
}

// The connection comes last, and is the latest: it may have changed while the catalog waited for its progress.
void TileCatalogInitializer::PushStatuses() {
    for (const auto& [gameId, status] : host.Statuses()) Relay(gameId, status);
    _catalogManager->ConnectionStatusChanged(isOnline);
    // The exchange gives false the first time alone, so catalogs built later by this initializer
    // do not raise the event again.
    if (!std::exchange(_isFirstInitializationLogged, true)) FirstInitialized.Raise();
}

Task<bool> TileCatalogInitializer::LaunchGame(std::string gameId, std::string configUrl, Json gameParams) {
    if (gameId == "game-map") {
        std::optional<std::string> config;
        if (!configUrl.empty()) config = co_await host.downloader->DownloadAsync<std::string>(configUrl);
        // A download that failed, or was not tried for want of an address, becomes an empty text.
        // That is no JSON object, so it is logged and no chain is added.
        const Json chain = catalog::GameMapHelper::AddParamsFromConfig(config.value_or(""), configUrl, gameParams);
        // Equal parameters mean that no chain was added. With an address that refuses the launch;
        // without one the map starts with the parameters it was given.
        if (chain == gameParams && !configUrl.empty()) co_return false; // a map without games would only lead back
        gameParams = chain;
    }
    UpdateLastGame(gameId, gameParams);
    SendFromCatalog(
        LaunchGameMessage(CatalogLaunchGameMessage{.gameId = gameId, .configUrl = configUrl, .gameParams = gameParams}));
    // The message brings back no result, so success is read from the host, which stops reporting
    // the catalog once a game begins to load. This relies on the launch being taken up before
    // SendFromCatalog returns.
    co_return !host.IsOnCatalog();
}

void TileCatalogInitializer::DownloadGame(Text gameId) const {
    // Games that are addressable scenes are fetched as packs by the host; the rest are asked of
    // the app's services by message.
    if (AddressablesManager::IsAddressableScene(gameId)) host.DownloadPack(gameId);
    else SendFromCatalog(CatalogDownloadGameMessage(gameId));
}

void TileCatalogInitializer::OpenExternalLink(Text url, std::function<void()> onOpened, Text source) const {
    // The gate calls back later, when the arguments of this call may be gone, so the link, the
    // callback and the opener are captured as copies. `onOpened` runs only if the gate is passed
    // and the link is not empty, just before the link opens.
    host.ShowParentalGate(source + "ExternalLink", [url, onOpened, open = host.OpenUrl] {
        if (url.empty())
            return DebugTarv::LogError(DebugTag::Critical, "TileCatalogInitializer onOpenExternalLink: link is null!");
        if (onOpened) onOpened();
        open(url);
    });
}

}
