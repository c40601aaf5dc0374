// Whole files, read and written so that a crash or a full disk never leaves half of one.
#pragma once
#include "engine/Result.h"
#include <filesystem>
#include <string>
#include <string_view>

namespace engine {

Result<std::string> ReadFile(const std::filesystem::path& file);
// Makes the folders, writes beside the target, syncs and renames. After a failure the old file is untouched.
Result<> WriteFile(const std::filesystem::path& file, std::string_view content);

// A new, empty folder that goes, with all in it, when this does.
class TemporaryFolder {
public:
    TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;
    ~TemporaryFolder();

    const std::filesystem::path& Path() const { return path; }
    std::filesystem::path operator/(const std::filesystem::path& below) const { return path / below; }

private:
    std::filesystem::path path;
};

}
