// What the app writes to the terminal while this lives: its faults, and more only if a developer asks for it.
#pragma once
#include "engine/base/Log.h"
#include "engine/flow/Event.h"
#include <atomic>

namespace program {

class Terminal {
public:
    // With tags: the log's lines of these, whatever the configuration says, and the commands of both loops.
    explicit Terminal(const std::vector<std::string>& tags);
    ~Terminal() { engine::SetLogHandler(before); }

    int Faults() const { return faults; }

private:
    std::atomic<int> faults = 0;
    engine::LogHandler before;
    engine::Subscription commands;
};

}
