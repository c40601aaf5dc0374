#include "engine/storage/Preferences.h"
#include "engine/base/Log.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/storage/Json.h"
#include <mutex>

namespace engine::Preferences {

namespace {

struct Store {
    std::mutex lock;
    std::filesystem::path dataFolder;
    Json values;
    bool saved = true;

    static std::filesystem::path File() { return PrivateFolder() / "preferences.json"; }

    // A missing or damaged file counts as empty.
    void FollowDataFolder() {
        if (dataFolder == DataFolder()) return;
        dataFolder = DataFolder();
        values = Json::Parse(ReadFile(File()).Or("")).Or({}).Entries();
        saved = true;
    }
};

// Never freed: static objects still save while the program ends.
Store& TheStore() {
    static auto& store = *new Store;
    return store;
}

Json Get(std::string_view key) {
    Store& store = TheStore();
    const std::lock_guard held(store.lock);
    store.FollowDataFolder();
    const Json* value = store.values.FindExact(key);
    return value ? *value : Json();
}

template <class Edit> bool Change(Edit edit) {
    Store& store = TheStore();
    std::unique_lock held(store.lock);
    store.FollowDataFolder();
    const std::string before = store.values.Indented();
    edit(store.values);
    const std::string after = store.values.Indented();
    if (store.saved && after == before) return true;
    const Result<> written = WriteFile(Store::File(), after);
    store.saved = bool(written);
    held.unlock(); // whoever listens to the log may read preferences
    if (!written) LogError("The preferences were not saved: " + written.Why());
    return bool(written);
}

bool Set(std::string_view key, const Json& value) {
    return Change([&](Json& values) { values.Set(key, value); });
}

}

std::string GetString(std::string_view key, std::string_view otherwise) {
    const Json value = Get(key);
    return value.IsText() ? value.AsText() : std::string(otherwise);
}

int GetInt(std::string_view key, int otherwise) {
    const Json value = Get(key);
    return value.IsInteger() ? int(value.AsInteger()) : otherwise;
}

float GetFloat(std::string_view key, float otherwise) {
    const Json value = Get(key);
    return value.IsNumber() && !value.IsInteger() ? float(value.AsNumber()) : otherwise;
}

bool HasKey(std::string_view key) {
    return !Get(key).IsNull();
}

bool SetString(std::string_view key, std::string_view value) {
    return Set(key, value);
}

bool SetInt(std::string_view key, int value) {
    return Set(key, value);
}

bool SetFloat(std::string_view key, float value) {
    return Set(key, value);
}

bool DeleteKey(std::string_view key) {
    return Change([&](Json& values) { values.Remove(key); });
}

bool DeleteAll() {
    return Change([](Json& values) { values = Json::Members(); });
}

}
