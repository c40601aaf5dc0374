/*
 * Picks, by the command's kind alone, a message that can stand for the executor's answer, without
 * carrying the command out. The reply is built from the command itself, as for SendMessage, from
 * the global model, as for the language and the remote config, or from constants such as an empty
 * guid. Nothing is sent here: the caller gets the message, or an empty optional when there is none
 * to send.
 */
#include "app/loop/NeutralReply.h"

namespace app {

std::optional<Msg> NeutralReply(const Cmd& command, IGlobalModel& global) {
    using enum Cmd::Case;
    // The labels are enumerators brought in by using enum, so the payload types still need their
    // Cmd:: prefix. As gives a pointer that is dereferenced without a check, so it belongs only
    // under the label of the same kind.
    switch (command.Kind()) {
    case SendMessage: return command.As<Cmd::SendMessage>()->msg;
    case InitializeBackendService: return Msg::backendServiceInitialized();
    case CheckIsLaunchAfterUpdate: return Msg::launchAfterUpdateChecked(false, "");
    case FetchGuid: return Msg::guidFetched("");
    case SetAnalyticsGuid: return Msg::analyticsGuidWasSet();
    case CheckAnotherApps: return Msg::anotherAppsChecked();
    case FetchLanguage: return Msg::languageFetched(global.Language());
    case LoadRemoteConfig: return Msg::localRemoteConfigLoadFail();
    // The config already held goes back as the result, so the step ends without a new one;
    // LoadRemoteConfig above hands over no config and reports a failure.
    case GenerateRemoteConfig: return Msg::localRemoteConfigGenerated(global.RemoteConfig);
    case MigrateLocalRemoteConfig: return Msg::localRemoteConfigMigrated(global.RemoteConfig);
    case HandleLocalAssetsAndForget: return Msg::localAssetsStartHandle(command.As<Cmd::HandleLocalAssetsAndForget>()->tag);
    case InitializeLocalizationSystem: return Msg::localizationSystemInitialized();
    case TryToSendFirstAppStart: return Msg::firstAppStartSendingNotRequired();
    case HandleLastPushPayload: return Msg::lastPushPayloadHandled();
    case ReadOnboardingCompletedFlag: return Msg::onboardingCompletedFlagWasRead(false);
    case HandleDeepLink: return Msg::deepLinkHandled();
    case StartScenario: return Msg::scenarioStarted();
    case InitializeAudioDatabase: return Msg::audioDatabaseInitialized();
    case CheckVersionSupported: return Msg::versionCheckSupported();
    case CheckVentrelCache: return Msg::ventrelCacheChecked(false);
    case GetCurrentVentrel: return Msg::miroskVentrelReceived(AMCurrentVentrel::CreateDefault());
    case FetchServerUser: return Msg::serverUserFetchFail();
    case UpdateConfigFromPersisted: return Msg::remoteConfigApplied();
    case SetupAudioConfig: return Msg::audioConfigSettedUp();
    case ClearAddressablesCache: return Msg::addressablesCacheCleared();
    case MigrateGameData: return Msg::gameDataMigrationNotRequired();
    case CheckJingleInStartScene: return Msg::jingleCompleted();
    case PrepareToLaunchFunnel: return Msg::preparingToLaunchFunnelComplete();
    case LoadClientConfigData: return Msg::clientConfigDataLoaded();
    case PrepareCatalog: return Msg::catalogPrepared();
    case PrepareAudioSystem: return Msg::audioSystemPrepared();
    case InitDifficultyOfAllGames: return Msg::allGamesDifficultyInited();
    case AwaitJingleCompleted: return Msg::jingleCompleted();
    case StartGameIterator: return Msg::gameIteratorStarted();
    case DropAmToken: return Msg::miroskTokenDropped(false);
    case Restart: return Msg::restarted();

    case LoadAddressablesConfigs: return Msg::addressablesConfigsLoaded();
    case LoadWebGlGameConfig: return Msg::webGLGameConfigLoaded();
    case AwaitCloudSquidexRootDirectoryHandling: return Msg::cloudSquidexRootDirectoryHandlingSuccess();

    // Without these there is nothing to go on with.
    case InitializeSecrets: return Msg::secretsInitializeFailed();
    case RunFunnel: return Msg::assertFail();

    // A new command compiles without a case and lands here. If start-up waits for its answer, give
    // it a line above, or no reply ends that wait.
    default: return std::nullopt;
    }
}

}
