// For tests: real web views, on a display of this process's own. Make one before the engine.
#pragma once
#include "webkit/PageProcesses.h"

namespace webkit {

struct TestDisplay {
    // Throws if Xvfb cannot be started.
    TestDisplay();
    // Those in which pages run.
    static std::vector<pid_t> PageProcesses() { return webkit::PageProcesses("WebKitWebProc"); }
    // 0xRRGGBB, as a person sees it. Points are pixels from the upper left of the game's window.
    static unsigned long ColorAt(int x, int y);
    // How many there are on the desktop.
    static int Windows();
    static void PointAt(int x, int y);
    static void HoldButton(bool down);
    // A real click there; whether the game's window was told of it, rather than the page.
    static bool GameFeelsClick();
};

}
