// Everything that can be told to the app loop, and Msgs, which tells it: `msgs.updateUser(user)`. Main thread only.
#pragma once
#include "app/config/FeatureFlagsService.h"
#include "app/loop/Family.h"
#include "app/loop/GlobalModel.h"
#include "engine/flow/Ref.h"

namespace engine {
// Declaring the class is enough here: the ShowTimerWidget message holds the camera through an
// engine::Ref and uses none of its members, so this widely included header need not pull in the
// camera's own.
class Camera;
}

namespace app {

using SharedRemoteConfig = std::shared_ptr<const RemoteConfig>;
using TextMap = std::map<std::string, std::string>;
using DifficultyByAge = std::map<AgeCategoryV2_0, std::string>;

// clang-format off
#define APP_MESSAGES(CASE) \
    /* Never sent: stands for no message where the first state is reported */ \
    CASE(None, none) \
    \
    /* The answers of the steps of start-up */ \
    CASE(InitializeSecrets, initializeSecrets) \
    CASE(SecretsInitialized, secretsInitialized) \
    CASE(SecretsInitializeFailed, secretsInitializeFailed) \
    CASE(AppInitialized, appInitialized) \
    CASE(BackendServiceInitialized, backendServiceInitialized) \
    CASE(LaunchAfterUpdateChecked, launchAfterUpdateChecked, (bool, isLaunchAfterUpdate), (std::string, lastLaunchedVersion)) \
    CASE(GuidFetched, guidFetched, (std::string, guid)) \
    CASE(AnalyticsGuidWasSet, analyticsGuidWasSet) \
    CASE(AnotherAppsChecked, anotherAppsChecked) \
    CASE(LanguageFetched, languageFetched, (Language, lang)) \
    CASE(LocalRemoteConfigLoaded, localRemoteConfigLoaded, (SharedRemoteConfig, remoteConfig)) \
    CASE(LocalRemoteConfigLoadFail, localRemoteConfigLoadFail) \
    CASE(LocalRemoteConfigGenerated, localRemoteConfigGenerated, (SharedRemoteConfig, remoteConfig)) \
    CASE(LocalRemoteConfigMigrated, localRemoteConfigMigrated, (SharedRemoteConfig, remoteConfig)) \
    CASE(LocalAssetsStartHandle, localAssetsStartHandle, (std::string, tag)) \
    CASE(LocalizationSystemInitialized, localizationSystemInitialized) \
    CASE(FirstAppStartWasSent, firstAppStartWasSent) \
    CASE(FirstAppStartSendingNotRequired, firstAppStartSendingNotRequired) \
    CASE(LastPushPayloadHandled, lastPushPayloadHandled) \
    CASE(OnboardingCompletedFlagWasRead, onboardingCompletedFlagWasRead, (bool, isCompleted)) \
    CASE(DeepLinkHandled, deepLinkHandled) \
    CASE(ScenarioStarted, scenarioStarted) \
    CASE(AudioDatabaseInitialized, audioDatabaseInitialized) \
    CASE(VersionCheckSupported, versionCheckSupported) \
    CASE(VersionCheckNotSupported, versionCheckNotSupported) \
    CASE(VentrelCacheChecked, ventrelCacheChecked, (bool, exists)) \
    CASE(MiroskVentrelReceived, miroskVentrelReceived, (AMCurrentVentrel, ventrel)) \
    CASE(ServerUserFetchSuccess, serverUserFetchSuccess, (User, user)) \
    CASE(ServerUserFetchFail, serverUserFetchFail) \
    CASE(RemoteConfigApplied, remoteConfigApplied) \
    CASE(AudioConfigSettedUp, audioConfigSettedUp) \
    CASE(AddressablesCacheCleared, addressablesCacheCleared) \
    CASE(AddressablesConfigsLoaded, addressablesConfigsLoaded) \
    CASE(LoadingAddressablesConfigsFailed, loadingAddressablesConfigsFailed) \
    CASE(GameDataMigrationComplete, gameDataMigrationComplete) \
    CASE(GameDataMigrationNotRequired, gameDataMigrationNotRequired) \
    CASE(WebGLGameConfigLoaded, webGLGameConfigLoaded) \
    CASE(LoadingWebGLGameConfigCanceled, loadingWebGLGameConfigCanceled) \
    CASE(JingleCompleted, jingleCompleted) \
    CASE(CheckingJingleFailed, checkingJingleFailed) \
    CASE(PreparingToLaunchFunnelComplete, preparingToLaunchFunnelComplete) \
    CASE(PreparingToLaunchFunnelCanceled, preparingToLaunchFunnelCanceled) \
    CASE(FetchServerUserInFunnel, fetchServerUserInFunnel, \
         (std::function<void()>, onUserFetchedSuccess), (std::function<void()>, onUserFetchedFail)) \
    CASE(FunnelSuccessCompleted, funnelSuccessCompleted) \
    CASE(ClientConfigDataLoaded, clientConfigDataLoaded) \
    CASE(ClientConfigDataLoadingCancelled, clientConfigDataLoadingCancelled) \
    CASE(CatalogPrepared, catalogPrepared) \
    CASE(CloudSquidexRootDirectoryHandlingSuccess, cloudSquidexRootDirectoryHandlingSuccess) \
    CASE(CloudSquidexRootDirectoryHandlingError, cloudSquidexRootDirectoryHandlingError) \
    CASE(CloudSquidexRootDirectoryHandlingCanceled, cloudSquidexRootDirectoryHandlingCanceled) \
    CASE(AudioSystemPrepared, audioSystemPrepared) \
    CASE(GameIteratorStarted, gameIteratorStarted) \
    CASE(TileCatalogInitialized, tileCatalogInitialized) \
    \
    /* Starting over */ \
    CASE(SetRestartOnAppFocus, setRestartOnAppFocus) \
    CASE(Restart, restart) \
    CASE(Restarted, restarted) \
    CASE(MiroskTokenDropped, miroskTokenDropped, (bool, dropSuccess)) \
    \
    /* Handled in every state */ \
    CASE(AssertFail, assertFail) \
    CASE(VersionNotSupported, versionNotSupported) \
    CASE(ForceDropMiroskTokenAndRestart, forceDropMiroskTokenAndRestart) \
    CASE(MessengerOpened, messengerOpened) \
    CASE(MessengerClosed, messengerClosed) \
    CASE(UpdateUser, updateUser, (User, user)) \
    CASE(UpdateCurrentMiroskVentrel, updateCurrentMiroskVentrel, (AMCurrentVentrel, ventrel)) \
    CASE(DropUserToDefault, dropUserToDefault) \
    CASE(UpdateLanguage, updateLanguage, (Language, lang)) \
    CASE(SetOnboardingCompleted, setOnboardingCompleted) \
    CASE(ReopenFunnel, reopenFunnel) \
    CASE(RemoteConfigUpdated, remoteConfigUpdated, (SharedRemoteConfig, remoteConfig)) \
    CASE(SetFeatureFlags, setFeatureFlags, (FeatureFlagsData, featureFlagsData)) \
    CASE(RunCountChanged, runCountChanged, (int, runCount)) \
    CASE(UpdateDeepLinkData, updateDeepLinkData, (TextMap, data)) \
    CASE(RunningGameDeepLinkHandled, runningGameDeepLinkHandled) \
    CASE(UpdateGamesDifficulty, updateGamesDifficulty, \
         (std::optional<TextMap>, value), (std::optional<DifficultyByAge>, defaultGamesDifficulty)) \
    CASE(UpdateGameDifficulty, updateGameDifficulty, (std::string, gameId), (std::string, difficulty)) \
    CASE(SetAllGamesDifficulty, setAllGamesDifficulty, (TextMap, difficultyOfGames), (std::string, difficulty)) \
    CASE(AllGamesDifficultyInited, allGamesDifficultyInited) \
    CASE(SetWebGameInfo, setWebGameInfo, (std::optional<WebGameInfo>, webGameInfo)) \
    CASE(ExitFromGame, exitFromGame, (bool, levelComplete)) \
    CASE(ReinitializeMeta, reinitializeMeta) \
    CASE(ShowTimerWidget, showTimerWidget, (engine::Ref<engine::Camera>, camera)) \
    CASE(HideTimerWidget, hideTimerWidget)
// clang-format on

FAMILY(Msg, "Headers.App.mvu.Msg", APP_MESSAGES);
// Must follow FAMILY, as the sender's methods build values of Msg by name. For GuidFetched the
// list yields `void guidFetched(std::string guid) const`, which moves the text into
// `Msg::guidFetched` and passes the record to Send. A new message is thus one more CASE in the
// list, which gives it the struct, the label, the factory and this method together. Labels are
// numbered by their place in the list, so inserting a case shifts the Index of those after it.
// TextMap and DifficultyByAge exist because a bare comma inside a map type would split the macro's
// field.
SENDER(Msgs, APP_MESSAGES);

}
