// Whole files, read and written so that a crash or a full disk never leaves half of one.
#pragma once
#include "engine/base/Result.h"
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

Result<std::string> ReadFile(const std::filesystem::path& file);
// Makes the folders, writes beside the target, syncs and renames. After a failure the old file is untouched.
Result<> WriteFile(const std::filesystem::path& file, std::string_view content);

// The same, piece by piece. The target appears only with Commit; without it, what was written goes when this does.
class PartialFile {
public:
    explicit PartialFile(std::filesystem::path target);
    PartialFile(const PartialFile&) = delete;
    ~PartialFile();

    // A failure is also the answer of every later call.
    Result<> Write(std::string_view piece);
    // Without the sync a crash of the program is survived, but a power cut may not be.
    Result<> Commit(bool sync = true);

private:
    std::filesystem::path target;
    std::string partial;
    int number = -1;
    Result<> state;
};

// For many files that were committed without the sync: much quicker than a sync for each.
Result<> SyncFiles(const std::vector<std::filesystem::path>& files);

// Whether this is a file that is being written, or that a crash left behind.
bool IsPartialFile(const std::filesystem::path& file);

// What a path from outside names in this folder, with or without a "/" in front; none if it leaves the folder.
std::optional<std::filesystem::path> FileBelow(const std::filesystem::path& folder, std::string_view path);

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
