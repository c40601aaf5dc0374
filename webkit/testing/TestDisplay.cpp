#include "webkit/testing/TestDisplay.h"
#include "engine/base/Strings.h"
#include "engine/device/GraphicsContext.h"
#include "engine/storage/Files.h"
#include "webkit/WebKitView.h"
#include <csignal>
#include <sys/prctl.h>
#include <unistd.h>

using namespace engine;

namespace webkit {

// It picks a free number itself, and ends with this process. Left to reset after its last client, it could drop the next one.
static std::string StartXvfb() {
    int ends[2];
    if (pipe(ends) != 0) return "";
    const std::string telling = std::to_string(ends[1]);
    if (fork() == 0) {
        prctl(PR_SET_PDEATHSIG, SIGTERM);
        close(STDOUT_FILENO); // or whoever runs the test would wait for it
        execlp("Xvfb", "Xvfb", "-displayfd", telling.c_str(), "-screen", "0", "1280x1280x24", "-nolisten", "tcp", "-noreset",
               nullptr);
        _exit(1);
    }
    close(ends[1]);
    std::string number;
    for (char digit; read(ends[0], &digit, 1) == 1 && digit != '\n';) number += digit;
    close(ends[0]);
    return number;
}

TestDisplay::TestDisplay() {
    static const std::string number = StartXvfb();
    if (number.empty()) throw std::runtime_error("Xvfb did not start");
    setenv("DISPLAY", (":" + number).c_str(), true);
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

}
