// A file of lines that never grows without bound: when it is full it becomes "NAME.old", and a new one begins.
// Any thread may add. It writes nothing to the app's log, so the log itself may feed it.
#pragma once
#include <filesystem>
#include <fstream>
#include <mutex>

namespace common {

class LineLog {
public:
    explicit LineLog(std::filesystem::path file, std::uintmax_t mostBytes = 2'000'000);

    // False if the line could not be written.
    bool Add(std::string_view line);

private:
    void Open();

    const std::filesystem::path file;
    const std::uintmax_t mostBytes;
    std::mutex lock;
    std::ofstream out;
    std::uintmax_t bytes = 0;
};

}
