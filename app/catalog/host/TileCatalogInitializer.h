// The app's side of the catalog. It outlasts the catalog's scene: loads and starts it, keeps it told of the connection and of
// downloads, and turns its taps into launches.
#pragma once
#include "app/catalog/CatalogServices.h"
#include "app/config/ClientConfig.h"
#include "app/hosting/WebGlGameStatus.h"
#include "app/messages/CindralMessagesBroadcaster.h"
#include "app/network/GameConnectionStatus.h"
#include "common/runtime/RestartContainer.h"

namespace engine {
class Camera;
}

namespace app {

class SceneController;
namespace catalog {
class TileCatalogManager;
}

// What the catalog needs of other rooms. Root fills in all of it.
struct CatalogHost {
    using Text = const std::string&;
    using MaybeText = engine::Task<std::optional<std::string>>;

    std::shared_ptr<kit::IWebDownloader> downloader;
    std::function<TileCatalogConfig()> Config;
    std::function<std::string()> Language;
    std::function<bool(std::string_view name)> IsFeatureEnabled;
    // False from the moment that a game begins to load.
    std::function<bool()> IsOnCatalog;
    std::function<bool()> HasNoNetwork;
    // Of the account that is signed in now.
    std::function<std::shared_ptr<common::IProgressProviderWrapper>()> Progress;

    // Both give what reads as a catalog, or none.
    std::function<MaybeText()> FetchBackendConfig;
    std::function<MaybeText(Text url)> LoadConfig;

    std::function<GameStatuses()> Statuses;
    std::function<void(Text gameId)> DownloadPack;
    // For when the network is back, or the catalog shows: lists of packs that could not be had are asked for again.
    std::function<void()> CheckPacks;

    std::function<void()> ShowAccountPopup, OpenSupport;
    // The catalog cannot be shown at all.
    std::function<void()> OfferRestart;
    std::function<void(Text place, std::function<void()> onPassed)> ShowParentalGate;
    std::function<void(Text url)> OpenUrl;
    std::function<void(Text promoId)> SendPromoInteraction;
};

class TileCatalogInitializer : public engine::Mortal, public engine::Owner, public IMessageHandler, public common::IRestartable {
public:
    static constexpr double RUNNING_CATALOG_TIME_OUT_SECONDS = 20;
    static constexpr char WEB_INFO_KEY[] = "catalog-tesmar@1:save";

    // Where the account that plays keeps what the catalog stores under this key for one child alone.
    static std::string KeyOfChild(const std::string& key);

    explicit TileCatalogInitializer(SceneController& scenes);

    CatalogHost host;
    engine::Event<const std::string&, const common::EventParameters&> AnalyticsEvent;
    // The first catalog of the run is built.
    engine::Event<> FirstInitialized;
    // Each time that its iris opens.
    engine::Event<> Opened;

    // Ends as the catalog is uncovered, or when something else has taken its place.
    engine::Task<> RunCatalog(GameConnectionStatus status);
    // Something that was asked for could not be had. The child hears of it as soon as the catalog is open.
    void ReportTrouble();
    // None while there is no catalog.
    engine::Ref<engine::Camera> GetCatalogCamera() const;

    void HandleCindralMsg(const CindralMessage& message) override;
    void Restart() override { EndWaitingTasks(); }

private:
    engine::Task<bool> LoadScene();
    engine::Task<std::string> RequestConfigText();
    engine::Task<std::string> LoadConfig(std::string url);
    catalog::CatalogServices ServicesForCatalog();
    catalog::CatalogStart StartRecord(std::string configText);

    void SetConnection(const std::string& statusName);
    void Relay(const std::string& gameId, const WebGlGameStatus& status) const;
    void PushStatuses();

    engine::Task<bool> LaunchGame(std::string gameId, std::string configUrl, engine::Json gameParams);
    void DownloadGame(const std::string& gameId) const;
    void OpenExternalLink(const std::string& url, std::function<void()> onOpened, const std::string& source) const;

    SceneController& scenes;
    engine::Ref<catalog::TileCatalogManager> _catalogManager;
    const std::shared_ptr<common::ISoundPlayer> _soundPlayer;
    const std::shared_ptr<catalog::CatalogMemory> memory = std::make_shared<catalog::CatalogMemory>();
    bool isOnline = true, isOpen = false, hasTrouble = false, _isFirstInitializationLogged = false;
};

}
