// Collects the log for a test. A fault that the test did not take fails it.
#pragma once
#include "engine/base/Log.h"
#include <algorithm>
#include <gtest/gtest.h>
#include <mutex>

namespace engine {

class TestLog {
public:
    TestLog() {
        before = SetLogHandler([this](LogLevel level, std::string_view text) {
            const std::lock_guard held(lock);
            lines.emplace_back(text);
            if (level == LogLevel::Fault) faults.emplace_back(text);
        });
    }
    ~TestLog() {
        SetLogHandler(before);
        for (const std::string& fault : faults) ADD_FAILURE() << fault;
        if (testing::Test::HasFailure())
            for (const std::string& line : lines) std::fprintf(stderr, "log: %s\n", line.c_str());
    }

    std::vector<std::string> TakeFaults() {
        const std::lock_guard held(lock);
        return std::exchange(faults, {});
    }
    // How many lines hold this text.
    int Logged(std::string_view part) {
        const std::lock_guard held(lock);
        return int(std::ranges::count_if(lines, [&](const std::string& line) { return line.find(part) != std::string::npos; }));
    }

private:
    std::mutex lock;
    std::vector<std::string> lines, faults;
    LogHandler before;
};

}
