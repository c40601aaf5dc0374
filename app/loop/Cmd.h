// Everything that the app loop can ask the rest of the app to do. An executor that has an answer sends it as a message.
#pragma once
#include "app/loop/Msg.h"
#include "app/records/AssetInfo.h"

namespace app {

// clang-format off
#define APP_COMMANDS(CASE) \
    /* Carrying others: one command a frame; a message a frame later */ \
    CASE(ApplyQueueWithPauseBetween, applyQueueWithPauseBetween, (std::vector<Cmd>, queue)) \
    CASE(SendMessage, sendMessage, (Msg, msg)) \
    \
    /* The initialisation queue */ \
    CASE(InitializeHardwareAnalytics, initializeHardwareAnalytics) \
    CASE(InitializeAnalytics, initializeAnalytics) \
    CASE(InitializeLinker, initializeLinker) \
    CASE(InitializePushNotificationManager, initializePushNotificationManager) \
    CASE(InitializeAppUtils, initializeAppUtils) \
    CASE(InjectNetworkDependencies, injectNetworkDependencies) \
    CASE(CancelOneTimeNotifications, cancelOneTimeNotifications) \
    CASE(InitializeDebugMask, initializeDebugMask) \
    CASE(InitializeFirebase, initializeFirebase) \
    CASE(InitializeCrashlytics, initializeCrashlytics) \
    CASE(InitializeMiroskAuth, initializeMiroskAuth) \
    CASE(CacheAppHelper, cacheAppHelper) \
    CASE(SetScreenTimeoutNeverSleep, setScreenTimeoutNeverSleep) \
    CASE(InitializeThreadManager, initializeThreadManager) \
    CASE(InitializeIntegrationFramework, initializeIntegrationFramework) \
    CASE(InitializeTimer, initializeTimer) \
    CASE(PelnorInitialize, pelnorInitialize) \
    \
    /* Steps, whose answer start-up waits for; a restart cancels the `cts` of the long ones */ \
    CASE(InitializeSecrets, initializeSecrets) \
    CASE(InitializeBackendService, initializeBackendService) \
    CASE(CheckIsLaunchAfterUpdate, checkIsLaunchAfterUpdate) \
    CASE(FetchGuid, fetchGuid) \
    CASE(SetAnalyticsGuid, setAnalyticsGuid) \
    CASE(CheckAnotherApps, checkAnotherApps) \
    CASE(FetchLanguage, fetchLanguage) \
    CASE(LoadRemoteConfig, loadRemoteConfig) \
    CASE(GenerateRemoteConfig, generateRemoteConfig) \
    CASE(MigrateLocalRemoteConfig, migrateLocalRemoteConfig) \
    CASE(HandleLocalAssetsAndForget, handleLocalAssetsAndForget, (std::string, tag), (std::vector<AssetInfo>, assetInfos)) \
    CASE(InitializeLocalizationSystem, initializeLocalizationSystem, (Language, language)) \
    CASE(TryToSendFirstAppStart, tryToSendFirstAppStart) \
    CASE(HandleLastPushPayload, handleLastPushPayload) \
    CASE(ReadOnboardingCompletedFlag, readOnboardingCompletedFlag) \
    CASE(HandleDeepLink, handleDeepLink) \
    CASE(StartScenario, startScenario) \
    CASE(InitializeAudioDatabase, initializeAudioDatabase, (Language, language)) \
    CASE(CheckVersionSupported, checkVersionSupported) \
    CASE(CheckVentrelCache, checkVentrelCache) \
    CASE(GetCurrentVentrel, getCurrentVentrel) \
    CASE(FetchServerUser, fetchServerUser) \
    CASE(UpdateConfigFromPersisted, updateConfigFromPersisted, (std::string, reason)) \
    CASE(SetupAudioConfig, setupAudioConfig, (TextMap, localizedAudioConfig)) \
    CASE(ClearAddressablesCache, clearAddressablesCache) \
    CASE(LoadAddressablesConfigs, loadAddressablesConfigs, (std::vector<std::string>, addressablesConfigsUrls)) \
    CASE(MigrateGameData, migrateGameData) \
    CASE(LoadWebGlGameConfig, loadWebGlGameConfig, (engine::Cancellation, cts)) \
    CASE(CheckJingleInStartScene, checkJingleInStartScene) \
    CASE(PrepareToLaunchFunnel, prepareToLaunchFunnel, (engine::Cancellation, cts)) \
    CASE(RunFunnel, runFunnel) \
    CASE(LoadClientConfigData, loadClientConfigData, (engine::Cancellation, cts)) \
    CASE(PrepareCatalog, prepareCatalog) \
    CASE(AwaitCloudSquidexRootDirectoryHandling, awaitCloudSquidexRootDirectoryHandling, (engine::Cancellation, cts)) \
    CASE(PrepareAudioSystem, prepareAudioSystem, (Language, language), (engine::Cancellation, cts)) \
    CASE(InitDifficultyOfAllGames, initDifficultyOfAllGames) \
    CASE(AwaitJingleCompleted, awaitJingleCompleted) \
    CASE(StartGameIterator, startGameIterator) \
    CASE(DropAmToken, dropAmToken) \
    CASE(Restart, restart, (engine::Cancellation, cts)) \
    \
    /* The screen */ \
    CASE(ShowLoadingScreen, showLoadingScreen) \
    CASE(HideStartScreen, hideStartScreen) \
    CASE(ShowVersionNotSupported, showVersionNotSupported) \
    CASE(ShowTimerWidget, showTimerWidget, (engine::Ref<engine::Camera>, camera)) \
    CASE(HideTimerWidget, hideTimerWidget) \
    \
    /* The account */ \
    CASE(HandleUserUpdated, handleUserUpdated) \
    CASE(HandleVentrelChanged, handleVentrelChanged, (AMCurrentVentrel, ventrel)) \
    CASE(SetVentrelCache, setVentrelCache, (bool, exists)) \
    CASE(SendMiroskAuthStatus, sendMiroskAuthStatus, (std::string, authStatus)) \
    CASE(PelnorSubscribe, pelnorSubscribe) \
    CASE(PelnorUnsubscribe, pelnorUnsubscribe, (AMCurrentVentrel, ventrel)) \
    CASE(InitializeMainSender, initializeMainSender) \
    CASE(CancelAllCommands, cancelAllCommands) \
    \
    /* Settings and progress */ \
    CASE(HandelLaunchAfterUpdateFlag, handelLaunchAfterUpdateFlag, (bool, isLaunchAfterUpdate)) \
    CASE(HandleLanguageChanged, handleLanguageChanged, (Language, language)) \
    CASE(HandleRemoteConfigUpdated, handleRemoteConfigUpdated) \
    CASE(HandleDailyStatus, handleDailyStatus) \
    CASE(SetFeatureFlags, setFeatureFlags, (FeatureFlagsData, featureFlagsData)) \
    CASE(InitOnboardingContext, initOnboardingContext) \
    CASE(SaveFunnelCompleteFlag, saveFunnelCompleteFlag) \
    CASE(InitializeMeta, initializeMeta) \
    CASE(UpdateTotalGameDifficultyInChild, updateTotalGameDifficultyInChild, (std::string, difficulty)) \
    CASE(SaveLaunchedGameLevelCompletedFlag, saveLaunchedGameLevelCompletedFlag, (bool, flag)) \
    \
    /* Analytics */ \
    CASE(SetUserId, setUserId, (std::int64_t, id)) \
    CASE(SetCrashlyticsUserId, setCrashlyticsUserId, (std::string, userId)) \
    CASE(AnalyticsUpdateMiroskId, analyticsUpdateMiroskId, (std::int64_t, miroskId)) \
    CASE(SendAnalyticsSessionInfo, sendAnalyticsSessionInfo) \
    CASE(LogCheckpoint, logCheckpoint, (std::string, label))
// clang-format on

FAMILY(Cmd, "Headers.App.mvu.Cmd", APP_COMMANDS);

}
