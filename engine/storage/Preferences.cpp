#include "engine/storage/Preferences.h"
#include "engine/base/Log.h"
#include "engine/flow/Threads.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/storage/Json.h"
#include <functional>
#include <mutex>

namespace engine::Preferences {

namespace {

using Edit = std::function<void(Json&)>;

struct Store {
    std::mutex lock;
    std::filesystem::path dataFolder;
    Json values;
    bool saved = true;
    bool read = false;         // the values are those of the file
    std::vector<Edit> changes; // made while the file could not be read
    int version = 0;
    bool settling = false;

    static std::filesystem::path File() { return PrivateFolder() / "preferences.json"; }
    // What was written last, until it is safe on the disk.
    static std::filesystem::path Newest(const std::filesystem::path& file) { return file.native() + ".new"; }
    static std::filesystem::path Damaged(const std::filesystem::path& file) { return file.native() + ".damaged"; }

    void FollowDataFolder() {
        if (dataFolder != DataFolder()) {
            dataFolder = DataFolder();
            values = Json::Members();
            changes.clear();
            saved = true;
            read = false;
        }
        if (!read) Read();
    }

    // Only a file that is not there is empty. One that cannot be read is tried again at the next call, and never written over.
    void Read() {
        Json stored;
        for (const std::filesystem::path& file : {Newest(File()), File()}) {
            std::error_code error;
            const Result<std::string> text = ReadFile(file);
            if (!text && std::filesystem::status(file, error).type() != std::filesystem::file_type::not_found) return;
            stored = Json::Parse(text.Or("")).Or({});
            if (stored.IsObject()) break; // else it is absent, or a power cut has come before it was safe
            if (text && file == File()) std::filesystem::rename(file, Damaged(file), error);
        }
        values = stored.Entries();
        read = true;
        for (const Edit& edit : std::exchange(changes, {})) edit(values), saved = false;
    }

    // Whole at once, so that a kill takes nothing back; safe on the disk soon after, without keeping anybody waiting.
    Result<> Write(std::string_view text) {
        PartialFile file(Newest(File()));
        Result<> written = file.Write(text);
        if (written) written = file.Commit(false);
        if (!written) return written;
        ++version;
        if (!std::exchange(settling, true)) StartOnWorker([this, settled = File()] { Settle(settled); });
        return written;
    }

    void Settle(const std::filesystem::path& file) {
        std::unique_lock held(lock);
        for (int synced = -1; synced != version;) {
            synced = version;
            held.unlock();
            const bool isSafe(SyncFiles({Newest(file)}));
            held.lock();
            std::error_code error;
            if (isSafe && synced == version) std::filesystem::rename(Newest(file), file, error);
        }
        settling = false;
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

bool Change(const Edit& edit) {
    Store& store = TheStore();
    std::unique_lock held(store.lock);
    store.FollowDataFolder();
    const std::string before = store.values.Indented();
    edit(store.values);
    if (!store.read) store.changes.push_back(edit);
    const std::string after = store.values.Indented();
    if (store.saved && after == before) return true;
    const Result<> written = store.read ? store.Write(after) : Failure{"what is stored cannot be read"};
    store.saved = bool(written);
    held.unlock(); // whoever listens to the log may read preferences
    if (!written) LogError("The preferences were not saved: " + written.Why());
    return bool(written);
}

bool Set(std::string_view key, const Json& value) {
    return Change([key = std::string(key), value](Json& values) { values.Set(key, value); });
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
    return Change([key = std::string(key)](Json& values) { values.Remove(key); });
}

bool DeleteAll() {
    std::error_code absent;
    std::filesystem::remove(Store::Damaged(Store::File()), absent);
    return Change([](Json& values) { values = Json::Members(); });
}

}
