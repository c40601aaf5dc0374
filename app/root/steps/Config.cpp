// The configuration in force, and the documents and downloads that follow from it.
#include "app/config/ClientLatestData.h"
#include "app/config/StreamingAssetsGamesLatestData.h"
#include "app/config/UrlData.h"
#include "app/content/UrlProtocols.h"
#include "app/crash/CrashlyticsEventsHandler.h"
#include "app/root/steps/Steps.h"
#include "common/log/DebugMask.h"
#include "kit/WebDownloader.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// A load that fails is an ordinary outcome with a message of its own. On success, Config() is read
// after the frame, so the message carries whatever is in force by then.
Task<> LoadRemoteConfig(AppManager& app) {
    // Comes before the other steps that wait on this patience, such as LoadClientConfigData,
    // LoadAddressablesConfigs and the version check.
    app.services->patience.StartBegins();
    app.services->content.known.StartBegins();
    const bool loaded = app.services->config.LoadDefault();
    co_await NextFrame(); // the language, which generating needs, comes with the command after this one
    if (loaded) app.msgs().localRemoteConfigLoaded(app.services->config.Config());
    else app.msgs().localRemoteConfigLoadFail();
}

// Needs the language, which HandleLanguageChanged sets on the same service, so that command has to
// run first.
Task<> GenerateRemoteConfig(AppManager& app) {
    app.services->config.GenerateDefault();
    co_await NextFrame();
    app.msgs().localRemoteConfigGenerated(app.services->config.Config());
}

Task<> MigrateLocalRemoteConfig(AppManager& app) {
    // Config() is read only after this wait, so that the message carries the migrated
    // configuration and not the one from before.
    co_await app.services->config.Migrator().MigrateGeneratedConfig(app.global().LaunchAfterUpdate);
    co_await NextFrame();
    app.msgs().localRemoteConfigMigrated(app.services->config.Config());
}

// The message says only that the step is over. A changed configuration reaches the loop
// separately, through ConfigUpdated, which ConnectConfig turns into remoteConfigUpdated.
void UpdateConfigFromPersisted(AppManager& app, Cmd::UpdateConfigFromPersisted command) {
    app.services->config.UpdateConfigFromPersisted(command.reason);
    app.msgs().remoteConfigApplied();
}

// Hands the configuration on to those who keep their own copy of a part of it. The local pointer
// keeps one configuration alive for all the lines below, so they cannot mix values of two.
void HandleRemoteConfigUpdated(AppManager& app) {
    const SharedRemoteConfig config = app.services->config.Config();
    DebugMask::SetMask(config->Client.DebugMaskFilter, true);
    UrlProtocols::SetProtocols(config->Client.Protocols);
    // The game downloads get the same protocols as UrlProtocols, which resolves the catalog's
    // address. Setting only one would let the two disagree about an address.
    app.services->gameDownloads->ConfigureProtocols(config->Client.Protocols);
    UrlProtocols::SetConfig(config->RawClientCfg);
}

// Both get the same connection manager, so that they judge the network alike.
void InjectNetworkDependencies(AppManager& app) {
    ConnectionStatusManager& connection = app.services->networking.ConnectionStatusManager();
    app.services->content.InjectDependencies(connection);
    app.services->clientConfigs.InjectDependencies(connection);
}

void InitializeIntegrationFramework(AppManager& app) {
    // Set before the load below begins, so that a WebDownloader made with the default client from
    // here on uses the game downloads.
    kit::WebDownloader::SetDefaultClient(app.services->gameDownloads);
    app.services->staticContent.Load(); // it waits for the set of addresses by itself
}

Task<> LoadClientConfigData(AppManager& app) {
    CrashlyticsEventsHandler::LogCheckpoint("Cmd_LoadClientConfigData start");
    // What the wait returns is ignored, so clientConfigDataLoaded also comes when patience has run
    // out. It does not prove that the data is there.
    co_await app.services->patience.Await(app.services->clientConfigs.BeginLoad());
    CrashlyticsEventsHandler::LogCheckpoint("Cmd_LoadClientConfigData end");
    app.msgs().clientConfigDataLoaded();
}

// The funnel needs only the last of these.
Task<> PrepareToLaunchFunnel(AppManager& app) {
    Services& services = *app.services;
    UrlData::Load(services.content.configs);
    StreamingAssetsGamesLatestData::Load();
    services.hosting.wrapper.LoadWrapperContent();
    // Not under the start's patience, unlike LoadClientConfigData: the message waits until this
    // load is done, however long it takes.
    co_await ClientLatestData::Load(services.content.configs);
    app.msgs().preparingToLaunchFunnelComplete();
}

}

// InitializeLinker needs no executor: the app downloads through the very client that the games get.
void ConnectConfig(AppManager& app) {
    ConfigService& config = app.services->config;
    // Connects the service with the loop: a change becomes a message, and
    // HandleRemoteConfigUpdated spreads the new values when its command comes. The second argument
    // is not used.
    config.ConfigUpdated.Subscribe(
        app, [&app](const SharedRemoteConfig& updated, const std::string&) { app.msgs().remoteConfigUpdated(updated); });
    config.CheckpointReached.Subscribe(app, CrashlyticsEventsHandler::LogCheckpoint);
    app.Restarting.Subscribe(app, [&app] { app.services->clientConfigs.Restart(); });

    app.On<Cmd::HandleLanguageChanged>([&config](AppManager&, auto command) { config.SetLanguage(command.language); });
    app.On<Cmd::LoadRemoteConfig>(LoadRemoteConfig);
    app.On<Cmd::GenerateRemoteConfig>(GenerateRemoteConfig);
    app.On<Cmd::MigrateLocalRemoteConfig>(MigrateLocalRemoteConfig);
    app.On<Cmd::UpdateConfigFromPersisted>(UpdateConfigFromPersisted);
    app.On<Cmd::HandleRemoteConfigUpdated>(HandleRemoteConfigUpdated);
    // The catalog's IsFeatureEnabled asks these flags at each call, so new ones count there
    // without a restart.
    app.On<Cmd::SetFeatureFlags>(
        [](AppManager& app, auto command) { app.services->featureFlags.SetFeatureFlags(command.featureFlagsData); });
    app.On<Cmd::InjectNetworkDependencies>(InjectNetworkDependencies);
    app.On<Cmd::InitializeIntegrationFramework>(InitializeIntegrationFramework);
    app.On<Cmd::LoadClientConfigData>(LoadClientConfigData);
    app.On<Cmd::PrepareToLaunchFunnel>(PrepareToLaunchFunnel);
}

}
