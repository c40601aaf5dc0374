// An entry of the desktop's menu. Each word of its command reaches the program as one argument, whatever it holds.
#pragma once
#include "engine/base/Result.h"
#include <vector>

namespace app {

struct DesktopEntry {
    // Fails for control characters, which could begin a line of their own.
    engine::Result<std::string> Text() const;

    std::string name, icon;
    std::vector<std::string> command;
};

}
