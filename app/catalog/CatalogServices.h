// All that the catalog knows of the app: the services that it is given, and the record with which it is started.
#pragma once
#include "app/catalog/StringGroupCatalog.h"
#include "app/catalog/TileCatalogSettings.h"
#include "common/services/IAnalyticsDelegate.h"
#include "common/services/IProgressProviderWrapper.h"
#include "common/services/ISoundPlayer.h"
#include "common/services/IStorageManager.h"
#include "common/widgets/ICommonPopup.h"
#include "engine/base/DateTime.h"

namespace kit {
class IWebDownloader;
}

namespace app::catalog {

// What one showing of the catalog leaves for the next. The host keeps it for the run.
struct CatalogMemory {
    bool wasShown = false;
    bool isFirstSession = true; // until a catalog has come to the end of its greeting
    std::optional<ResourcesGroupLoader> vfxLoader;
    std::optional<engine::DateTime> bubbleDue;
};

// Analytics, popups and flags may be missing.
struct CatalogServices {
    std::shared_ptr<kit::IWebDownloader> downloader;
    std::shared_ptr<common::IStorageManager> storage;
    std::shared_ptr<common::ISoundPlayer> sounds;
    std::shared_ptr<common::IProgressProviderWrapper> progressProvider;
    std::shared_ptr<CatalogMemory> memory;
    std::shared_ptr<common::IAnalyticsDelegate> analytics;
    std::shared_ptr<common::ICommonPopupProvider> popups;
    std::function<bool(std::string_view name)> featureFlags;
};

// Any callback may be missing.
struct CatalogStart {
    using Text = const std::string&;

    bool IsProd = true;
    std::string Language = "Rus";
    std::string ConfigJson; // if it is empty, the configuration is loaded from its address
    std::string ConfigUrl;
    std::function<engine::Task<std::string>(std::string url)> LoadConfigFunc;
    // Which island's game was launched, and whether it was won. In the app each account has its own.
    std::string LastIslandStorageKey = TileCatalogSettings::LAST_LAUNCHED_ISLAND_ID;
    std::string LevelCompletedFlagStorageKey = "islandLevelCompletedFlagStorageKey";
    bool LaunchAfterUpdate = false;
    std::string LastLaunchedVersion;

    // Whether there is no network. A single file that is missing also makes the app offline, for a moment.
    std::function<bool()> HasNoNetwork;
    // When the view is built and before it is shown: the time to tell the games' statuses.
    std::function<void()> OnInitializationComplete;
    // Gives false if the app has no such game.
    std::function<engine::Task<bool>(Text gameId, Text configUrl, const engine::Json& gameParams)> OnLaunchAction;
    std::function<void(Text gameId)> OnDownloadAction;
    std::function<void(Text url, std::function<void()> onOpened, Text source)> OnOpenExternalLink;
    std::function<void(Text promoId)> SendPromoInteraction;
    std::function<void()> OnClickParentButtonAction;
    std::function<void(Text source)> OpenSupportWindow; // no control leads there yet
};

// Of a game that is downloaded apart from the app.
struct GameStatus {
    bool isDownloading = false;
    double progress = 0;
    bool forceUpgradeNeeded = false;
    std::string currentVersion; // empty: not installed
    bool addressablesGameAvailable = true;
};

}
