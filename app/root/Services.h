// The app's long-lived services that are not components; those lie in Scenes/Lasting.json. They are built from top to bottom
// before the first scene, and end from bottom to top after the last object. steps/ connects them.
#pragma once
#include "app/accounts/MiroskManager.h"
#include "app/accounts/timer/TimerInitializer.h"
#include "app/analytics/AnalyticsIds.h"
#include "app/analytics/AnalyticsManager.h"
#include "app/analytics/DailyManager.h"
#include "app/analytics/Destinations.h"
#include "app/backend/BackendPersistentStorageImpl.h"
#include "app/backend/BackendService.h"
#include "app/backend/CommandsAnalyticsSender.h"
#include "app/backend/ResponseApplier.h"
#include "app/catalog/host/TileCatalogInitializer.h"
#include "app/config/ClientConfigsDataLoader.h"
#include "app/config/ConfigService.h"
#include "app/config/ResourcesUtils.h"
#include "app/content/ContentStore.h"
#include "app/content/DownloadHelper.h"
#include "app/data/DataRepository.h"
#include "app/gifts/MetaGameController.h"
#include "app/hosting/GameHosting.h"
#include "app/links/AndroidShortcutManager.h"
#include "app/links/DeepLinkManager.h"
#include "app/loop/AppUpdater.h"
#include "app/loop/session/GameIterator.h"
#include "app/messages/PageHost.h"
#include "app/network/BaseNetworkingService.h"
#include "app/onboarding/OnboardingManager.h"
#include "app/onboarding/UIWindowFactory.h"
#include "app/push/PushNotificationManager.h"
#include "app/reminders/NotificationManager.h"
#include "app/reminders/PermissionController.h"
#include "app/root/NetworkPatience.h"
#include "app/root/StartApp.h"
#include "app/root/StartUpEvents.h"
#include "app/scenes/SceneController.h"
#include "app/secrets/SecretAgent.h"
#include "app/statics/CachedWebDownloadClient.h"
#include "app/statics/ResourcesDownloadManager.h"
#include "app/statics/StaticContentLoader.h"
#include "app/ui/start/StartScreenController.h"
#include "app/webcontent/WebContent.h"
#include "common/log/DebugTarvLogger.h"
#include "engine/storage/Folders.h"

namespace app {

// A member may be handed those above it; moved above them, it would receive something not built
// yet. The lambdas that name members further down look them up when called, so they must not be
// called while this object is still being built. Several lambdas and members hold its address, so
// it has to stay in one place.
struct Services : IExperimentsAudience {
    explicit Services(StartOptions options);
    ~Services() override;

    std::shared_ptr<common::IProgressProviderWrapper> ProgressOf(std::int64_t account);
    bool IsMetaGameOnMap() const override;
    void BroadcastReinitializeMessage() override;

    // Stands first because initialisers below read it: config the language, shortcuts the folder,
    // accounts the module factory and hosting the games.
    const StartOptions options;
    StartUpEvents events;
    NetworkPatience patience;

    // Analytics
    AnalyticsFile analyticsFile;
    std::optional<KelvoryAnalytics> eventsDestination; // once the secrets are there
    std::optional<AppEventParams> eventParams;
    // firebase stands much further down. Its status is asked at the time of the call, so the
    // answer follows the service as it becomes available.
    FirebaseAnalytics userIdDestination{analyticsFile, [this] { return firebase.Status() == FirebaseServiceStatus::Available; }};
    AnalyticsManager analyticsHub;
    CommandsAnalyticsSender analytics{[this] { return &analyticsHub; }};
    GUIDManager analyticsGuid;
    // backend.value() throws while backend is empty, so no daily event may go out before the back
    // end has been set up.
    DailyManager daily{analyticsHub, [this](const auto& event) { backend.value().SendEventInDaily(event); }};

    // Network and content
    WebProxyProvider proxy;
    // Gets the address of proxy, which must therefore stay above it.
    BaseNetworkingService networking{ApiHost(true), &proxy};
    ContentStore content{common::ApplicationUtils::PersistentDataPath(), engine::PrivateFolder() / "known-good"};
    ClientConfigsDataLoader clientConfigs{content.configs};
    ResourcesDownloadManager bundles{content.downloader};
    // Works on the same downloader of content as bundles and staticContent.
    std::shared_ptr<CachedWebDownloadClient> gameDownloads = std::make_shared<CachedWebDownloadClient>(content.downloader);
    WebContent webContent{content};

    // The two loops, and what is in force
    AppUpdater loop{webContent.localAssets};
    GameIterator session{loop.GlobalModel()};
    SecretAgent secrets;
    // content.known is passed by address, and its place further up makes it outlive config.
    ConfigService config{options.language, ResourcesUtils::Packaged(), &content.known};
    FeatureFlagsService featureFlags{&analytics};
    // The language is asked for at call time, so a change in the model is picked up without
    // rebuilding this member.
    StaticContentLoader staticContent{content.downloader, [this] { return loop.GlobalModel().Language(); }};
    // Gets its settings in the constructor's initialiser list, but is still built at this place in
    // the order.
    SceneController scenes;

    // The back end, from the command InitializeBackendService on
    common::DebugTarvLogger serverLog{common::DebugTag::Server};
    // Receives this object half built, so its constructor must not call back through it:
    // IsMetaGameOnMap, for one, reads gifts, which comes last.
    ResponseApplier responseApplier{loop, config, *this};
    BackendPersistentStorageImpl backendRecords;
    std::optional<BackendService> backend;

    // Links and pushes
    AndroidShortcutManager shortcuts{options.shortcutsFolder};
    DeepLinkManager deepLinks{loop, shortcuts};
    MessagingPlatform messagingPlatform;
    FirebaseService firebase{messagingPlatform, analytics};
    PushNotificationManager push{firebase, loop.GlobalModel(), analytics};

    // Accounts, reminders and onboarding
    AccountManager accounts{options.makeAccountModule ? options.makeAccountModule() : MakeAccountModule(ApiHost(true))};
    MiroskManager signIn{accounts, loop};
    TimerInitializer timer;
    NotificationCenter notifications;
    NotificationManager reminders{notifications, loop.GlobalModel()};
    DataRepository repository;
    PermissionController permissions{repository};
    DownloadHelper downloadHelper{content.client};
    SplashSource splash;
    std::optional<OnboardingManager> onboarding; // these two, once the window manager is there
    std::optional<UIWindowFactory> windowFactory;

    // Pages, games, and the catalog that leads to them
    PageHost pages;
    GameHosting hosting{options.games, content, webContent, networking.ConnectionStatusManager(), session};
    TileCatalogInitializer catalog{scenes};
    // ProgressOf needs hosting.saver, so hosting has to stay above. A package without meta_config
    // yields an empty text instead of an error.
    MetaGameController gifts{[this](std::int64_t account) { return ProgressOf(account); },
                             ResourcesUtils::Packaged().Text("meta_config").value_or("")};
};

}
