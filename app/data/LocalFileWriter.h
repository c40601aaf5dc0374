// The data repository's files: "<id>.data" in the persistent data folder. Failures are logged and show in the answer.
#pragma once
#include "engine/base/Result.h"
#include <filesystem>

namespace app::LocalFileWriter {

// An id may hold folders. One that leads out of the data folder has no file.
std::optional<std::filesystem::path> GetFilePath(const std::string& id);
bool FileExist(const std::string& id);
// The old content stays whole until the new one is.
bool Write(const std::string& id, std::string_view val);
engine::Result<std::string> Read(const std::string& id);
// False if there was no file.
bool Delete(const std::string& id);

}
