// Finds files in local copies of the content repositories, which keep a folder for each version of the app.
#pragma once
#include "engine/base/Result.h"
#include <filesystem>
#include <optional>
#include <vector>

namespace developer {

struct AppVersion {
    // "1.2.3"; what follows a third dot is ignored.
    static std::optional<AppVersion> Parse(std::string_view text);
    std::string ToString() const;
    auto operator<=>(const AppVersion&) const = default;

    int MainVersion = 0, SubVersion = 0, SubSubVersion = 0;
};

// The newest first.
std::vector<AppVersion> FindAllVersion(const std::filesystem::path& pathToVersions);
// VERSION/file, from the app's version towards older ones; from the newest, if the app's has no folder.
engine::Result<std::filesystem::path> FindInVersions(const std::filesystem::path& pathToVersions,
                                                     const std::filesystem::path& file, const std::string& appVersion);

}
