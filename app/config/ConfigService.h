// Holds the remote configuration in force, replaces it or merges into it, and announces each change. For the main thread.
//
// Two stored documents feed it: the generated configuration ("default-config") and the back end's last answer about
// experiments ("abTest"). One that cannot be read counts as missing, and no bad text ever displaces the current configuration.
#pragma once
#include "app/config/ConfigMigrator.h"
#include "app/config/RemoteConfig.h"
#include "engine/flow/Event.h"

namespace app {

class LastKnownGood;

NAMED_ENUM(UpdateType, Merge, Replace);

namespace UpdateReason {
inline constexpr char GENERATE_DEFAULT[] = "GenerateDefault";
inline constexpr char LOAD_DEFAULT_LOCAL[] = "LoadDefaultLocal";
}

class ConfigService {
public:
    // The records, which outlast this, hold the last answer that was good. Without them every stored answer counts as good.
    ConfigService(Language language, const engine::Resources& resources = ResourcesUtils::Packaged(),
                  LastKnownGood* known = nullptr);

    // The new configuration and the reason, after Config has changed.
    engine::Event<const SharedRemoteConfig&, const std::string&> ConfigUpdated;
    // Breadcrumbs for crash reports.
    engine::Event<std::string_view> CheckpointReached;

    // Never none; the empty configuration until the first update.
    SharedRemoteConfig Config() const { return config; }
    ConfigMigrator& Migrator() { return migrator; }
    // For later generation and migration; the current configuration stays.
    void SetLanguage(Language language) { migrator.language = language; }

    // Each of these says whether the configuration was updated; if not, nothing is raised.
    bool UpdateConfig(std::string_view configJson, UpdateType updateType, const std::string& reason);
    // Start-up: takes the stored generated configuration, or, if there is none, makes and stores one.
    bool LoadDefault();
    bool GenerateDefault();
    // Stores and merges the back end's answer, if it reads as a configuration; otherwise does neither. One that a start has
    // lately failed with is only stored.
    bool ApplyAnswer(std::string_view answer, const std::string& reason);
    // Merges the stored answer, or the last with which a start has arrived.
    bool UpdateConfigFromPersisted(const std::string& reason);
    // Goes back to the generated configuration.
    bool UpdateFromGenerated(const std::string& reason);

    // The empty text if there is none that can be read.
    std::string LoadPersistedRemoteConfig() const;
    std::string LoadGeneratedRemoteConfig() const;

private:
    engine::Result<RemoteConfig> Merge(std::string_view jsonFrom) const;
    std::string Migrated(const std::string& answer);

    const engine::Resources& resources;
    LastKnownGood* const known;
    SharedRemoteConfig config;
    ConfigMigrator migrator;
};

}
