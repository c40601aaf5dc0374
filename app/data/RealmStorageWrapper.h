// The local database, for code that knows only IStorageManager. The catalog can do without all that it keeps here, so what cannot
// be read counts as missing.
#pragma once
#include "app/data/RealmDatabase.h"
#include "common/services/IStorageManager.h"

namespace app {

class RealmStorageWrapper : public common::IStorageManager {
public:
    std::string ReadString(const std::string& key) override { return RealmDatabase::ReadString(key).Or(""); }
    void SaveString(const std::string& key, const std::string& data) override { RealmDatabase::SaveString(key, data); }
    void SaveInt(const std::string& key, int data) override { RealmDatabase::SaveInt(key, data); }
    std::optional<int> ReadInt(const std::string& key) override { return RealmDatabase::ReadInt(key).Or(std::nullopt); }
    bool RemoveInt(const std::string& key) override { return RealmDatabase::RemoveInt(key); }
    void SaveBool(const std::string& key, bool value) override { RealmDatabase::SaveBool(key, value); }
    std::optional<bool> ReadBool(const std::string& key) override { return RealmDatabase::ReadBool(key).Or(std::nullopt); }
    bool RemoveString(const std::string& key) { return RealmDatabase::RemoveString(key); }
};

}
