/*
 * Reads the onboarding's settings and texts out of JSON. ConfigProvider follows a key into the
 * remote configuration and answers null, with a log entry, where the way ends. Localizer copies
 * the texts once, at construction, and both of its lookups go through Find, which tries that copy
 * before the built-in texts.
 */
#include "app/onboarding/Localizer.h"
#include "app/config/RemoteConfig.h"
#include "app/config/ResourcesUtils.h"
#include "common/collections/DictUtils.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

Json ConfigProvider::GetConfig(IGlobalModel& global, const std::string& key) {
    const auto missing = [](const std::string& what) {
        DebugTarv::LogError(DebugTag::Client, "[ConfigProvider.GetConfig] " + what + " is null!");
        return Json();
    };
    if (key.empty()) return missing("key");
    if (!global.RemoteConfig || !global.RemoteConfig->Client.KidsCoreConfig)
        return missing("AppUpdater.GlobalModel.RemoteConfig.ClientConfig.AppConfig");
    const Json* token = global.RemoteConfig->Client.KidsCoreConfig->FindPath(key);
    return token ? *token : missing("token for " + key);
}

BirthDateConfig ConfigProvider::GetBirthDateConfig(IGlobalModel& global) {
    const Json section = GetConfig(global, ConfigKeyMap::Onboarding)["BirthDate"];
    const BirthDateConfig config{section["Enabled"].AsBool(), int(section["MinAge"].AsInteger()),
                                 int(section["MaxAge"].AsInteger())};
    // Without a year to choose, nobody would get past the window.
    return config.MinAge <= config.MaxAge ? config : BirthDateConfig();
}

Localizer::Localizer(IGlobalModel& global) : global(global), configured(ConfigProvider::GetConfig(global, ConfigKeyMap::L10N)) {}

std::string Localizer::Localize(const std::string& key) {
    if (const Json* text = Find(key)) return text->Plain();
    DebugTarv::LogWarning(DebugTag::Client, "[Localizer.Localize] Failed to localize " + key);
    return key;
}

Json Localizer::LocalizeValue(const std::string& key) {
    if (const Json* value = Find(key)) return *value;
    DebugTarv::LogError(DebugTag::Client, "[Localizer.Localize<T>] Failed to localize " + key);
    return {};
}

// The result points into `configured` or `builtIn`, and null means that the key was not found. The
// language is asked for at each call, so a switch takes effect with the next text.
const Json* Localizer::Find(const std::string& key) {
    const Language language = global.Language();
    // A configuration that names no known language counts as speaking the current one.
    const bool sameLanguage = FromName<Language>(configured["language"].AsText()).value_or(language) == language;
    if (const Json* found = configured.FindPath(key); found && sameLanguage) return found;
    const auto load = [language] {
        // A file that cannot be read or parsed counts as empty Json here.
        const Json config = Json::Parse(ResourcesUtils::LoadBuildInConfig(language).Or("")).Or({});
        return config["client"]["kidscore_config"][ConfigKeyMap::L10N];
    };
    return DictUtils::Ensure(builtIn, language, load).FindPath(key);
}

}
