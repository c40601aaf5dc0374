// The "manifest.json" at the top of every bundle: its name, its version, and each of its files.
#pragma once
#include "engine/base/Result.h"
#include <filesystem>

namespace engine {
class JsonMembers;
}

namespace app {

inline constexpr char ManifestFileName[] = "manifest.json";

struct FileDescriptor {
    static FileDescriptor Of(std::string_view bytes);
    static bool IsSame(const FileDescriptor& file1, const FileDescriptor& file2) { return file1 == file2; }
    bool operator==(const FileDescriptor&) const = default;

    std::string Hash; // SHA-256, in lower case
    std::int64_t Size = 0;

    void Describe(engine::JsonMembers& members);
};

// By path inside the bundle, in the manifest's order.
using FileList = std::vector<std::pair<std::string, FileDescriptor>>;

// Files that are put into the bundle from the content cache.
struct Dependencies {
    std::vector<std::pair<std::string, std::string>> Cache; // from a path inside the bundle to an address

    void Describe(engine::JsonMembers& members);
};

struct ZipDataManifest {
    // Of the manifest at the top of an archive that lies in this file.
    static engine::Result<ZipDataManifest> OfArchive(const std::filesystem::path& archive);

    double TotalSize() const;

    std::optional<app::Dependencies> Dependencies;
    FileList Files;
    std::string Version, Name;

    void Describe(engine::JsonMembers& members);
};

namespace ContentUpdater {
// None if there is no such file; also none, with a line in the log, if it cannot be read.
std::optional<ZipDataManifest> TryLoadManifestFromCache(const std::filesystem::path& pathToManifest);
}

}
