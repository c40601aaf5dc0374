// The states of the app loop, in the order in which start-up passes them. AppTable.cpp has the rules of each.
#pragma once
#include "app/loop/Family.h"

namespace app {

// clang-format off
#define APP_STATES(CASE) \
    /* Once in a process */ \
    CASE(None, none) \
    CASE(SecretsInitializing, secretsInitializing) \
    CASE(AppInitializing, appInitializing) \
    CASE(InitializeBackendService, initializeBackendService) \
    CASE(CheckingIsLaunchAfterUpdate, checkingIsLaunchAfterUpdate) \
    CASE(FetchingGuid, fetchingGuid) \
    CASE(SettingAnalyticsGuid, settingAnalyticsGuid) \
    CASE(CheckingAnotherApplications, checkingAnotherApplications) \
    CASE(LanguageFetching, languageFetching) \
    CASE(LoadingLocalRemoteConfig, loadingLocalRemoteConfig) \
    CASE(GeneratingLocalRemoteConfig, generatingLocalRemoteConfig) \
    CASE(MigrateLocalRemoteConfig, migrateLocalRemoteConfig) \
    CASE(LocalAssetsHandling, localAssetsHandling) \
    CASE(InitializingLocalizationSystem, initializingLocalizationSystem) \
    CASE(TryingToSendFirstAppStart, tryingToSendFirstAppStart) \
    CASE(HandlingLastPushPayload, handlingLastPushPayload) \
    CASE(OnboardingCompletedFlagReading, onboardingCompletedFlagReading) \
    \
    /* Again after every restart */ \
    CASE(HandlingDeepLink, handlingDeepLink) \
    CASE(ScenarioStarting, scenarioStarting) \
    CASE(AudioDatabaseInitializing, audioDatabaseInitializing) \
    CASE(VersionChecking, versionChecking) \
    CASE(CheckingVentrelCache, checkingVentrelCache) \
    CASE(GettingCurrentVentrel, gettingCurrentVentrel) \
    CASE(FetchingServerUser, fetchingServerUser) \
    CASE(UpdatingConfigAfterUserFetching, updatingConfigAfterUserFetching) \
    CASE(SettingUpAudioConfig, settingUpAudioConfig) \
    CASE(ClearAddressablesCache, clearAddressablesCache) \
    CASE(LoadAddressablesConfigs, loadAddressablesConfigs) \
    CASE(MigratingGameData, migratingGameData) \
    CASE(LoadingWebGlGameConfig, loadingWebGlGameConfig) \
    CASE(WaitingForMessengerClosedBeforeFunnel, waitingForMessengerClosedBeforeFunnel) \
    CASE(AwaitingJingleInStartScene, awaitingJingleInStartScene) \
    \
    /* Through the onboarding funnel, or past it */ \
    CASE(PreparingToLaunchFunnel, preparingToLaunchFunnel) \
    CASE(InFunnel, inFunnel) \
    CASE(FetchingServerUserInFunnel, fetchingServerUserInFunnel, \
         (std::function<void()>, onUserFetchedSuccess), (std::function<void()>, onUserFetchedFail)) \
    CASE(FunnelNotRequired, funnelNotRequired) \
    \
    /* To the catalog; the app spends its life in the last of these */ \
    CASE(PreparingToLaunchTileCatalog, preparingToLaunchTileCatalog) \
    CASE(AwaitCloudSquidexRootDirectoryHandling, awaitCloudSquidexRootDirectoryHandling) \
    CASE(PreparingAudioSystem, preparingAudioSystem) \
    CASE(InitDifficultyOfAllGames, initDifficultyOfAllGames) \
    CASE(WaitingForMessengerClosedBeforeGameIterator, waitingForMessengerClosedBeforeGameIterator) \
    CASE(WaitingForJingleCompletedBeforeGameIterator, waitingForJingleCompletedBeforeGameIterator) \
    CASE(GameIteratorStarting, gameIteratorStarting) \
    CASE(GameIteratorStarted, gameIteratorStarted) \
    \
    /* Starting over */ \
    CASE(MiroskTokenDropping, miroskTokenDropping) \
    CASE(Restarting, restarting) \
    \
    /* Stopped until a restart */ \
    CASE(VersionNotSupported, versionNotSupported) \
    CASE(LoadingWebGLGameConfigCancelled, loadingWebGLGameConfigCancelled) \
    CASE(CheckingJingleFailed, checkingJingleFailed) \
    CASE(PreparingToLaunchFunnelCanceled, preparingToLaunchFunnelCanceled) \
    CASE(ClientConfigDataLoadingCancelled, clientConfigDataLoadingCancelled) \
    CASE(CloudSquidexRootDirectoryHandlingError, cloudSquidexRootDirectoryHandlingError) \
    CASE(CloudSquidexRootDirectoryHandlingCanceled, cloudSquidexRootDirectoryHandlingCanceled) \
    CASE(LoadingAddressablesConfigsFailed, loadingAddressablesConfigsFailed) \
    CASE(AssertionFailed, assertionFailed) \
    \
    /* Stopped for good, or until the secrets are asked for again */ \
    CASE(TokenDropsLimitError, tokenDropsLimitError) \
    CASE(SecretsInitializeFailed, secretsInitializeFailed)
// clang-format on

FAMILY(AppModel, "Headers.App.mvu.AppModel", APP_STATES);

}
