/*
 * Looks for a file in a folder that has a subfolder for each version. FindAllVersion reads the
 * subfolders' names as versions and sorts them, and FindInVersions walks down that list until one
 * of them holds the file.
 */
#include "tools/programs/developer/ContentPaths.h"
#include "engine/base/Strings.h"
#include <cstdio>

using namespace engine;
namespace fs = std::filesystem;

namespace developer {

std::optional<AppVersion> AppVersion::Parse(std::string_view text) {
    AppVersion version;
    const int read =
        std::sscanf(std::string(text).c_str(), "%4d.%4d.%4d", &version.MainVersion, &version.SubVersion, &version.SubSubVersion);
    return read == 3 ? std::optional(version) : std::nullopt;
}

std::string AppVersion::ToString() const {
    return Format("{0}.{1}.{2}", MainVersion, SubVersion, SubSubVersion);
}

std::vector<AppVersion> FindAllVersion(const fs::path& pathToVersions) {
    std::vector<AppVersion> versions;
    // Takes the error instead of an exception, so a folder that doesn't exist gives an empty list.
    std::error_code missing;
    for (const fs::directory_entry& entry : fs::directory_iterator(pathToVersions, missing))
        if (const auto version = AppVersion::Parse(entry.path().filename().string()); version && entry.is_directory())
            versions.push_back(*version);
    // Compares numbers and not text, so 1.10.0 comes before 1.9.0.
    std::ranges::sort(versions, std::greater());
    return versions;
}

Result<fs::path> FindInVersions(const fs::path& pathToVersions, const fs::path& file, const std::string& appVersion) {
    const std::vector<AppVersion> versions = FindAllVersion(pathToVersions);
    // A version that can't be parsed becomes -1.0.0, which matches no ordinary folder, so the
    // search starts from the newest.
    const auto own = std::ranges::find(versions, AppVersion::Parse(appVersion).value_or(AppVersion{-1}));
    // With folders 1.3.0, 1.2.0 and 1.1.0, an app of version 1.2.0 tries 1.2.0 and then 1.1.0, but
    // never the newer 1.3.0.
    for (auto version = own == versions.end() ? versions.begin() : own; version != versions.end(); ++version)
        if (const fs::path candidate = pathToVersions / version->ToString() / file; fs::exists(candidate)) return candidate;
    return Failure{"Dont have file " + file.stem().string() + " in version " + appVersion + " and below"};
}

}
