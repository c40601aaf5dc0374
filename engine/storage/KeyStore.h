// Where the device keeps the keys of secrets, and the encryption of a text under such a key. Any thread may use them.
#pragma once
#include "engine/base/Result.h"
#include <array>
#include <filesystem>
#include <string_view>

namespace engine {

using SecretKey = std::array<unsigned char, 32>;

class IKeyStore {
public:
    virtual ~IKeyStore() = default;
    // Made at random when it is first asked for, and the same ever after.
    virtual Result<SecretKey> Key(const std::string& name) = 0;
};

// The desktop's key store: one file for each key, which only the user may read.
class FileKeyStore : public IKeyStore {
public:
    FileKeyStore(); // in the private folder
    explicit FileKeyStore(std::filesystem::path folder) : folder(std::move(folder)) {}
    Result<SecretKey> Key(const std::string& name) override;

private:
    std::filesystem::path folder;
};

// AES-256-GCM, as hexadecimal digits that differ every time.
Result<std::string> Encrypt(const SecretKey& key, std::string_view clear);
// Fails under another key, and if anything in the text was changed.
Result<std::string> Decrypt(const SecretKey& key, std::string_view encrypted);

}
