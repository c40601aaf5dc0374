#include "common/files/SystemUtils.h"
#include "common/log/Logger.h"
#include "common/runtime/ApplicationUtils.h"
#include "engine/Strings.h"
#include "engine/Threads.h"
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

// The file behind a path; a packaged path that leaves the packaged root names none.
fs::path Located(const std::string& path) {
    const std::size_t mark = path.find(packagedMark);
    if (mark == path.npos || IsFile(path)) return path;
    const fs::path inside = fs::path(path.substr(mark + packagedMark.size())).relative_path().lexically_normal();
    return inside.empty() || *inside.begin() == ".." ? fs::path() : PackagedRoot() / inside;
}

std::string FromUtf16(std::string_view bytes, bool highByteFirst) {
    std::u32string characters;
    for (; bytes.size() >= 2; bytes.remove_prefix(2)) {
        const char32_t unit = std::uint8_t(bytes[!highByteFirst]) << 8 | std::uint8_t(bytes[highByteFirst]);
        const bool completesPair = unit >> 10 == 0xDC00 >> 10 && !characters.empty() && characters.back() >> 10 == 0xD800 >> 10;
        if (completesPair) characters.back() = 0x10000 + ((characters.back() & 0x3FF) << 10 | (unit & 0x3FF));
        else characters += unit;
    }
    return EncodeUtf8(characters);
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
    if (!Contains(source, packagedMark) && !IsFile(source)) {
        Logger::Error("[SystemUtils.CopyFile] source is not exist. source: " + source);
        return false;
    }
    if (AreSame(source, destination)) return true;
    const std::optional<std::string> bytes = TryReadFileBytes(source);
    if (!bytes) Logger::Error("[SystemUtils.CopyFile] bytes from source is null. source: " + source);
    return bytes && TryWriteFileByBytes(*bytes, destination);
}

bool TryCopyContentDirectory(const std::string& fromPath, const std::string& toPath, bool overwrite, bool copySubDirs) {
    if (!DirectoryExist(fromPath)) return false;
    std::vector<fs::path> folders;
    const Result<> filesCopied = Attempt([&] {
        const std::vector<fs::path> entries = Listed(fromPath);
        fs::create_directories(toPath);
        for (const fs::path& entry : entries) {
            const fs::path target = toPath / entry.filename();
            if (fs::is_directory(entry)) folders.push_back(entry);
            else if (!overwrite && fs::exists(target)) throw std::runtime_error(target.string() + " already exists");
            else CopyWhole(entry, target);
        }
    });
    if (!Reported(filesCopied,
                  "[SystemUtils.TryCopyContentDirectory] Exception to try copy files from directory: '" + fromPath + "'. "))
        return false;

    bool allCopied = true;
    for (const fs::path& folder : folders)
        if (copySubDirs && !AreSame(folder, toPath))
            allCopied &= TryCopyContentDirectory(folder, toPath / folder.filename(), overwrite);
    return allCopied;
}

std::optional<std::string> TryReadFileBytes(const std::string& path) {
    Result<std::string> bytes = ReadFile(Located(path));
    if (bytes) return std::move(*bytes);
    Logger::Error("[SystemUtils.TryReadFileBytes] Exception to try Read File bytes from: '" + path + "'. " + bytes.Why());
    return std::nullopt;
}

std::string DecodeText(const std::string& bytes) {
    if (bytes.starts_with("\xEF\xBB\xBF")) return bytes.substr(3);
    if (bytes.starts_with("\xFF\xFE") || bytes.starts_with("\xFE\xFF")) return FromUtf16(bytes.substr(2), bytes[0] == '\xFE');
    return bytes;
}

std::optional<std::string> TryReadFileText(const std::string& path) {
    const std::string writer = "[SystemUtils.TryReadFileText] ";
    const fs::path file = Located(path);
    if (!IsFile(file)) {
        if (Contains(path, packagedMark)) Logger::Warning(writer + "file not exist at patch: '" + path + "'");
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
