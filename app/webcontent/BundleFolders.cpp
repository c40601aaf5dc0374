/*
 * Decides where a bundle, its downloads and its archives lie on disk, and checks files there
 * against a manifest. BundleFolders::Of builds the paths from names that must each be a single
 * path component. Names inside a bundle go through FileInBundle, which CheckFile calls before it
 * reads anything. The remaining functions copy a bundle, finish an interrupted replacement and
 * delete archives that are no longer wanted.
 */
#include "app/webcontent/BundleFolders.h"
#include "app/config/WebBundleInfo.h"
#include "common/files/SystemUtils.h"
#include "common/runtime/ApplicationUtils.h"
#include "engine/base/Strings.h"
#include "engine/storage/Files.h"

using namespace engine;
using namespace common;
namespace fs = std::filesystem;

namespace app {

// A zero byte is refused because file functions that take C strings would cut the name there.
bool IsPlainName(std::string_view name) {
    return !IsBlank(name) && name != "." && name != ".." && !Contains(name, "/") && name.find('\0') == name.npos;
}

// Tests the text first and then the disk. The name 'img/../../x' fails at its dots, while
// 'img/a.png' fails if img is a link that leads out of the folder.
Result<fs::path> FileInBundle(const fs::path& folder, std::string_view name) {
    const Failure outside{Format("'{0}' names no file inside the bundle", name)};
    if (!std::ranges::all_of(Split(name, "/"), IsPlainName)) return outside;
    std::error_code ignored; // leaves an empty path, which lies inside nothing
    // Follows links as far as the path exists, so it also works for a file that is yet to be
    // downloaded.
    const fs::path real = fs::weakly_canonical(folder / name, ignored);
    const fs::path below = real.lexically_relative(fs::weakly_canonical(folder, ignored));
    if (below.empty() || *below.begin() == "..") return outside;
    return folder / name;
}

Result<> CheckFile(const fs::path& folder, const std::string& name, const FileDescriptor& expected) {
    const Result<fs::path> file = FileInBundle(folder, name);
    if (!file) return Failure{file.Why()};
    const Result<std::string> bytes = ReadFile(*file);
    if (!bytes) return Failure{"file is not exist from path: " + file->string()};
    const FileDescriptor found = FileDescriptor::Of(*bytes);
    if (found.Hash != expected.Hash)
        return Failure{Format("hash of file {0} are not equals hash from manifest {1}", file->string(), expected.Hash)};
    if (found.Size != expected.Size)
        return Failure{Format("size of file {0} are not equals size from manifest {1}", file->string(), expected.Size)};
    return {};
}

// Stops at the first file that fails. An empty list passes.
Result<> CheckFiles(const fs::path& folder, const FileList& files) {
    for (const auto& [name, expected] : files)
        if (const Result<> checked = CheckFile(folder, name, expected); !checked) return checked;
    return {};
}

Result<> LinkFiles(const fs::path& from, const fs::path& to) {
    std::error_code error;
    // Linked files share their content: writing into one in place would change the other bundle
    // too, so a file has to be replaced by a new one instead.
    fs::copy(from, to, fs::copy_options::recursive | fs::copy_options::create_hard_links, error);
    if (!error) return {};
    // Not every file system has links.
    if (SystemUtils::TryDeleteDirectory(to) && SystemUtils::TryCopyContentDirectory(from, to, true)) return {};
    return Failure{"can't copy " + from.string() + " to " + to.string()};
}

// Settles a replacement that was cut short. If 'game' exists, 'game.replaced' is the old copy and
// goes; if not, the old copy gets its place back.
void RepairReplacedFolders() {
    std::error_code ignored;
    // The list is complete before anything is renamed, since it is unspecified whether a running
    // directory iterator sees such changes.
    const std::vector<fs::path> folders(fs::directory_iterator(ApplicationUtils::PersistentDataPath(), ignored), {});
    for (const fs::path& aside : folders) {
        if (aside.extension() != ".replaced") continue;
        const fs::path place = fs::path(aside).replace_extension();
        if (SystemUtils::DirectoryExist(place)) SystemUtils::TryDeleteDirectory(aside);
        else SystemUtils::TryRenameDirectory(aside, place);
    }
}

std::string BundleFolders::ArchiveName(const WebBundleInfo& info) {
    // Version 1.2.3 of 'game' gives 'game1_2_3.zip'. RemoveOtherArchives relies on this form of
    // digits and underscores.
    return IsNullOrEmpty(info.Version) ? "" : info.Name.value_or("") + Replace(*info.Version, ".", "_") + ".zip";
}

void BundleFolders::RemoveOtherArchives(const WebBundleInfo& info) const {
    // The archive must have been named from the same info, or this cuts off the wrong part.
    const std::string name = info.Name.value_or(""), wanted = archive.stem().string().substr(name.size());
    std::error_code ignored;
    const std::vector<fs::path> archives(fs::directory_iterator(archive.parent_path(), ignored), {});
    for (const fs::path& other : archives) {
        const std::string stem = other.stem();
        if (other == archive || other.extension() != ".zip" || !stem.starts_with(name)) continue;
        // What looks like version 21 may be version 1 of a bundle whose name has a 2 more.
        const std::string version = stem.substr(name.size());
        const bool isVersion = version.find_first_not_of("0123456789_") == version.npos;
        // Compares how many digits the first numbers have. If 1_2 is wanted, 'game3_0' goes, but
        // 'game21_0' stays because it may be version 1.0 of 'game2'.
        if (isVersion && version.find('_') <= wanted.find('_')) SystemUtils::TryDeleteFile(other);
    }
}

Result<BundleFolders> BundleFolders::Of(const std::string& directoryName, const WebBundleInfo& info) {
    const std::string version = info.Version.value_or("");
    // A slash or dots in one of these names would move the folders below to somewhere else.
    for (const std::string& name : {directoryName, info.Name.value_or(""), version})
        if (!IsPlainName(name)) return Failure{"'" + name + "' is no name for a bundle or a version"};
    const fs::path root = ApplicationUtils::PersistentDataPath(), temp = root / "Temp", download = temp / "Download";
    return BundleFolders{.installed = root / directoryName,
                         .next = root / (directoryName + "_temp"),
                         .downloadingArchive = download / ArchiveName(info),
                         .archive = temp / ArchiveName(info),
                         .downloading = download / ("Y" + directoryName) / version,
                         .staged = download / directoryName / version};
}

}
