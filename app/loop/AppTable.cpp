// Start-up, state by state: first the moves that several states share, then the chapters in the order of a run.
// A message that a state does not name here, and GlobalMessages.cpp does not either, is logged and dropped.
#include "app/loop/AppTable.h"
#include "app/config/RemoteConfig.h"
#include "app/loop/AppUpdater.h"
#include "engine/base/Log.h"

using engine::Cancellation;

namespace app {

namespace {

using State = AppModel;
using Transition = AppTable::Transition;

// The defaults, if not even the built-in configuration could be read.
const ClientConfig& ClientSection(IGlobalModel& global) {
    // Static because a reference is returned. A reference into the loaded configuration is good
    // only while that configuration is in place, so use it at once, as the callers here do, and do
    // not keep it.
    static const ClientConfig defaults;
    return global.RemoteConfig ? global.RemoteConfig->Client : defaults;
}

// Commands that load take a Cancellation in every case; if the model holds none, they get a
// default one.
Cancellation Loading(IGlobalModel& global) {
    return global.LoadingCts.value_or(Cancellation());
}

// A failure is logged and becomes an empty list, so the move out of MigrateLocalRemoteConfig still
// happens, with an empty batch.
std::vector<AssetInfo> AssetsForHandling(const ILocalAssets& assets) {
    try {
        return assets.GetAssetsForHandling();
    } catch (const std::exception&) {
        engine::LogFailure(std::current_exception(), "GetAssetsForHandling");
        return {};
    }
}

// The place of sendMessage decides what start-up waits for. Commands before it are queued ahead of
// appInitialized, the message that moves AppInitializing on; a command added after it may still be
// due when the backend service is already being initialized.
std::vector<Cmd> InitializationQueue() {
    return {
        Cmd::initializeHardwareAnalytics(),
        Cmd::initializeAnalytics(),
        Cmd::initializeLinker(),
        Cmd::initializePushNotificationManager(),
        Cmd::initializeAppUtils(),
        Cmd::injectNetworkDependencies(),
        Cmd::cancelOneTimeNotifications(),
        Cmd::initializeDebugMask(),
        Cmd::initializeFirebase(),
        Cmd::initializeCrashlytics(),
        Cmd::initializeMiroskAuth(),
        Cmd::cacheAppHelper(),
        Cmd::setScreenTimeoutNeverSleep(),
        Cmd::initializeThreadManager(),
        Cmd::initializeIntegrationFramework(),
        Cmd::sendMessage(Msg::appInitialized()), // start-up does not wait for the last two
        Cmd::initializeTimer(),
        Cmd::pelnorInitialize(),
    };
}

// The shared answer to Restart. ResetForRestart hands back the Cancellation of the run that ends,
// if there was one, and Cmd::restart takes it along. Restarted then leads to HandlingDeepLink, so
// secrets, services and the stored configuration are not gone through again.
Transition restarting(GlobalModel& global) {
    const Cancellation endingRun = global.ResetForRestart().value_or(Cancellation());
    return {State::restarting(), {Cmd::restart(endingRun)}};
}

// A template because a loaded and a generated configuration arrive in two message types, each with
// a remoteConfig. What is stored here is replaced once LocalRemoteConfigMigrated brings the
// migrated one.
template <class Message> Transition migratingConfig(const Message& msg, GlobalModel& global) {
    global.RemoteConfig = msg.remoteConfig;
    return {State::migrateLocalRemoteConfig(), {Cmd::migrateLocalRemoteConfig(), Cmd::handleDailyStatus()}};
}

// The messages' handlers differ in this flag alone, so the table fixes it as a template argument:
// true for FirstAppStartWasSent, false for FirstAppStartSendingNotRequired.
template <bool firstLaunch> Transition handlingLastPushPayload(GlobalModel& global) {
    global.FirstLaunch = firstLaunch;
    return {State::handlingLastPushPayload(), {Cmd::handleLastPushPayload()}};
}

// Every way through the account chapter ends here: no cache, no ventrel, a failed fetch, or an
// updated configuration. The Puid is therefore the fetched user's only on the last of these; on
// the others it is whatever the model already held. Without a localized audio configuration the
// command gets an empty map.
Transition settingUpAudioConfig(GlobalModel& global) {
    const TextMap audio = ClientSection(global).LocalizedAudioConfig().value_or(TextMap());
    return {State::settingUpAudioConfig(), {Cmd::setupAudioConfig(audio), Cmd::analyticsUpdateMiroskId(global.User.Auth.Puid)}};
}

// Reached straight from SettingUpAudioConfig or by way of ClearAddressablesCache. The URLs are
// read from the configuration at the moment of the move.
Transition loadingAddressablesConfigs(GlobalModel& global) {
    return {State::loadAddressablesConfigs(), {Cmd::loadAddressablesConfigs(ClientSection(global).AddressablesConfigsUrls)}};
}

Transition loadingWebGlGameConfig(GlobalModel& global) {
    return {State::loadingWebGlGameConfig(), {Cmd::loadWebGlGameConfig(Loading(global))}};
}

// Serves both as the way in and as the answer to MessengerClosed, so the flag is tested again each
// time. It must be cleared before that message is handled, or the same wait starts over. The
// waiting state gets no command, as the message itself wakes it.
Transition waitingBeforeFunnel(GlobalModel& global) {
    if (global.IsMessengerOpened) return {State::waitingForMessengerClosedBeforeFunnel()};
    return {State::awaitingJingleInStartScene(), {Cmd::checkJingleInStartScene()}};
}

// Here the funnel path and the path past it meet. The flag is set in the model as well as saved,
// because a restart resumes after the state that reads the saved one.
Transition preparingToLaunchTileCatalog(GlobalModel& global) {
    global.IsOnboardingFinishedAlready = true;
    return {State::preparingToLaunchTileCatalog(), {Cmd::saveFunnelCompleteFlag(), Cmd::prepareCatalog()}};
}

// The same test as waitingBeforeFunnel, made again because the messenger may have been opened
// since; here the jingle's end is awaited.
Transition waitingBeforeGameIterator(GlobalModel& global) {
    if (global.IsMessengerOpened) return {State::waitingForMessengerClosedBeforeGameIterator()};
    return {State::waitingForJingleCompletedBeforeGameIterator(), {Cmd::awaitJingleCompleted()}};
}

// TileCatalogInitialized may come before or after GameIteratorStarted, so both states use this
// rule. The first message sets the flag and sends the batch; a second one finds the flag set and
// changes nothing.
Transition handleCatalogAssetsOnce(GlobalModel& global, const ILocalAssets& assets) {
    if (global.AssetsForTileCatalogHandled) return Transition::Stay();
    global.AssetsForTileCatalogHandled = true;
    const std::vector batch{assets.StaticDataGamesUrlsAssetInfo(), assets.WebGLGameWrapperAssetInfo()};
    return Transition::Stay({Cmd::handleLocalAssetsAndForget(AppUpdater::ASSETS_TO_LAUNCH_CATALOG, batch)});
}

// Only notes the wish: the state stays as it is, and the funnel or the catalog goes on
// undisturbed.
Transition restartOnNextFocus(GlobalModel& global) {
    global.RestartOnGetFocus = true;
    return Transition::Stay();
}

// The chapters are laid out by hand: a state, and under it one rule a line.
// clang-format off

void SecretsAndServices(AppTable& table) {
    // The loading screen comes first in the list, so it is asked for before the secrets are.
    table.In<State::None>()
        .On<Msg::InitializeSecrets>(State::secretsInitializing(), {Cmd::showLoadingScreen(), Cmd::initializeSecrets()});

    table.In<State::SecretsInitializing>()
        .On<Msg::SecretsInitialized>([](GlobalModel& global) -> Transition {
            // Has to be in the model before the later states call Loading, which hands it to their
            // commands.
            global.LoadingCts = Cancellation();
            return {State::appInitializing(), {Cmd::applyQueueWithPauseBetween(InitializationQueue())}};
        })
        .On<Msg::SecretsInitializeFailed>(State::secretsInitializeFailed());

    // A retry enters the same state as the first attempt, so success goes on in the same way. It
    // does not ask for the loading screen again.
    table.In<State::SecretsInitializeFailed>()
        .On<Msg::InitializeSecrets>(State::secretsInitializing(), {Cmd::initializeSecrets()});

    // AppInitialized comes from within the initialization queue, not from its end. Of the two
    // commands sent now, only the backend service has an answer that the next state waits for.
    table.In<State::AppInitializing>()
        .On<Msg::AppInitialized>(State::initializeBackendService(),
                                 {Cmd::initializeBackendService(), Cmd::initializeMainSender()});

    table.In<State::InitializeBackendService>()
        .On<Msg::BackendServiceInitialized>(State::checkingIsLaunchAfterUpdate(), {Cmd::checkIsLaunchAfterUpdate()});
}

void DeviceAndLanguage(AppTable& table) {
    // Both values are stored for later use. A launch after an update adds one command to the two
    // that every launch gets: setVentrelCache(true), sent well before CheckingVentrelCache asks
    // about the cache.
    table.In<State::CheckingIsLaunchAfterUpdate>()
        .On<Msg::LaunchAfterUpdateChecked>([](const Msg::LaunchAfterUpdateChecked& msg, GlobalModel& global) -> Transition {
            global.LaunchAfterUpdate = msg.isLaunchAfterUpdate;
            global.LastLaunchedVersion = msg.lastLaunchedVersion;
            std::vector commands{Cmd::fetchGuid(), Cmd::handelLaunchAfterUpdateFlag(msg.isLaunchAfterUpdate)};
            if (msg.isLaunchAfterUpdate) commands.push_back(Cmd::setVentrelCache(true));
            return {State::fetchingGuid(), commands};
        });

    table.In<State::FetchingGuid>()
        .On<Msg::GuidFetched>([](const Msg::GuidFetched& msg, GlobalModel& global) -> Transition {
            global.Guid = msg.guid;
            return {State::settingAnalyticsGuid(), {Cmd::setAnalyticsGuid()}};
        });

    // A plain link in the chain: the move sends one command, and the next state waits for its
    // answer. A command that never answers would hold start-up at that point, since no time limit
    // is set here.
    table.In<State::SettingAnalyticsGuid>()
        .On<Msg::AnalyticsGuidWasSet>(State::checkingAnotherApplications(), {Cmd::checkAnotherApps()});

    table.In<State::CheckingAnotherApplications>()
        .On<Msg::AnotherAppsChecked>(State::languageFetching(), {Cmd::fetchLanguage()});

    table.In<State::LanguageFetching>()
        .On<Msg::LanguageFetched>([](const Msg::LanguageFetched& msg, GlobalModel& global) -> Transition {
            // Stored before the move because localization, the audio database and the audio system
            // later read the language from the model, not from a message.
            global.SetLanguage(msg.lang);
            return {State::loadingLocalRemoteConfig(), {Cmd::loadRemoteConfig(), Cmd::handleLanguageChanged(msg.lang)}};
        });
}

void Configuration(AppTable& table) {
    // A failed load is no dead end: a configuration is generated instead, and both ways join in
    // migratingConfig.
    table.In<State::LoadingLocalRemoteConfig>()
        .On<Msg::LocalRemoteConfigLoaded>(migratingConfig<Msg::LocalRemoteConfigLoaded>)
        .On<Msg::LocalRemoteConfigLoadFail>(State::generatingLocalRemoteConfig(), {Cmd::generateRemoteConfig()});

    table.In<State::GeneratingLocalRemoteConfig>()
        .On<Msg::LocalRemoteConfigGenerated>(migratingConfig<Msg::LocalRemoteConfigGenerated>);

    table.In<State::MigrateLocalRemoteConfig>()
        .On<Msg::LocalRemoteConfigMigrated>([](const Msg::LocalRemoteConfigMigrated& msg, GlobalModel& global,
                                               const ILocalAssets& assets) -> Transition {
            // Replaces the configuration from before the migration, so that ClientSection reads
            // the migrated one from now on. The daily status is handled a second time after that.
            global.RemoteConfig = msg.remoteConfig;
            return {State::localAssetsHandling(), {
                Cmd::handleLocalAssetsAndForget(AppUpdater::ASSETS_FOR_APP_INITIALIZING, AssetsForHandling(assets)),
                Cmd::handleDailyStatus(),
            }};
        });
}

void TextsAndStoredFlags(AppTable& table) {
    // Here LocalAssetsStartHandle moves start-up on. FunnelNotRequired, GameIteratorStarting and
    // GameIteratorStarted ignore it, since by then other batches are being sent and nothing waits
    // for them.
    table.In<State::LocalAssetsHandling>()
        .On<Msg::LocalAssetsStartHandle>([](GlobalModel& global) -> Transition {
            return {State::initializingLocalizationSystem(), {Cmd::initializeLocalizationSystem(global.Language())}};
        });

    table.In<State::InitializingLocalizationSystem>()
        .On<Msg::LocalizationSystemInitialized>(State::tryingToSendFirstAppStart(), {Cmd::tryToSendFirstAppStart()});

    table.In<State::TryingToSendFirstAppStart>()
        .On<Msg::FirstAppStartWasSent>(handlingLastPushPayload<true>)
        .On<Msg::FirstAppStartSendingNotRequired>(handlingLastPushPayload<false>);

    table.In<State::HandlingLastPushPayload>()
        .On<Msg::LastPushPayloadHandled>(State::onboardingCompletedFlagReading(), {Cmd::readOnboardingCompletedFlag()});

    table.In<State::OnboardingCompletedFlagReading>()
        .On<Msg::OnboardingCompletedFlagWasRead>([](const Msg::OnboardingCompletedFlagWasRead& msg,
                                                    GlobalModel& global) -> Transition {
            // A restart does not come back to this state, so the saved flag is read once and the
            // model's copy serves from then on. AwaitingJingleInStartScene uses it to choose
            // between funnel and catalog.
            global.IsOnboardingFinishedAlready = msg.isCompleted;
            return {State::handlingDeepLink(), {Cmd::handleDeepLink()}};
        });
}

// A restart resumes here.
void ScenarioAndVersion(AppTable& table) {
    // Entered from OnboardingCompletedFlagReading on a first run and from Restarting later; both
    // send handleDeepLink with the move.
    table.In<State::HandlingDeepLink>()
        .On<Msg::DeepLinkHandled>(State::scenarioStarting(), {Cmd::startScenario()});

    // Restart is a rule of each state that can be left that way, not of a whole chapter, so a
    // state added here needs its own line for it.
    table.In<State::ScenarioStarting>()
        .On<Msg::ScenarioStarted>([](GlobalModel& global) -> Transition {
            return {State::audioDatabaseInitializing(),
                    {Cmd::initializeAudioDatabase(global.Language()), Cmd::sendAnalyticsSessionInfo()}};
        })
        .On<Msg::Restart>(restarting);

    table.In<State::AudioDatabaseInitializing>()
        .On<Msg::AudioDatabaseInitialized>(State::versionChecking(), {Cmd::checkVersionSupported()})
        .On<Msg::Restart>(restarting);

    // Both outcomes write the flag, so a restart that checks again replaces the earlier answer.
    // Only a supported version goes on to the account; the other stops in VersionNotSupported.
    table.In<State::VersionChecking>()
        .On<Msg::VersionCheckSupported>([](GlobalModel& global) -> Transition {
            global.IsVersionSupported = true;
            return {State::checkingVentrelCache(), {Cmd::checkVentrelCache()}};
        })
        .On<Msg::VersionCheckNotSupported>([](GlobalModel& global) -> Transition {
            global.IsVersionSupported = false;
            return {State::versionNotSupported(), {Cmd::setUserId(global.CurrentVentrel.Uid), Cmd::showVersionNotSupported()}};
        })
        .On<Msg::Restart>(restarting);

    // Ignore names a message that may still arrive and should change nothing, which sets it apart
    // from one the state does not expect.
    table.In<State::VersionNotSupported>()
        .Ignore<Msg::VersionNotSupported>()
        .On<Msg::Restart>(restarting);
}

// Whatever is missing here, start-up goes on with the default user.
void Account(AppTable& table) {
    table.In<State::CheckingVentrelCache>()
        .On<Msg::VentrelCacheChecked>([](const Msg::VentrelCacheChecked& msg, GlobalModel& global) -> Transition {
            // Without a cache, three states are skipped: GettingCurrentVentrel, FetchingServerUser
            // and UpdatingConfigAfterUserFetching.
            if (!msg.exists) return settingUpAudioConfig(global);
            return {State::gettingCurrentVentrel(), {Cmd::getCurrentVentrel()}};
        })
        .On<Msg::Restart>(restarting);

    table.In<State::GettingCurrentVentrel>()
        .On<Msg::MiroskVentrelReceived>([](const Msg::MiroskVentrelReceived& msg, GlobalModel& global) -> Transition {
            // Stored even if it does not exist, so that no ventrel from an earlier run stays in
            // the model.
            global.CurrentVentrel = msg.ventrel;
            if (!msg.ventrel.Exists) return settingUpAudioConfig(global);
            return {State::fetchingServerUser(),
                    {Cmd::handleVentrelChanged(msg.ventrel), Cmd::pelnorSubscribe(), Cmd::fetchServerUser()}};
        })
        .On<Msg::Restart>(restarting);

    // On success the configuration is updated before the audio is set up, because
    // settingUpAudioConfig reads its client section. On failure the model keeps the user it had,
    // and the update is skipped.
    table.In<State::FetchingServerUser>()
        .On<Msg::ServerUserFetchSuccess>([](const Msg::ServerUserFetchSuccess& msg, GlobalModel& global) -> Transition {
            global.User = msg.user;
            return {State::updatingConfigAfterUserFetching(), {
                Cmd::updateConfigFromPersisted("MVU: FetchingServerUser.ServerUserFetchSuccess"),
                Cmd::setFeatureFlags(FeatureFlagsData::CreateFrom(msg.user.Experiments)),
            }};
        })
        .On<Msg::ServerUserFetchFail>(settingUpAudioConfig)
        .On<Msg::Restart>(restarting);

    // Here RemoteConfigApplied moves start-up on. Several later states ignore it, so a
    // configuration applied while they wait does not disturb their step.
    table.In<State::UpdatingConfigAfterUserFetching>()
        .On<Msg::RemoteConfigApplied>(settingUpAudioConfig)
        .On<Msg::Restart>(restarting);
}

void Content(AppTable& table) {
    table.In<State::SettingUpAudioConfig>()
        .On<Msg::AudioConfigSettedUp>([](GlobalModel& global) -> Transition {
            // Read after the account chapter, so a configuration updated for the user decides
            // whether the cache is cleared. Both ways go on to loadingAddressablesConfigs.
            if (!ClientSection(global).ClearAddressablesCache) return loadingAddressablesConfigs(global);
            return {State::clearAddressablesCache(), {Cmd::clearAddressablesCache()}};
        })
        .Ignore<Msg::RemoteConfigApplied>()
        .On<Msg::Restart>(restarting);

    table.In<State::ClearAddressablesCache>()
        .On<Msg::AddressablesCacheCleared>(loadingAddressablesConfigs)
        .Ignore<Msg::RemoteConfigApplied>()
        .On<Msg::Restart>(restarting);

    table.In<State::LoadAddressablesConfigs>()
        .On<Msg::AddressablesConfigsLoaded>(State::migratingGameData(), {Cmd::migrateGameData()})
        .On<Msg::LoadingAddressablesConfigsFailed>(State::loadingAddressablesConfigsFailed())
        .Ignore<Msg::RemoteConfigApplied>()
        .On<Msg::Restart>(restarting);

    // States like this one, for a failure or a cancelled load, send no command and name Restart
    // alone. A late answer from the stopped run therefore cannot move start-up on.
    table.In<State::LoadingAddressablesConfigsFailed>()
        .On<Msg::Restart>(restarting);

    // Migrated or not required, the next step is the same; the two messages stay apart only as
    // answers of the command.
    table.In<State::MigratingGameData>()
        .On<Msg::GameDataMigrationComplete>(loadingWebGlGameConfig)
        .On<Msg::GameDataMigrationNotRequired>(loadingWebGlGameConfig)
        .Ignore<Msg::RemoteConfigApplied>()
        .On<Msg::Restart>(restarting);

    table.In<State::LoadingWebGlGameConfig>()
        .On<Msg::WebGLGameConfigLoaded>(waitingBeforeFunnel)
        .On<Msg::LoadingWebGLGameConfigCanceled>(State::loadingWebGLGameConfigCancelled())
        .Ignore<Msg::RemoteConfigApplied>()
        .On<Msg::Restart>(restarting);

    table.In<State::LoadingWebGLGameConfigCancelled>()
        .On<Msg::Restart>(restarting);
}

void FunnelOrNot(AppTable& table) {
    // Closing the messenger runs the test again instead of going straight on to the jingle.
    table.In<State::WaitingForMessengerClosedBeforeFunnel>()
        .On<Msg::MessengerClosed>(waitingBeforeFunnel)
        .On<Msg::Restart>(restarting);

    table.In<State::AwaitingJingleInStartScene>()
        .On<Msg::JingleCompleted>([](GlobalModel& global, const ILocalAssets& assets) -> Transition {
            // The funnel runs if it was never finished or was reopened. Finished and not reopened
            // gives false || false, so it is passed by; finished but reopened gives false || true,
            // so it runs again.
            if (!global.IsOnboardingFinishedAlready || global.FunnelReopened)
                return {State::preparingToLaunchFunnel(), {Cmd::prepareToLaunchFunnel(Loading(global))}};
            // Of these four commands, only loadClientConfigData has an answer that
            // FunnelNotRequired waits for.
            return {State::funnelNotRequired(), {
                Cmd::handleLocalAssetsAndForget(AppUpdater::ASSETS_FOR_FUNNEL_NOT_REQUIRED, {assets.WebGLGameWrapperAssetInfo()}),
                Cmd::loadClientConfigData(Loading(global)),
                Cmd::initOnboardingContext(),
                Cmd::logCheckpoint("FunnelNotRequired"),
            }};
        })
        .On<Msg::CheckingJingleFailed>(State::checkingJingleFailed())
        .Ignore<Msg::RemoteConfigApplied>()
        .On<Msg::Restart>(restarting);

    table.In<State::CheckingJingleFailed>()
        .On<Msg::Restart>(restarting);

    table.In<State::FunnelNotRequired>()
        .On<Msg::ClientConfigDataLoaded>(preparingToLaunchTileCatalog)
        .On<Msg::ClientConfigDataLoadingCancelled>(State::clientConfigDataLoadingCancelled())
        .Ignore<Msg::LocalAssetsStartHandle>()
        .On<Msg::Restart>(restarting);

    table.In<State::ClientConfigDataLoadingCancelled>()
        .On<Msg::Restart>(restarting);
}

void Funnel(AppTable& table) {
    // The three commands go out as one queue, so the start screen is asked to hide before the
    // funnel runs, and the checkpoint is logged last.
    table.In<State::PreparingToLaunchFunnel>()
        .On<Msg::PreparingToLaunchFunnelComplete>(State::inFunnel(), {
            Cmd::applyQueueWithPauseBetween({Cmd::hideStartScreen(), Cmd::runFunnel(), Cmd::logCheckpoint("InFunnel")}),
        })
        .On<Msg::PreparingToLaunchFunnelCanceled>(State::preparingToLaunchFunnelCanceled())
        .On<Msg::Restart>(restarting);

    table.In<State::PreparingToLaunchFunnelCanceled>()
        .On<Msg::Restart>(restarting);

    // The funnel may ask for the server user while it runs. Its two callbacks travel in the next
    // state, because the answer to fetchServerUser does not carry them.
    table.In<State::InFunnel>()
        .On<Msg::FetchServerUserInFunnel>([](const Msg::FetchServerUserInFunnel& msg) -> Transition {
            return {State::fetchingServerUserInFunnel(msg.onUserFetchedSuccess, msg.onUserFetchedFail), {Cmd::fetchServerUser()}};
        })
        .On<Msg::FunnelSuccessCompleted>(preparingToLaunchTileCatalog)
        .On<Msg::SetRestartOnAppFocus>(restartOnNextFocus)
        .On<Msg::Restart>(restarting);

    // The same answers as in FetchingServerUser, but here they lead back to the funnel. The move
    // names no commands, so runFunnel is not sent a second time; the matching callback is handed
    // over as afterwards instead. On success the user is already in the model by then, on failure
    // the old one stays.
    table.In<State::FetchingServerUserInFunnel>()
        .On<Msg::ServerUserFetchSuccess>([](const Msg::ServerUserFetchSuccess& msg,
                                            const State::FetchingServerUserInFunnel& state, GlobalModel& global) -> Transition {
            global.User = msg.user;
            return {.next = State::inFunnel(), .afterwards = state.onUserFetchedSuccess};
        })
        .On<Msg::ServerUserFetchFail>([](const State::FetchingServerUserInFunnel& state) -> Transition {
            return {.next = State::inFunnel(), .afterwards = state.onUserFetchedFail};
        });
}

void Catalog(AppTable& table) {
    table.In<State::PreparingToLaunchTileCatalog>()
        .On<Msg::CatalogPrepared>([](GlobalModel& global) -> Transition {
            return {State::awaitCloudSquidexRootDirectoryHandling(),
                    {Cmd::awaitCloudSquidexRootDirectoryHandling(Loading(global))}};
        })
        .On<Msg::Restart>(restarting);

    table.In<State::AwaitCloudSquidexRootDirectoryHandling>()
        .On<Msg::CloudSquidexRootDirectoryHandlingSuccess>([](GlobalModel& global) -> Transition {
            // The language is read from the model at this point, and the Cancellation of the
            // loading goes along with it.
            return {State::preparingAudioSystem(), {Cmd::prepareAudioSystem(global.Language(), Loading(global))}};
        })
        .On<Msg::CloudSquidexRootDirectoryHandlingError>(State::cloudSquidexRootDirectoryHandlingError())
        .On<Msg::CloudSquidexRootDirectoryHandlingCanceled>(State::cloudSquidexRootDirectoryHandlingCanceled())
        .On<Msg::Restart>(restarting);

    table.In<State::CloudSquidexRootDirectoryHandlingError>()
        .On<Msg::Restart>(restarting);

    table.In<State::CloudSquidexRootDirectoryHandlingCanceled>()
        .On<Msg::Restart>(restarting);

    table.In<State::PreparingAudioSystem>()
        .On<Msg::AudioSystemPrepared>([](GlobalModel& global) -> Transition {
            // Both sets are needed. If the model holds only one of them, the difficulty of all
            // games is initialized first; with both, that state is skipped.
            if (global.DifficultyOfGames && global.DefaultDifficultyOfGames) return waitingBeforeGameIterator(global);
            return {State::initDifficultyOfAllGames(), {Cmd::initDifficultyOfAllGames()}};
        })
        .On<Msg::Restart>(restarting);

    table.In<State::InitDifficultyOfAllGames>()
        .On<Msg::AllGamesDifficultyInited>(waitingBeforeGameIterator)
        .On<Msg::Restart>(restarting);
}

void HandOverToTheGameSessionLoop(AppTable& table) {
    table.In<State::WaitingForMessengerClosedBeforeGameIterator>()
        .On<Msg::MessengerClosed>(waitingBeforeGameIterator)
        .On<Msg::Restart>(restarting);

    // The start screen stays until the jingle has completed. The game iterator is asked to start
    // before the screen is hidden, and the next state waits for its GameIteratorStarted.
    table.In<State::WaitingForJingleCompletedBeforeGameIterator>()
        .On<Msg::JingleCompleted>(State::gameIteratorStarting(),
                                  {Cmd::startGameIterator(), Cmd::hideStartScreen(), Cmd::initializeMeta()})
        .On<Msg::Restart>(restarting);

    table.In<State::GameIteratorStarting>()
        .On<Msg::GameIteratorStarted>(State::gameIteratorStarted())
        .On<Msg::TileCatalogInitialized>(handleCatalogAssetsOnce)
        .Ignore<Msg::LocalAssetsStartHandle>()
        .On<Msg::Restart>(restarting);

    // The resting state of a finished start-up. It repeats the catalog rule for a
    // TileCatalogInitialized that comes only after GameIteratorStarted.
    table.In<State::GameIteratorStarted>()
        .On<Msg::TileCatalogInitialized>(handleCatalogAssetsOnce)
        .On<Msg::SetRestartOnAppFocus>(restartOnNextFocus)
        .Ignore<Msg::LocalAssetsStartHandle>()
        .On<Msg::Restart>(restarting);
}

void StartingOver(AppTable& table) {
    // The restart waits until the token has been dropped, then takes the same path as any other.
    table.In<State::MiroskTokenDropping>()
        .On<Msg::MiroskTokenDropped>(restarting);

    // The first run showed the loading screen along with the secrets, a step that a restart does
    // not repeat, so it is shown again here.
    table.In<State::Restarting>()
        .On<Msg::Restarted>(State::handlingDeepLink(), {Cmd::handleDeepLink(), Cmd::showLoadingScreen()});

    table.In<State::AssertionFailed>()
        .On<Msg::Restart>(restarting);

    // ScenarioStarted and JingleCompleted may still come from steps under way when this state was
    // entered; ignoring them keeps start-up stopped until a Restart.
    table.In<State::TokenDropsLimitError>()
        .Ignore<Msg::ScenarioStarted>()
        .Ignore<Msg::JingleCompleted>()
        .On<Msg::Restart>(restarting);
}

// clang-format on

AppTable MakeTable() {
    // Each chapter adds the rules of its own states to the one table. A new chapter has to be
    // called here, or its states have no rules.
    AppTable table;
    AddGlobalMessages(table);
    SecretsAndServices(table);
    DeviceAndLanguage(table);
    Configuration(table);
    TextsAndStoredFlags(table);
    ScenarioAndVersion(table);
    Account(table);
    Content(table);
    FunnelOrNot(table);
    Funnel(table);
    Catalog(table);
    HandOverToTheGameSessionLoop(table);
    StartingOver(table);
    return table;
}

}

const AppTable& AppRules() {
    // Built on the first call and shared, unchanged, by all later ones; the language guarantees
    // that it is initialized only once.
    static const AppTable table = MakeTable();
    return table;
}

}
