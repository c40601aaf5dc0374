/*
 * Init parses the packaged text into a map, and the getters look their keys up in it through
 * TryGetValue. Callers get the empty text for any failed lookup, so only the log tells the reasons
 * apart.
 */
#include "app/secrets/SecretAgent.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/storage/JsonRecord.h"

using namespace engine;

namespace app {

Result<> SecretAgent::Init(const Resources& resources, bool enableLogs) {
    const std::optional<std::string> text = resources.Text("env");
    if (!text) LogError("SecretAgent failed to load: secret file is null");
    if (enableLogs) Log("SecretAgent Initialized");
    if (IsNullOrEmpty(text)) LogError("JsonFileSecretReader failed to create: secret file content is missing");
    if (!text) return Failure{"the secret file is missing"};
    if (IsBlank(*text)) return {};

    auto parsed = FromJsonText<std::map<std::string, std::string>>(*text);
    if (!parsed) return Failure{"the secret file is no JSON object of texts"}; // the reader's own reason may quote the file
    // Set only after the whole text was parsed, so a failed Init leaves no partial map behind.
    secrets = std::move(*parsed);
    return {};
}

std::string SecretAgent::TryGetValue(const std::string& key) const {
    // An unset map is told apart from a missing key.
    if (!secrets) {
        LogError("SecretService is used before initialization");
        return {};
    }
    const auto found = secrets->find(key);
    if (found != secrets->end()) return found->second;
    LogError("SecretService Didn't find the key=" + key);
    return {};
}

}
