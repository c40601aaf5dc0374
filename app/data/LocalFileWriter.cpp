/*
 * Keeps whole texts in files below the persistent data folder, one for each id. Every operation
 * first turns its id into a path through GetFilePath; if there is none, reading and writing fail
 * with BadId, and the other two answer false. Nothing is remembered between calls.
 */
#include "app/data/LocalFileWriter.h"
#include "common/files/SystemUtils.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"
#include "engine/storage/Files.h"

using namespace engine;
using namespace common;
namespace fs = std::filesystem;

namespace app::LocalFileWriter {

namespace {

Failure BadId(const std::string& id) {
    return {"the id leads out of the data folder: " + id};
}

}

std::optional<fs::path> GetFilePath(const std::string& id) {
    // In std::filesystem, joining a folder with an absolute path drops the folder, so such an id
    // is turned away before the join.
    if (id.starts_with('/')) return std::nullopt;
    return FileBelow(ApplicationUtils::PersistentDataPath(), id + ".data");
}

bool FileExist(const std::string& id) {
    const std::optional<fs::path> file = GetFilePath(id);
    if (!file) return false;
    std::error_code error;
    const fs::file_status status = fs::status(*file, error);
    // A file that does not exist still has a known status, so only a failed query is logged. A
    // folder of that name does not count as a file.
    if (!fs::status_known(status))
        DebugTarv::LogError(DebugTag::Client, "LocalFileWriter check exist data on disk failed. StackTrace: " + error.message());
    return fs::is_regular_file(status);
}

bool Write(const std::string& id, std::string_view val) {
    const std::optional<fs::path> file = GetFilePath(id);
    const Result<> written = file ? WriteFile(*file, val) : BadId(id);
    if (!written)
        DebugTarv::LogError(DebugTag::Critical, "LocalFileWriter save data to disk failed. StackTrace: " + written.Why());
    return bool(written);
}

Result<std::string> Read(const std::string& id) {
    const std::optional<fs::path> file = GetFilePath(id);
    const Result<std::string> text = file ? ReadFile(*file) : BadId(id);
    if (!text) DebugTarv::LogError(DebugTag::Critical, "LocalFileWriter Load from disk failed. StackTrace: " + text.Why());
    return text;
}

bool Delete(const std::string& id) {
    // The path can be dereferenced because FileExist is true only for an id that has one.
    return FileExist(id) && SystemUtils::TryDeleteFile(*GetFilePath(id));
}

}
