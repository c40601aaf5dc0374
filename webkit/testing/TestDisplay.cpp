/*
 * Puts the game on a virtual display and then acts as the person before it, over a second
 * connection to the X server. Colours are read from the whole desktop, and the pointer is moved
 * and pressed through XTest, so windows above the game count as they would for a person. The
 * constructor must come first, because it sets the display that both connections use.
 */
#include "webkit/testing/TestDisplay.h"
#include "engine/device/GraphicsContext.h"
#include "engine/device/TestXvfb.h"
#include "webkit/WebKitView.h"
#include <SDL2/SDL.h>
#include <X11/Xutil.h>
#include <X11/extensions/XTest.h>

using namespace engine;

namespace webkit {

TestDisplay::TestDisplay() {
    setenv("DISPLAY", TestXvfb().c_str(), true);
    setenv("SDL_VIDEODRIVER", "x11", true);
    if (const auto opened = GraphicsContext::OpenOnDisplay(1280, 720); !opened) throw std::runtime_error(opened.Why());
    InstallWebKit();
}

static ::Display* Desktop() {
    // Opened at the first call and kept; nullptr means the display named in DISPLAY.
    static ::Display* const display = XOpenDisplay(nullptr);
    return display;
}

static std::pair<int, int> OnDesktop(int x, int y) {
    SDL_Window* const game = GraphicsContext::Get().SystemWindow();
    SDL_ShowWindow(game);
    int left = 0, top = 0;
    SDL_GetWindowPosition(game, &left, &top);
    return {left + x, top + y};
}

unsigned long TestDisplay::ColorAt(int x, int y) {
    const auto [left, top] = OnDesktop(x, y);
    XImage* pixel = XGetImage(Desktop(), DefaultRootWindow(Desktop()), left, top, 1, 1, AllPlanes, ZPixmap);
    const unsigned long color = XGetPixel(pixel, 0, 0) & 0xffffff;
    XDestroyImage(pixel);
    return color;
}

int TestDisplay::Windows() {
    Window root, parent, *all = nullptr;
    unsigned count = 0;
    XQueryTree(Desktop(), DefaultRootWindow(Desktop()), &root, &parent, &all, &count);
    // Looks at direct children of the root, so a view inside the game's window adds nothing.
    const int shown = int(std::count_if(all, all + count, [](Window one) {
        XWindowAttributes window{};
        return XGetWindowAttributes(Desktop(), one, &window) && window.map_state == IsViewable;
    }));
    XFree(all);
    return shown;
}

void TestDisplay::PointAt(int x, int y) {
    const auto [left, top] = OnDesktop(x, y);
    XTestFakeMotionEvent(Desktop(), -1, left, top, CurrentTime);
    // Waits until the server has handled the move, which could otherwise still lie in Xlib's
    // buffer.
    XSync(Desktop(), False);
}

void TestDisplay::HoldButton(bool down) {
    XTestFakeButtonEvent(Desktop(), 1, down, CurrentTime);
    XSync(Desktop(), False);
}

bool TestDisplay::GameFeelsClick() {
    SDL_PumpEvents();
    // Throws out earlier events, so that an old press is not taken for this one.
    SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT);
    for (const bool down : {true, false}) HoldButton(down);
    SDL_PumpEvents();
    SDL_Event click;
    return SDL_PeepEvents(&click, 1, SDL_GETEVENT, SDL_MOUSEBUTTONDOWN, SDL_MOUSEBUTTONDOWN) == 1;
}

}
