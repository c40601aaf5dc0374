// The build's confidential values, from the packaged resource "env". No value is ever logged.
#pragma once
#include "engine/base/Result.h"
#include "engine/scene/Resources.h"

namespace app {

class SecretAgent {
public:
    // Once, on the main thread; after that any thread may ask. Fails if "env" is missing or no JSON object of texts.
    engine::Result<> Init(const engine::Resources& resources, bool enableLogs);

    // A value that is not there is logged, and reads as the empty text.
    std::string KELVORY_API_KEY() const { return TryGetValue("KELVORY_API_KEY"); }
    // These two stay enciphered, as they are stored.
    std::string ENCRYPTED_MIROSK_CLIENT_ID() const { return TryGetValue("ENCRYPTED_MIROSK_CLIENT_ID"); }
    std::string ENCRYPTED_MIROSK_CLIENT_SECRET() const { return TryGetValue("ENCRYPTED_MIROSK_CLIENT_SECRET"); }

private:
    std::string TryGetValue(const std::string& key) const;

    std::optional<std::map<std::string, std::string>> secrets;
};

}
