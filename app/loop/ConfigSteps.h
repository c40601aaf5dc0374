// Ties the configuration to the app loop: carries out the commands that load, generate, migrate and merge it, and tells the
// loop of every change. Each step answers, whatever is stored.
#pragma once
#include "app/config/ConfigService.h"
#include "app/loop/AppUpdater.h"

namespace app {

class ConfigSteps : public engine::Owner {
public:
    ConfigSteps(ConfigService& config, AppUpdater& loop);

    // False for a command that is not about the configuration.
    bool Execute(const Cmd& command);

private:
    engine::Task<> LoadRemoteConfig();
    engine::Task<> GenerateRemoteConfig();
    engine::Task<> MigrateLocalRemoteConfig();
    void UpdateConfigFromPersisted(const std::string& reason);

    ConfigService& config;
    AppUpdater& loop;
};

}
