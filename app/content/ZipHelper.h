// Unpacks ZIP archives. Files of the same name are replaced, each whole or not at all; links become plain files;
// an entry that would leave the target folder, or has not the size that it declares, fails the work.
// Success means that all is on the disk. All but the task block, and are for any thread.
#pragma once
#include "engine/base/Result.h"
#include "engine/flow/Task.h"
#include <filesystem>

namespace app::ZipHelper {

// Of all entries together, in bytes. A text that is asked for alone may only have largestText.
inline constexpr std::uint64_t largestContent = 512 << 20, largestText = 8 << 20;
inline constexpr int mostEntries = 20'000;

// Logs a failure, and tries StreamCopyArchive before it gives up.
engine::Result<> UnzipUpdateArchive(const std::filesystem::path& fromPath, const std::filesystem::path& toPath);
// Makes only the folders that have entries of their own.
engine::Result<> StreamCopyArchive(const std::filesystem::path& fromPath, const std::filesystem::path& toPath);
// Of an archive in memory; these make all the folders that they need.
engine::Result<> StreamCopyArchiveData(std::string_view data, const std::filesystem::path& toPath);
engine::Task<engine::Result<>> StreamCopyArchiveAsync(std::string data, std::filesystem::path toPath);

// The text of the first entry whose own name contains fileName; empty if there is none, or it cannot be read.
std::string GetFileByName(std::string_view zipData, std::string_view fileName);

}
