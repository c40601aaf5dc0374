#include "webkit/testing/TestDisplay.h"
#include "engine/base/Strings.h"
#include "engine/device/GraphicsContext.h"
#include "engine/device/TestXvfb.h"
#include "engine/storage/Files.h"
#include "webkit/WebKitView.h"
#include <SDL2/SDL_video.h>
#include <X11/Xutil.h>
#include <unistd.h>

using namespace engine;

namespace webkit {

TestDisplay::TestDisplay() {
    setenv("DISPLAY", TestXvfb().c_str(), true);
    setenv("SDL_VIDEODRIVER", "x11", true);
    if (const auto opened = GraphicsContext::OpenOnDisplay(1280, 720); !opened) throw std::runtime_error(opened.Why());
    InstallWebKit();
}

std::vector<pid_t> TestDisplay::PageProcesses() {
    std::multimap<pid_t, std::pair<pid_t, std::string>> children;
    for (const auto& entry : std::filesystem::directory_iterator("/proc")) {
        const auto id = ParseInt(entry.path().filename().string());
        const auto words = Split(id ? ReadFile(entry.path() / "stat").Or("") : "", " "); // id, (name), state, parent
        if (words.size() > 3 && words[2] != "Z") children.insert({ParseInt(words[3]).value_or(0), {*id, words[1]}});
    }
    std::vector<pid_t> family{getpid()}, pages;
    for (std::size_t i = 0; i < family.size(); ++i)
        for (auto [child, end] = children.equal_range(family[i]); child != end; ++child)
            (child->second.second.starts_with("(WebKitWebProc") ? pages : family).push_back(child->second.first);
    return pages;
}

unsigned long TestDisplay::ColorInTheMiddle() {
    SDL_ShowWindow(GraphicsContext::Get().SystemWindow());
    static ::Display* const display = XOpenDisplay(nullptr);
    XImage* pixel = XGetImage(display, DefaultRootWindow(display), 640, 640, 1, 1, AllPlanes, ZPixmap);
    const unsigned long color = XGetPixel(pixel, 0, 0) & 0xffffff;
    XDestroyImage(pixel);
    return color;
}

}
