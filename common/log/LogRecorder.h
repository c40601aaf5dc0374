// For tests: keeps every tagged line that is written while it lives, whether its tag is on or not.
#pragma once
#include "common/log/DebugTarv.h"

namespace common {

class LogRecorder {
public:
    std::vector<std::string> Lines() const {
        const std::lock_guard held(lock);
        return lines;
    }

    // How many lines hold this piece.
    int Count(std::string_view piece) const {
        int count = 0;
        for (const std::string& line : Lines()) count += engine::Contains(line, piece);
        return count;
    }

private:
    void Keep(std::string_view text) {
        const std::lock_guard held(lock);
        lines.emplace_back(text);
    }

    mutable std::mutex lock;
    std::vector<std::string> lines;
    engine::SharedSubscription passed =
        DebugTarv::OnLogFormat().Subscribe([this](LogSeverity, std::string_view tag, std::string_view text) {
            if (tag != DebugTag::Native) Keep(text); // the engine's lines also come as received
        });
    engine::SharedSubscription received =
        DebugTarv::LogMessageReceived().Subscribe([this](LogSeverity, std::string_view text) { Keep(text); });
};

}
