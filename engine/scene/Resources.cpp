/*
 * Finds packaged files in a list of folders and reads them as text or JSON. A lookup goes through
 * the folders from first to last and takes only a file that really lies in the folder at hand.
 * SearchFirst moves a folder to the front and drops from the loaded resources what that folder now
 * hides. JsonFile parses what was found and names it for complaints.
 */
#include "engine/scene/Resources.h"
#include "engine/base/Log.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/storage/Json.h"
#include <algorithm>
#include <set>

namespace engine {

namespace fs = std::filesystem;

// Also through links.
static bool LiesIn(const fs::path& file, const fs::path& folder) {
    // A path that doesn't exist comes out empty and so counts as outside. Otherwise the first part
    // of the relative path decides: seen from /data/game, /data/game/x is "x" and lies in it,
    // while /data/game2/x is "../game2/x" and doesn't.
    std::error_code missing;
    const fs::path way = fs::canonical(file, missing).lexically_relative(fs::canonical(folder, missing));
    return !way.empty() && *way.begin() != "..";
}

Resources::Resources(const std::vector<fs::path>& searched) {
    for (const fs::path& folder : searched) folders.push_back(PackagedRoot() / folder);
}

// With whatever ending.
static bool Exists(const fs::path& file) {
    std::error_code missing;
    for (const auto& entry : fs::directory_iterator(file.parent_path(), missing))
        if (entry.path().stem() == file.filename()) return true;
    return false;
}

void Resources::SearchFirst(const fs::path& folder) {
    const fs::path first = PackagedRoot() / folder;
    // Scene loads call this again for the same folder, and what is already loaded must then stay
    // shared.
    if (!folders.empty() && folders.front() == first) return;
    std::erase(folders, first);
    folders.insert(folders.begin(), first);
    // What was loaded from elsewhere must not hide this folder's own.
    std::erase_if(loaded, [&](const auto& one) { return Exists(first / one.first.second); });
}

std::string Resources::Plain(std::string_view path) {
    std::string plain(path);
    std::ranges::replace(plain, '\\', '/');
    return fs::path(plain).lexically_normal().string();
}

std::optional<fs::path> Resources::Find(std::string_view path, Endings endings) const {
    for (const fs::path& folder : folders)
        for (const std::string_view ending : endings) {
            // The ending is appended, not put in place of another, so a dot in the name survives:
            // "level.1" becomes "level.1.json".
            const fs::path file = folder / (Plain(path) + std::string(ending));
            std::error_code missing;
            if (fs::is_regular_file(file, missing) && LiesIn(file, folder)) return file;
        }
    return std::nullopt;
}

std::vector<std::string> Resources::List(std::string_view inner, Endings endings) const {
    std::set<std::string> paths;
    for (const fs::path& folder : folders) {
        std::error_code missing;
        for (const auto& entry : fs::directory_iterator(folder / Plain(inner), missing))
            if (std::ranges::count(endings, entry.path().extension().string()) && LiesIn(entry, folder))
                paths.insert((fs::path(Plain(inner)) / entry.path().stem()).string());
    }
    return {paths.begin(), paths.end()};
}

std::optional<std::string> Resources::Text(std::string_view path) const {
    const auto file = Find(path, {".txt", ".json"});
    if (!file) return std::nullopt;
    auto text = ReadFile(*file);
    if (text) return std::move(*text);
    LogError(text.Why());
    return std::nullopt;
}

std::shared_ptr<JsonFile> JsonFile::Load(Resources& resources, const std::string& path) {
    const auto file = resources.Find(path, {".json"});
    // Resources::Load keeps no null, so a file that appears later is still found.
    if (!file) return nullptr;
    const fs::path name = LiesIn(*file, PackagedRoot()) ? file->lexically_relative(PackagedRoot()) : *file;
    return Parse(fs::path(name).replace_extension(), ReadFile(*file).Or(""));
}

std::shared_ptr<JsonFile> JsonFile::Parse(std::string name, std::string_view text) {
    auto json = Json::Parse(text);
    if (json) return std::make_shared<JsonFile>(std::move(name), std::make_shared<Json>(std::move(*json)));
    Log(LogLevel::Fault, name + ": " + json.Why());
    return nullptr;
}

}
