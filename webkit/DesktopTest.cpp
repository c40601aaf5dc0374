// A real window on a desktop that has its own mind.
#include "engine/TestScene.h"
#include "engine/window/Window.h"
#include "webkit/testing/TestDisplay.h"
#include <X11/Xlib.h>
#include <gtest/gtest.h>
#include <thread>

// One that tiles, or maximises whatever opens, gives each window a size and keeps it there.
static void Tile(const std::stop_token& over, Display* desktop) {
    while (!over.stop_requested()) {
        XEvent event{};
        if (XCheckTypedEvent(desktop, MapRequest, &event)) {
            XResizeWindow(desktop, event.xmaprequest.window, 960, 1020);
            XMapWindow(desktop, event.xmaprequest.window);
            XFlush(desktop);
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    XCloseDisplay(desktop);
}

TEST(Desktop, MayGiveAWindowAnotherSizeAsItOpens) {
    const webkit::TestDisplay display;
    Display* const desktop = XOpenDisplay(nullptr);
    XSelectInput(desktop, DefaultRootWindow(desktop), SubstructureRedirectMask);
    XSync(desktop, False);
    const std::jthread tiling(Tile, desktop);

    engine::TestScene game;
    const auto window = engine::Window::Open(game, "Test");
    ASSERT_TRUE(window) << window.Why();
    EXPECT_EQ(game.screenSize, (engine::Vector{960, 1020}));
}
