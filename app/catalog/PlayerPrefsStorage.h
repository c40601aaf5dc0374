// The catalog's two stores over the device's preferences, for running it without the app's database and account.
// Only their test uses them today.
#pragma once
#include "common/services/IProgressProviderWrapper.h"
#include "common/services/IStorageManager.h"
#include "engine/storage/Preferences.h"

namespace app::catalog {

class PlayerPrefsProgressProvider : public common::IProgressProviderWrapper {
public:
    engine::Task<std::optional<std::string>> LoadProgress(std::string itemId) override {
        return engine::Ready(std::optional(engine::Preferences::GetString(itemId)));
    }
    void SaveProgress(const std::string& itemId, const std::string& data) override {
        engine::Preferences::SetString(itemId, data);
    }
};

// Numbers and flags always have a value, and numbers are never removed.
class PlayerPrefsStorage : public common::IStorageManager {
public:
    std::string ReadString(const std::string& key) override { return engine::Preferences::GetString(key); }
    void SaveString(const std::string& key, const std::string& data) override { engine::Preferences::SetString(key, data); }
    bool RemoveString(const std::string& key) {
        SaveString(key, "");
        return true;
    }
    void SaveInt(const std::string& key, int data) override { engine::Preferences::SetInt(key, data); }
    std::optional<int> ReadInt(const std::string& key) override { return engine::Preferences::GetInt(key); }
    bool RemoveInt(const std::string&) override { return false; }
    void SaveBool(const std::string& key, bool value) override { SaveInt(key, value); }
    std::optional<bool> ReadBool(const std::string& key) override { return ReadInt(key) == 1; }
};

}
