/*
 * Reads bundle manifests, either out of an archive or from a loose JSON file, and lists in the
 * Describe methods which JSON member belongs to which field. The same Describe serves reading and
 * writing, so a renamed member changes both.
 */
#include "app/webcontent/ZipDataManifest.h"
#include "app/content/HashHelper.h"
#include "app/content/ZipHelper.h"
#include "common/files/JsonUtilities.h"
#include "engine/storage/Files.h"

using namespace engine;
using namespace common;
namespace fs = std::filesystem;

namespace app {

// The size counts bytes, not characters, and belongs to the same content as the hash.
FileDescriptor FileDescriptor::Of(std::string_view bytes) {
    return {HashHelper::GetHashSha256(bytes), std::int64_t(bytes.size())};
}

void FileDescriptor::Describe(JsonMembers& members) {
    members("hash", Hash);
    members("size", Size);
}

void Dependencies::Describe(JsonMembers& members) {
    members("cache", Cache);
}

Result<ZipDataManifest> ZipDataManifest::OfArchive(const fs::path& archive) {
    const Result<std::string> bytes = ReadFile(archive);
    // A file that cannot be read passes its reason on, and no unpacking is tried.
    if (!bytes) return Failure{bytes.Why()};
    return FromJsonText<ZipDataManifest>(ZipHelper::GetFileByName(*bytes, ManifestFileName));
}

double ZipDataManifest::TotalSize() const {
    // An empty list gives 0.
    double total = 0;
    for (const auto& [name, file] : Files) total += double(file.Size);
    return total;
}

void ZipDataManifest::Describe(JsonMembers& members) {
    // The only optional field, and so the only one with IgnoreNull.
    members("dependencies", Dependencies).IgnoreNull();
    members("files", Files);
    members("version", Version);
    members("name", Name);
}

std::optional<ZipDataManifest> ContentUpdater::TryLoadManifestFromCache(const fs::path& pathToManifest) {
    const std::optional<std::string> text = SystemUtils::TryReadFileText(pathToManifest);
    return text ? JsonUtilities::DeserializeTo<ZipDataManifest>(*text) : std::nullopt;
}

}
