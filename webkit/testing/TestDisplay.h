// For tests: real web views, on a display of this process's own. Make one before the engine.
#pragma once
#include <sys/types.h>
#include <vector>

namespace webkit {

struct TestDisplay {
    // Throws if Xvfb cannot be started.
    TestDisplay();
    // The processes below this one in which pages run.
    static std::vector<pid_t> PageProcesses();
    // 0xRRGGBB, as a person sees it.
    static unsigned long ColorInTheMiddle();
};

}
