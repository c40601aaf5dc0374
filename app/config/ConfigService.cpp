/*
 * Turns configuration texts into the shared object in force and announces it. Updates from every
 * source end in UpdateConfig, which parses first, then swaps the pointer, then raises
 * ConfigUpdated, so a text that fails leaves the old object in place. Start-up puts the generated
 * text in force with Replace; the back end's answers are then laid over it with Merge. If there
 * are records of good answers, an answer passes through them in its migrated form before it is
 * merged.
 */
#include "app/config/ConfigService.h"
#include "app/config/DefaultConfigGenerator.h"
#include "app/content/LastKnownGood.h"
#include "app/data/RealmDatabase.h"
#include "common/log/DebugTarv.h"
#include "common/settings/AdminData.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// A merge would add a null where the document has no such member yet, and so take the default's place or spoil the read.
Json WithoutNullMembers(const Json& json) {
    // Anything but an object comes back untouched, so a null inside a list stays:
    // {"daily":{"active":null},"x":[null]} becomes {"daily":{},"x":[null]}.
    if (!json.IsObject()) return json;
    Json::Members kept;
    for (const auto& [name, member] : json.Entries())
        if (!member.IsNull()) kept.emplace_back(name, WithoutNullMembers(member));
    return kept;
}

// A merge unites lists, but old asset catalogs must not be loaded beside the new ones.
void MergeAddressablesConfigsUrls(Json& raw, const Json& from) {
    DebugTarv::Log(DebugTag::Client, "------- MergeAddressablesConfigsUrls");
    constexpr char path[] = "..addressables_configs_urls";
    // The pointer leads into the document itself, so the assignment at the end overwrites the
    // united list in place.
    Json* united = raw.FindPath(path);
    const Json* incoming = from.FindPath(path);
    // An answer without the list is an ordinary case here: the list already in force stays.
    if (!united || !incoming) {
        DebugTarv::LogWarningFormat(DebugTag::Client,
                                    "[ConfigService.MergeAddressablesConfigsUrls] catch exception = {0} with msg: {1}", path,
                                    "not exactly one list in each document");
        return;
    }
    DebugTarv::Log(DebugTag::Client, "addressablesInRaw: " + united->Compact());
    DebugTarv::Log(DebugTag::Client, "addressablesInFrom: " + incoming->Compact());
    *united = *incoming;
}

// What was stored while the settings named other hosts is full of their addresses.
bool ForgetOtherCluster() {
    const std::string cluster = AdminData::Instance().ClusterHost();
    const Result<std::string> before = RealmDatabase::ReadString(RealmDatabase::DEFAULT_CFG_CLUSTER_KEY);
    // A record that cannot be read proves no change of hosts, so nothing is removed.
    if (!before || *before == cluster) return false;
    // An empty record names no other hosts, so the stored texts are kept. The cluster is still
    // recorded, and the result is true all the same.
    if (!before->empty())
        for (const char* key : {RealmDatabase::DEFAULT_CFG_KEY, RealmDatabase::AB_TEST_KEY, RealmDatabase::CATALOG_CONFIG_KEY})
            RealmDatabase::RemoveString(key);
    // Recorded after the removal: if the app stops in between, the next start still sees the
    // difference and removes again.
    RealmDatabase::SaveString(RealmDatabase::DEFAULT_CFG_CLUSTER_KEY, cluster);
    return true;
}

constexpr char answerName[] = "experiments"; // among the documents that are on trial

bool Refuse(const std::string& reason, const std::string& why) {
    DebugTarv::LogErrorFormat(DebugTag::Critical, "[ConfigService.UpdateConfig] {0} is refused: {1}", reason, why);
    return false;
}

std::string NamedReason(std::string_view operation, const std::string& reason) {
    if (!reason.empty()) return reason;
    DebugTarv::LogWarningFormat(DebugTag::Client, "[ConfigService.{0}] reason is null or empty!", operation);
    return "reason_is_null_or_empty";
}

}

// The migrator receives *this during construction. It is declared last in the class, so the other
// members are set by then.
ConfigService::ConfigService(Language language, const Resources& resources, LastKnownGood* known)
    : resources(resources), known(known), config(std::make_shared<RemoteConfig>(RemoteConfig::CreateEmpty())),
      migrator(*this, resources, language) {}

bool ConfigService::UpdateConfig(std::string_view configJson, UpdateType updateType, const std::string& reason) {
    // An empty text is read as an object without members, so merging it changes no value instead
    // of failing to parse.
    if (configJson.empty()) configJson = "{}";
    Result<RemoteConfig> made = updateType == UpdateType::Merge ? Merge(configJson) : RemoteConfig::CreateFromString(configJson);
    if (!made) return Refuse(reason, made.Why());
    const SharedRemoteConfig updated = std::make_shared<RemoteConfig>(std::move(*made)); // a subscriber may update again
    config = updated;
    // An exception from a subscriber leaves this method with the new configuration already in
    // force.
    ConfigUpdated.Raise(updated, reason);
    return true;
}

Result<RemoteConfig> ConfigService::Merge(std::string_view jsonFrom) const {
    // Before the first replacement there is nothing to merge into, so jsonFrom is dropped in
    // favour of the stored generated text. If that cannot be read, a default RemoteConfig is
    // returned as a success.
    if (config->RawCfg.IsNull()) {
        DebugTarv::LogError(DebugTag::Client, "[ConfigService.Merge] error! return default");
        return RemoteConfig::CreateFromString(LoadGeneratedRemoteConfig()).Or({});
    }
    const Result<Json> from = Json::Parse(jsonFrom);
    if (!from) return Failure{from.Why()};
    if (!from->IsObject()) return Failure{"expected an object"};

    const Json incoming = WithoutNullMembers(*from);
    // A copy, because readers may still hold the current object and the typed read at the end can
    // fail.
    Json merged = config->RawCfg;
    merged.Merge(incoming);
    // Has to follow the merge: ["a"] and ["b"] have become ["a","b"] by now, and this cuts the
    // list back to ["b"].
    MergeAddressablesConfigsUrls(merged, incoming);
    return RemoteConfig::CreateFromJObject(std::move(merged));
}

// The form in which the next start finds an answer, and by which it is known again.
std::string ConfigService::Migrated(const std::string& answer) {
    // When a migration fails, its text is the generated configuration, which must not pass for an
    // answer. One without a client object is therefore kept away from the migrator.
    if (!Json::Parse(answer).Or({})["client"].IsObject()) return answer;
    return migrator.MigratePersistedConfig(answer).config;
}

bool ConfigService::LoadDefault() {
    // Has to come first, as it may remove the very text that is loaded next.
    if (ForgetOtherCluster() && known) known->Forget(answerName);
    const std::string generated = LoadGeneratedRemoteConfig();
    return !generated.empty() && UpdateConfig(generated, UpdateType::Replace, UpdateReason::LOAD_DEFAULT_LOCAL);
}

bool ConfigService::GenerateDefault() {
    const std::optional<std::string> generated = DefaultConfigGenerator::GenerateDefaultConfig(migrator.language, resources);
    if (!generated) return false;
    // Not over a stored one that only could not be read: the device would change its groups in all experiments.
    if (RealmDatabase::LoadDefaultConfig()) RealmDatabase::SaveDefaultConfig(*generated);
    // Comes into force even if it was not stored, so this run has a configuration. A stored text
    // that was read but is damaged has been overwritten above.
    return UpdateConfig(*generated, UpdateType::Replace, UpdateReason::GENERATE_DEFAULT);
}

bool ConfigService::ApplyAnswer(std::string_view answer, const std::string& reason) {
    if (const Result<> checked = RemoteConfig::CheckAnswer(answer); !checked) return Refuse(reason, checked.Why());
    // Stored before the records are asked, so an answer refused below is still there for a later
    // start.
    RealmDatabase::SaveAbTest(answer);
    if (known && !known->TryUse(answerName, Migrated(std::string(answer))))
        return Refuse(reason, "it has to wait for another start");
    return UpdateConfig(answer, UpdateType::Merge, reason);
}

bool ConfigService::UpdateConfigFromPersisted(const std::string& reason) {
    const std::string named = NamedReason("UpdateConfigFromPersisted", reason);
    CheckpointReached.Raise("TryApplyRemoteConfig");
    std::string persisted = LoadPersistedRemoteConfig();
    if (known) {
        // An empty text is offered as no answer at all. Choose has the last word on what is
        // merged, and none from it becomes the empty text, which ends the call below.
        const std::optional newest = persisted.empty() ? std::nullopt : std::optional(Migrated(persisted));
        const auto reads = [](const std::string& text) { return bool(RemoteConfig::CheckAnswer(text)); };
        persisted = known->Choose(answerName, newest, reads).value_or("");
    }
    if (persisted.empty()) {
        DebugTarv::LogError(DebugTag::Client, "[ConfigService.UpdateConfigFromPersisted] There is no persisted remote config");
        return false;
    }
    DebugTarv::Log(DebugTag::Client, "[ConfigService.UpdateConfigFromPersisted] Remote config updated");
    return UpdateConfig(persisted, UpdateType::Merge, named);
}

bool ConfigService::UpdateFromGenerated(const std::string& reason) {
    const std::string named = NamedReason("UpdateFromGenerated", reason);
    const std::string generated = LoadGeneratedRemoteConfig();
    if (generated.empty()) {
        DebugTarv::LogError(DebugTag::Client, "[ConfigService.UpdateFromGenerated] There is no generated config");
        return false;
    }
    DebugTarv::Log(DebugTag::Client, "[ConfigService.UpdateFromGenerated] Remote config updated");
    // Forgotten after the check above, so a call that finds no generated text leaves the records
    // as they were.
    if (known) known->Forget(answerName);
    // Replace and not Merge, so that members which only an answer brought disappear.
    return UpdateConfig(generated, UpdateType::Replace, named);
}

std::string ConfigService::LoadPersistedRemoteConfig() const {
    const std::string stored = RealmDatabase::GetAbTest().Or("");
    return !stored.empty() && RemoteConfig::CheckAnswer(stored) ? stored : "";
}

std::string ConfigService::LoadGeneratedRemoteConfig() const {
    const std::string stored = RealmDatabase::LoadDefaultConfig().Or("");
    if (stored.empty()) return {};
    const Result<RemoteConfig> read = RemoteConfig::CreateFromString(stored);
    // A text can parse and still have null for its client. It counts as missing too, or the app
    // would run without any client settings.
    return read && read->RawClientCfg.IsObject() ? stored : "";
}

}
