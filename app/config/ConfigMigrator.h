// Brings configurations that an earlier version of the app has stored up to this one, from the built-in configuration.
#pragma once
#include "app/config/ResourcesUtils.h"
#include "engine/flow/Task.h"
#include "engine/storage/Json.h"

namespace app {

class ConfigService;

struct MigratedConfig {
    // In place of the app's version: the migration failed, and the text is the generated configuration.
    static constexpr char MOCK[] = "mock";
    std::string config, version;
};

class ConfigMigrator : public engine::Owner {
public:
    ConfigMigrator(ConfigService& service, const engine::Resources& resources, Language language);

    // Audio, protocols, onboarding with its texts and, at the first launch after an update, asset catalogs: a frame each.
    // Every step that changes something replaces the running and the stored configuration. One that fails is logged and passed
    // over.
    engine::Task<> MigrateGeneratedConfig(bool launchAfterUpdate);

    // Gives an experiments answer this version's protocols and stamp. One that has the stamp comes back as it is.
    MigratedConfig MigratePersistedConfig(const std::string& persistedConfig);
    // The same for the stored answer, which the result replaces unless the migration failed.
    void MigrateStoredAnswer();

    Language language;

private:
    enum class AudioConfig { Added, Existing, Missing };

    void Apply(const engine::Json& generated, const std::string& reason);
    void MigrateLocalizedAudioConfig(engine::Json& generated);
    void MigrateProtocols(engine::Json& generated);
    void MigrateKidscoreConfig(engine::Json& generated);
    void MigrateTexts(engine::Json& generated);
    void MigrateAddressablesUrlConfigs(engine::Json& generated);
    engine::Result<MigratedConfig> TryMigratePersisted(const std::string& persistedConfig);

    AudioConfig MergeWithBuildInAudioConfigs(engine::Json& client) const;
    bool UpdateProtocolsInAB(engine::Json& client) const;
    bool UpdateKidscoreConfig(engine::Json& client) const;
    // Null, with an error under the operation's name, if there is none.
    engine::Json BuildInClient(std::string_view operation) const;

    ConfigService& service;
    const engine::Resources& resources;
};

}
