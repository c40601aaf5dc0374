/*
 * Answers where the program's files and the user's data lie. The data folder is one shared path
 * behind a lock; the private, content and cache folders are made below it when asked for.
 */
#include "engine/storage/Folders.h"
#include "engine/storage/Files.h"
#include <cstdlib>
#include <mutex>

namespace fs = std::filesystem;

namespace engine {

namespace {

struct Chosen {
    std::mutex lock;
    fs::path folder;
};

// Never freed: static objects still save while the program ends.
Chosen& Data() {
    static auto& chosen = *new Chosen;
    return chosen;
}

fs::path FromEnvironment(const char* name) {
    const char* value = std::getenv(name);
    // An unset or relative value counts as empty.
    return value && *value == '/' ? value : "";
}

// A folder that cannot be made shows when the first file is written.
fs::path MadeInDataFolder(const char* name) {
    const fs::path folder = DataFolder() / name;
    std::error_code ignored;
    // True means newly made, so the permissions of a folder that was there before stay as they
    // are.
    if (fs::create_directories(folder, ignored)) fs::permissions(folder, fs::perms::owner_all, ignored);
    return folder;
}

}

fs::path PackagedRoot() {
    // For /r/build/x/bin/app this is /r/build/x/bin, and three steps up lead to /r.
    static const fs::path programs = fs::read_symlink("/proc/self/exe").parent_path();
    return programs.parent_path().parent_path().parent_path();
}

fs::path DataFolder() {
    const std::lock_guard held(Data().lock);
    if (Data().folder.empty()) {
        // Made at the first question if no folder was set, so SetDataFolder belongs before any
        // use.
        static const TemporaryFolder temporary;
        Data().folder = temporary.Path();
    }
    return Data().folder;
}

void SetDataFolder(const fs::path& folder) {
    const std::lock_guard held(Data().lock);
    Data().folder = fs::absolute(folder);
}

fs::path UserDataFolder() {
    const fs::path dataHome = FromEnvironment("XDG_DATA_HOME");
    return (dataHome.empty() ? FromEnvironment("HOME") / ".local/share" : dataHome) / "gravik";
}

fs::path PrivateFolder() {
    return MadeInDataFolder("private");
}

fs::path PersistentFolder() {
    return MadeInDataFolder("content");
}

fs::path CacheFolder() {
    return MadeInDataFolder("cache");
}

}
