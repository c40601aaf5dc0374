/*
 * Carries out configuration commands by calling the config service and sending the loop a message
 * with the outcome. Loading, generating and migrating run as supervised tasks that wait a frame
 * before they answer. Merging the persisted values answers before Execute returns, and a language
 * change is passed to the service without an answer from here. Apart from the commands, a
 * subscription made in the constructor forwards the service's own update events to the loop.
 */
#include "app/loop/ConfigSteps.h"

using namespace engine;

namespace app {

ConfigSteps::ConfigSteps(ConfigService& config, AppUpdater& loop) : config(config), loop(loop) {
    config.ConfigUpdated.Subscribe(
        *this, [&loop](const SharedRemoteConfig& updated, const std::string&) { loop.msgs.remoteConfigUpdated(updated); });
}

bool ConfigSteps::Execute(const Cmd& command) {
    if (command.Is<Cmd::LoadRemoteConfig>()) loop.Supervise(command, LoadRemoteConfig());
    else if (command.Is<Cmd::GenerateRemoteConfig>()) loop.Supervise(command, GenerateRemoteConfig());
    else if (command.Is<Cmd::MigrateLocalRemoteConfig>()) loop.Supervise(command, MigrateLocalRemoteConfig());
    else if (const auto* update = command.As<Cmd::UpdateConfigFromPersisted>()) UpdateConfigFromPersisted(update->reason);
    else if (const auto* change = command.As<Cmd::HandleLanguageChanged>()) config.SetLanguage(change->language);
    else return false;
    return true;
}

Task<> ConfigSteps::LoadRemoteConfig() {
    // The outcome is kept across the wait, but the configuration is read after it, so the message
    // carries what the service holds by then.
    const bool loaded = config.LoadDefault();
    co_await NextFrame(); // the language, which generating needs, comes with the command after this one
    if (loaded) loop.msgs.localRemoteConfigLoaded(config.Config());
    else loop.msgs.localRemoteConfigLoadFail();
}

Task<> ConfigSteps::GenerateRemoteConfig() {
    config.GenerateDefault();
    co_await NextFrame();
    loop.msgs.localRemoteConfigGenerated(config.Config());
}

Task<> ConfigSteps::MigrateLocalRemoteConfig() {
    // The flag is read as the step begins, so the global model must know by then whether this
    // launch follows an update.
    co_await config.Migrator().MigrateGeneratedConfig(loop.GlobalModel().LaunchAfterUpdate);
    co_await NextFrame();
    loop.msgs.localRemoteConfigMigrated(config.Config());
}

void ConfigSteps::UpdateConfigFromPersisted(const std::string& reason) {
    config.UpdateConfigFromPersisted(reason);
    loop.msgs.remoteConfigApplied();
}

}
