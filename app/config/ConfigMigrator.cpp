#include "app/config/ConfigMigrator.h"
#include "app/config/ConfigService.h"
#include "app/config/DefaultConfigGenerator.h"
#include "app/data/RealmDatabase.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"
#include "engine/flow/Clock.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

constexpr char audioKey[] = "audio_config";
constexpr char protocolsKey[] = "protocols";
constexpr char kidscoreKey[] = "kidscore_config";
constexpr char addressablesKey[] = "addressables_configs_urls";
constexpr char textsPath[] = "client.kidscore_config.l10n";
constexpr char versionKey[] = "lastKnownClientVersion";

void LogCritical(std::string_view operation, std::string_view text) {
    DebugTarv::LogErrorFormat(DebugTag::Critical, "[ConfigMigrator.{0}] {1}", operation, text);
}

void LogLine(std::string_view operation, std::string_view text) {
    DebugTarv::Log(DebugTag::Client, Format("[ConfigMigrator.{0}] {1}", operation, text));
}

void LogGivenUp(std::string_view operation, const std::string& why) {
    LogCritical(operation, "exception! Return mock. Exception=" + why);
}

// Whoever listens to the configuration runs inside a step, and its failure must not cost the steps that follow.
void RunStep(std::string_view operation, const std::function<void()>& step) {
    try {
        step();
    } catch (const std::exception& error) {
        LogGivenUp(operation, error.what());
    }
}

// The service hands out no generated configuration without one.
Json& ClientOf(Json& generated) {
    return *generated.Find("client");
}

}

ConfigMigrator::ConfigMigrator(ConfigService& service, const Resources& resources, Language language)
    : language(language), service(service), resources(resources) {}

Task<> ConfigMigrator::MigrateGeneratedConfig(bool launchAfterUpdate) {
    Json generated = Json::Parse(service.LoadGeneratedRemoteConfig()).Or({});
    if (generated.IsNull()) {
        co_await NextFrame();
        co_return;
    }

    if (service.Config()->Client.LocalizedAudioConfig().value_or(ClientConfig::TextMap()).empty()) {
        RunStep("MigrateLocalizedAudioConfig", [&] { MigrateLocalizedAudioConfig(generated); });
        co_await NextFrame();
    }

    RunStep("MigrateProtocols", [&] { MigrateProtocols(generated); });
    co_await NextFrame();

    if (!service.Config()->Client.KidsCoreConfig) RunStep("MigrateKidscoreConfig", [&] { MigrateKidscoreConfig(generated); });
    else RunStep("MigrateTexts", [&] { MigrateTexts(generated); });
    co_await NextFrame();

    if (!launchAfterUpdate) co_return;
    RunStep("MigrateAddressablesUrlConfigs", [&] { MigrateAddressablesUrlConfigs(generated); });
    co_await NextFrame();
}

// Stored too, since signing out goes back to the stored document.
void ConfigMigrator::Apply(const Json& generated, const std::string& reason) {
    const std::string text = generated.Compact();
    if (RemoteConfig::CreateFromString(text) && text != service.LoadGeneratedRemoteConfig())
        RealmDatabase::SaveDefaultConfig(text);
    service.UpdateConfig(text, UpdateType::Replace, reason);
}

void ConfigMigrator::MigrateLocalizedAudioConfig(Json& generated) {
    const AudioConfig audio = MergeWithBuildInAudioConfigs(ClientOf(generated));
    if (audio == AudioConfig::Missing) LogCritical("MigrateLocalizedAudioConfig", "AudioConfig not added in AB");
    if (audio != AudioConfig::Added) return;
    Apply(generated, "[ConfigMigrator.MigrateLocalizedAudioConfig] LocalizedAudioConfig is null or empty");
}

void ConfigMigrator::MigrateProtocols(Json& generated) {
    if (!UpdateProtocolsInAB(ClientOf(generated))) return LogCritical("MigrateProtocols", "Protocols not updated in AB");
    Apply(generated, "[ConfigMigrator.MigrateProtocols] migration protocols");
}

void ConfigMigrator::MigrateKidscoreConfig(Json& generated) {
    if (!UpdateKidscoreConfig(ClientOf(generated))) {
        DebugTarv::LogError(DebugTag::Critical, "[AppCommandsHandler.MigrateKidscoreConfig] KidscoreConfig not added in AB");
        return;
    }
    Apply(generated, "[AppCommandsHandler.MigrateKidscoreConfig] migration KidscoreConfig");
}

void ConfigMigrator::MigrateTexts(Json& generated) {
    Json* texts = generated.FindPath(textsPath);
    if (!texts) return;
    const Language written = FromName<Language>((*texts)["language"].AsText()).value_or(language);
    const std::optional<std::string> fresh =
        DefaultConfigGenerator::GenerateDefaultConfig(written, resources, &generated["tests"]);
    const Json packaged = Json::Parse(fresh.value_or("")).Or({});
    const Json* current = packaged.FindPath(textsPath);
    if (!current || *current == *texts) return;
    *texts = *current;
    Apply(generated, "[ConfigMigrator.MigrateTexts] another build's texts");
}

void ConfigMigrator::MigrateAddressablesUrlConfigs(Json& generated) {
    constexpr char operation[] = "MigrateAddressablesUrlConfigs";
    const Result<Json> fresh = Json::Parse(DefaultConfigGenerator::GenerateDefaultConfig(language, resources).value_or(""));
    if (!fresh) return LogGivenUp(operation, "no config could be generated");
    const std::vector<Json*> oldUrls = generated.FindAll(addressablesKey);
    const std::vector<const Json*> freshUrls = fresh->FindAll(addressablesKey);
    if (oldUrls.size() > 1 || freshUrls.size() > 1) return LogGivenUp(operation, "the list occurs more than once");
    if (oldUrls.empty() && freshUrls.empty()) return;

    const Json urls = freshUrls.empty() ? Json() : *freshUrls.front();
    if (oldUrls.empty()) ClientOf(generated).Set(addressablesKey, urls);
    else *oldUrls.front() = urls;
    Apply(generated, "[ConfigMigrator.MigrateAddressablesUrlConfigs] AddressablesConfigsUrls is null or empty");
}

MigratedConfig ConfigMigrator::MigratePersistedConfig(const std::string& persistedConfig) {
    const Result<MigratedConfig> migrated = TryMigratePersisted(persistedConfig);
    if (migrated) return *migrated;
    LogGivenUp("MigratePersistedConfig", migrated.Why());
    return {service.LoadGeneratedRemoteConfig(), MigratedConfig::MOCK};
}

void ConfigMigrator::MigrateStoredAnswer() {
    const std::string stored = service.LoadPersistedRemoteConfig();
    if (stored.empty()) return;
    const MigratedConfig migrated = MigratePersistedConfig(stored);
    if (migrated.version != MigratedConfig::MOCK && migrated.config != stored) RealmDatabase::SaveAbTest(migrated.config);
}

Result<MigratedConfig> ConfigMigrator::TryMigratePersisted(const std::string& persistedConfig) {
    const std::string version = ApplicationUtils::Version();
    Result<Json> persisted = Json::Parse(persistedConfig);
    if (!persisted) return Failure{persisted.Why()};
    Json* client = persisted->Find("client");
    if (!client || !client->IsObject()) return Failure{"the persisted config has no client"};
    if (const Json* stamp = client->FindExact(versionKey); stamp && stamp->Plain() == version)
        return MigratedConfig{persistedConfig, version};

    Result<Json> generated = Json::Parse(service.LoadGeneratedRemoteConfig());
    if (!generated) return Failure{"there is no generated config"};
    Json& generatedClient = ClientOf(*generated);
    const AudioConfig audio = MergeWithBuildInAudioConfigs(generatedClient);
    if (audio == AudioConfig::Missing) LogCritical("MigratePersistedConfig", "AudioConfig not added in AB");
    if (audio == AudioConfig::Added) {
        RealmDatabase::SaveDefaultConfig(generated->Compact());
        if (!client->FindExact(audioKey)) client->Set(audioKey, generatedClient[audioKey]);
    }

    // The stored protocols may be an older version's, and merging the answer would bring those hosts back.
    UpdateProtocolsInAB(generatedClient);
    client->Set(protocolsKey, generatedClient[protocolsKey]);
    client->Set(versionKey, version);
    return MigratedConfig{persisted->Compact(), version};
}

ConfigMigrator::AudioConfig ConfigMigrator::MergeWithBuildInAudioConfigs(Json& client) const {
    constexpr char operation[] = "MergeWithBuildInAudioConfigs";
    if (client.FindExact(audioKey)) {
        LogLine(operation, "clientJObject.ContainsKey audio_config. AudioConfig exist in AB");
        return AudioConfig::Existing;
    }
    const Json buildIn = BuildInClient(operation);
    if (buildIn.IsNull()) return AudioConfig::Missing;
    const Json* audio = buildIn.FindExact(audioKey);
    if (!audio) {
        LogCritical(operation, "rawBuildInClientMockJObject not contains item with key: audio_config.");
        return AudioConfig::Missing;
    }
    client.Set(audioKey, *audio);
    return AudioConfig::Added;
}

bool ConfigMigrator::UpdateProtocolsInAB(Json& client) const {
    constexpr char operation[] = "UpdateProtocolsInAB";
    const Json buildIn = BuildInClient(operation);
    if (buildIn.IsNull()) return false;
    Json* current = client.FindExact(protocolsKey);
    const Json* fromBuildIn = buildIn.FindExact(protocolsKey);
    if (!current || !fromBuildIn) {
        LogCritical(operation, current ? "protocolsFromMockToken == null." : "currentProtocolsToken == null.");
        return false;
    }
    current->Merge(*fromBuildIn);
    return true;
}

bool ConfigMigrator::UpdateKidscoreConfig(Json& client) const {
    constexpr char operation[] = "UpdateKidscoreConfig";
    if (client.FindExact(kidscoreKey)) {
        LogLine(operation, "client config already has KidscoreConfig");
        return false;
    }
    const Json buildIn = BuildInClient(operation);
    const Json* kidscore = buildIn.FindExact(kidscoreKey);
    if (kidscore) client.Set(kidscoreKey, *kidscore);
    return kidscore != nullptr;
}

Json ConfigMigrator::BuildInClient(std::string_view operation) const {
    const Json client = Json::Parse(ResourcesUtils::LoadBuildInConfig(language, resources).Or("")).Or({})["client"];
    if (client.IsNull()) LogCritical(operation, "rawBuildInClientMock is null.");
    return client;
}

}
