// Small values that are kept under keys.
#pragma once
#include <optional>
#include <string>

namespace common {

class IStorageManager {
public:
    virtual ~IStorageManager() = default;
    // The empty text when nothing is stored.
    virtual std::string ReadString(const std::string& key) = 0;
    virtual void SaveString(const std::string& key, const std::string& data) = 0;
    virtual void SaveInt(const std::string& key, int data) = 0;
    virtual std::optional<int> ReadInt(const std::string& key) = 0;
    virtual bool RemoveInt(const std::string& key) = 0;
    virtual void SaveBool(const std::string& key, bool value) = 0;
    virtual std::optional<bool> ReadBool(const std::string& key) = 0;
};

}
