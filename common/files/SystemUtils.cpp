#include "common/files/SystemUtils.h"
#include "common/log/Logger.h"
#include "common/runtime/ApplicationUtils.h"
#include "common/text/Utf16.h"
#include "engine/base/Strings.h"
#include "engine/flow/Threads.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include <climits>

using namespace engine;
namespace fs = std::filesystem;

namespace common {

namespace {

constexpr std::string_view packagedMark = "jar:";
constexpr std::uint64_t megabyte = 1 << 20;

// Turns what the file system throws into a result.
template <class Work> Result<> Attempt(Work work) {
    try {
        work();
        return {};
    } catch (const std::runtime_error& error) {
        return Failure{error.what()};
    }
}

// Answers whether it went well, and logs why if not.
bool Reported(const Result<>& result, const std::string& whatFailed) {
    if (!result) Logger::Error(whatFailed + result.Why());
    return bool(result);
}

bool IsFile(const fs::path& path) {
    std::error_code absent;
    return fs::is_regular_file(path, absent);
}

bool AreSame(const fs::path& one, const fs::path& other) {
    std::error_code absent;
    return fs::equivalent(one, other, absent);
}

// Only at the start: further on, the mark may have come from an address or an archive.
bool IsPackaged(const std::string& path) {
    return path.starts_with(packagedMark);
}

// The file behind a path; a packaged path that leaves the packaged root names none.
fs::path Located(const std::string& path) {
    if (!IsPackaged(path)) return path;
    return FileBelow(PackagedRoot(), path.substr(packagedMark.size())).value_or(fs::path());
}

std::u16string UnitsOf(std::string_view bytes, bool highByteFirst) {
    std::u16string units;
    for (; bytes.size() >= 2; bytes.remove_prefix(2)) {
        const std::uint8_t high = bytes[highByteFirst ? 0 : 1], low = bytes[highByteFirst ? 1 : 0];
        units += char16_t(high << 8 | low);
    }
    return units;
}

// Unlike the library's copy, this leaves no half file at the target.
void CopyWhole(const fs::path& from, const fs::path& to) {
    const Result<std::string> bytes = ReadFile(from);
    const Result<> written = bytes ? WriteFile(to, *bytes) : Failure{bytes.Why()};
    if (!written) throw std::runtime_error(written.Why());
}

// The old target waits beside its place until the new one is there.
void ReplaceDirectory(const fs::path& from, const fs::path& to) {
    if (!fs::is_directory(to)) return fs::rename(from, to);
    const fs::path aside = to.string() + ".replaced";
    fs::remove_all(aside);
    fs::rename(to, aside);
    std::error_code error;
    fs::rename(from, to, error);
    if (error) {
        fs::rename(aside, to);
        throw fs::filesystem_error("cannot rename", from, to, error);
    }
    fs::remove_all(aside, error);
}

std::vector<fs::path> Listed(const fs::path& folder) {
    std::vector<fs::path> entries(fs::directory_iterator(folder), {});
    std::ranges::sort(entries);
    return entries;
}

struct FolderCopy {
    fs::path destination; // never copied itself, wherever in the source it lies
    bool overwrite, copySubDirs;

    bool Copy(const fs::path& from, const fs::path& to) const {
        std::vector<fs::path> folders;
        if (!Reported(Attempt([&] { folders = CopyFiles(from, to); }),
                      "[SystemUtils.TryCopyContentDirectory] Exception to try copy files from directory: '" + from.string() +
                          "'. "))
            return false;

        bool allCopied = true;
        for (const fs::path& folder : folders)
            if (copySubDirs && !AreSame(folder, destination)) allCopied &= Copy(folder, to / folder.filename());
        return allCopied;
    }

    // Answers the folders that lie beside them.
    std::vector<fs::path> CopyFiles(const fs::path& from, const fs::path& to) const {
        const std::vector<fs::path> entries = Listed(from);
        fs::create_directories(to);
        std::vector<fs::path> folders;
        for (const fs::path& entry : entries) {
            const fs::path target = to / entry.filename();
            if (fs::is_directory(entry)) folders.push_back(entry);
            else if (!overwrite && fs::exists(target)) throw std::runtime_error(target.string() + " already exists");
            else CopyWhole(entry, target);
        }
        return folders;
    }
};

std::string JoinedToRoot(const std::string& root, const std::string& path, std::string_view caller) {
    if (!IsBlank(path)) return fs::path(root) / path;
    Logger::Warning(Format("[SystemUtils.{0}] path is null or empty string.", caller));
    return path;
}

}

namespace SystemUtils {

Result<> mkdirp(const std::string& path) {
    const fs::path folder = fs::path(path).parent_path();
    return Attempt([&] {
        if (!folder.empty()) fs::create_directories(folder);
    });
}

bool DirectoryExist(const std::string& path) {
    bool exists = false;
    Reported(Attempt([&] { exists = fs::is_directory(path); }), "[SystemUtils.DirectoryExist] path: " + path + ". ");
    return exists;
}

std::int64_t GetFileSizeInBytes(const std::string& filePath) {
    const std::string writer = "[SystemUtils.GetFileSizeInBytes] ";
    std::int64_t size = 0;
    if (filePath.empty()) Logger::Log(writer + "filePath is null or empty");
    else if (!IsFile(filePath)) Logger::Error(writer + "file is not exist from path: " + filePath);
    else if (const Result<> measured = Attempt([&] { size = fs::file_size(filePath); }); !measured)
        Logger::Error(writer + measured.Why() + ". filePath = " + filePath);
    return size;
}

bool TryDeleteDirectory(const std::string& path, bool recursive) {
    if (!DirectoryExist(path)) return true;
    return Reported(Attempt([&] { recursive ? fs::remove_all(path) : fs::remove(path); }),
                    "[SystemUtils.TryDeleteDirectoryFromPath] Exception to try Delete directory from path: " + path + ". ");
}

bool TryDeleteFile(const std::string& path) {
    if (!IsFile(path)) return true;
    return Reported(Attempt([&] { fs::remove(path); }),
                    "[SystemUtils.TryDeleteFileFromPath] Exception to try Delete file from path: " + path + ". ");
}

bool TryRenameDirectory(const std::string& from, const std::string& to) {
    const Result<> renamed = Attempt([&] {
        if (!fs::is_directory(from)) throw std::runtime_error("directory doesn't exist!");
        if (!AreSame(from, to)) ReplaceDirectory(from, TrimEnd(to, "/"));
    });
    return Reported(
        renamed, Format("[SystemUtils.TryRenameDirectory] Exception to try Rename directory from: '{0}' to '{1}'. ", from, to));
}

bool TryMoveFile(const std::string& pathFrom, const std::string& pathTo) {
    if (!IsFile(pathFrom)) return false;
    const auto move = [&] {
        std::error_code error;
        fs::rename(pathFrom, pathTo, error);
        if (!error) return;
        if (error != std::errc::cross_device_link) throw std::system_error(error);
        CopyWhole(pathFrom, pathTo);
        fs::remove(pathFrom);
    };
    const Result<> prepared = mkdirp(pathTo);
    return Reported(
        prepared ? Attempt(move) : prepared,
        Format("[SystemUtils.TryMoveFile] Exception to try Move file from path: {0} to path: {1}. Message: ", pathFrom, pathTo));
}

bool CopyFile(const std::string& source, const std::string& destination) {
    if (source.empty() || destination.empty()) return false;
    if (!IsPackaged(source) && !IsFile(source)) {
        Logger::Error("[SystemUtils.CopyFile] source is not exist. source: " + source);
        return false;
    }
    if (AreSame(source, destination)) return true;
    const std::optional<std::string> bytes = TryReadFileBytes(source);
    if (!bytes) Logger::Error("[SystemUtils.CopyFile] bytes from source is null. source: " + source);
    return bytes && TryWriteFileByBytes(*bytes, destination);
}

bool TryCopyContentDirectory(const std::string& fromPath, const std::string& toPath, bool overwrite, bool copySubDirs) {
    return DirectoryExist(fromPath) && FolderCopy{toPath, overwrite, copySubDirs}.Copy(fromPath, toPath);
}

std::optional<std::string> TryReadFileBytes(const std::string& path) {
    Result<std::string> bytes = ReadFile(Located(path));
    if (bytes) return std::move(*bytes);
    Logger::Error("[SystemUtils.TryReadFileBytes] Exception to try Read File bytes from: '" + path + "'. " + bytes.Why());
    return std::nullopt;
}

std::string DecodeText(const std::string& bytes) {
    if (bytes.starts_with("\xEF\xBB\xBF")) return bytes.substr(3);
    const bool highByteFirst = bytes.starts_with("\xFE\xFF");
    if (highByteFirst || bytes.starts_with("\xFF\xFE")) return FromUtf16(UnitsOf(bytes.substr(2), highByteFirst));
    return bytes;
}

std::optional<std::string> TryReadFileText(const std::string& path) {
    const std::string writer = "[SystemUtils.TryReadFileText] ";
    const fs::path file = Located(path);
    if (!IsFile(file)) {
        if (IsPackaged(path)) Logger::Warning(writer + "file not exist at patch: '" + path + "'");
        return std::nullopt;
    }
    const Result<std::string> bytes = ReadFile(file);
    if (!bytes) {
        Logger::Error(writer + "Exception to try Read File Text from: '" + path + "'. " + bytes.Why());
        return std::nullopt;
    }
    std::string text = DecodeText(*bytes);
    if (text.empty()) Logger::Error(writer + "Empty file read from: '" + path + "'.");
    return text;
}

bool TryWriteFileByBytes(std::string_view fileBytes, const std::string& destinationPath) {
    return Reported(destinationPath.ends_with('/') ? mkdirp(destinationPath) : WriteFile(destinationPath, fileBytes),
                    "[SystemUtils.TryWriteFileByBytes] Exception to try write file by bytes to path: '" + destinationPath +
                        "'. ");
}

Task<bool> CopyFileAsync(std::string source, std::string destination) {
    co_return co_await OnWorker([=] { return CopyFile(source, destination); });
}

Task<std::optional<std::string>> TryReadFileBytesAsync(std::string path) {
    co_return co_await OnWorker([=] { return TryReadFileBytes(path); });
}

Task<std::optional<std::string>> TryReadFileTextAsync(std::string path) {
    co_return co_await OnWorker([=] { return TryReadFileText(path); });
}

std::string GetPathInFreshCache(const std::string& path, const std::string& freshCacheRoot) {
    return JoinedToRoot(freshCacheRoot, path, "GetPathInFreshCache");
}

std::string GetPathInCache(const std::string& path, const std::optional<std::string>& cacheRoot) {
    return JoinedToRoot(cacheRoot ? *cacheRoot : ApplicationUtils::PersistentDataPath(), path, "GetPathInCache");
}

DateTime ToBirthDate(std::int64_t birthDateInMilliseconds) {
    const std::int64_t seconds = birthDateInMilliseconds / 1000;
    return DateTime::From(1970, 1, 1)->AddSeconds(double(seconds)) + std::chrono::milliseconds(birthDateInMilliseconds % 1000);
}

}

Result<> PersistentDataUtils::ClearPersistentDataPath() {
    const fs::path folder = ApplicationUtils::PersistentDataPath();
    return Attempt([&] {
        if (!fs::is_directory(folder)) return;
        for (const fs::path& entry : Listed(folder)) fs::remove_all(entry);
    });
}

int Memory::AvailableSpaceInMb() {
    std::error_code error;
    const fs::space_info space = fs::space(ApplicationUtils::PersistentDataPath(), error);
    return error ? 0 : int(std::min<std::uint64_t>(space.available / megabyte, INT_MAX));
}

std::uint64_t Memory::AvailableSpaceInBytes() {
    return AvailableSpaceInMb() * megabyte;
}

double Memory::ConvertBytesToMegabytes(std::uint64_t bytes) {
    return float(bytes) / megabyte;
}

}
