#include "common/files/LineLog.h"

namespace fs = std::filesystem;

namespace common {

LineLog::LineLog(fs::path file, std::uintmax_t mostBytes) : file(std::move(file)), mostBytes(mostBytes) {}

bool LineLog::Add(std::string_view line) {
    const std::lock_guard held(lock);
    if (!out.is_open() || !out) Open();
    if (bytes > 0 && bytes + line.size() >= mostBytes) {
        std::error_code failed;
        fs::rename(file, file.string() + ".old", failed);
        if (failed) return false;
        Open();
    }
    bytes += line.size() + 1;
    return bool(out << line << '\n' << std::flush);
}

void LineLog::Open() {
    std::error_code failed;
    fs::create_directories(file.parent_path(), failed);
    out = std::ofstream(file, std::ios::app | std::ios::binary);
    bytes = fs::file_size(file, failed);
    if (failed) bytes = 0;
}

}
