// The app's file and folder routines. A failure is logged and shows in the answer, and never costs a file that was there.
// Any thread may call them; the ...Async forms are for tasks and do the work on a worker.
// A path that starts with "jar:" names a packaged file by what follows it: "jar:common/resources/x.json".
#pragma once
#include "engine/base/DateTime.h"
#include "engine/base/Result.h"
#include "engine/flow/Task.h"
#include <cstdint>
#include <optional>
#include <string>

namespace common {

namespace SystemUtils {

// Makes the folders before the last "/".
engine::Result<> mkdirp(const std::string& path);
bool DirectoryExist(const std::string& path);
std::int64_t GetFileSizeInBytes(const std::string& filePath);

// True if it is gone, or was never there.
bool TryDeleteDirectory(const std::string& path, bool recursive = true);
bool TryDeleteFile(const std::string& path);

// These replace the target; a source that is its own target stays as it is.
bool TryRenameDirectory(const std::string& from, const std::string& to);
bool TryMoveFile(const std::string& pathFrom, const std::string& pathTo);
bool CopyFile(const std::string& source, const std::string& destination);
engine::Task<bool> CopyFileAsync(std::string source, std::string destination);
// False if anything, at any depth, was not copied.
bool TryCopyContentDirectory(const std::string& fromPath, const std::string& toPath, bool overwrite, bool copySubDirs = true);

std::optional<std::string> TryReadFileBytes(const std::string& path);
engine::Task<std::optional<std::string>> TryReadFileBytesAsync(std::string path);
// As UTF-8, whatever the byte-order mark says.
std::string DecodeText(const std::string& bytes);
// The same from a file. A missing file is no error.
std::optional<std::string> TryReadFileText(const std::string& path);
engine::Task<std::optional<std::string>> TryReadFileTextAsync(std::string path);
// A path that ends in "/" only makes that folder.
bool TryWriteFileByBytes(std::string_view fileBytes, const std::string& destinationPath);

std::string GetPathInFreshCache(const std::string& path, const std::string& freshCacheRoot = "fresh");
// Without a root, in the persistent data folder.
std::string GetPathInCache(const std::string& path, const std::optional<std::string>& cacheRoot = {});

// Since 1970, without a zone.
engine::DateTime ToBirthDate(std::int64_t birthDateInMilliseconds);

}

namespace PersistentDataUtils {
// The folder itself stays.
engine::Result<> ClearPersistentDataPath();
}

// Free space where the persistent data lies, in whole megabytes.
namespace Memory {
int AvailableSpaceInMb();
std::uint64_t AvailableSpaceInBytes();
double ConvertBytesToMegabytes(std::uint64_t bytes);
}

}
