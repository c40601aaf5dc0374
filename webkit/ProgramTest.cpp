// The real program in a real window, started and ended as a family does.
#include "app/root/testing/TestApp.h"
#include "engine/base/Strings.h"
#include "webkit/WebKitView.h"
#include "webkit/testing/TestDisplay.h"
#include <X11/extensions/XTest.h>
#include <csignal>
#include <fcntl.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace engine;
using namespace std::chrono_literals;

namespace {

template <class Condition> bool Until(const Condition& condition) {
    for (const auto end = std::chrono::steady_clock::now() + 80s; std::chrono::steady_clock::now() < end;) {
        if (condition()) return true;
        std::this_thread::sleep_for(50ms);
    }
    return condition();
}

class Program {
public:
    explicit Program(const std::string& link = "") : process(fork()) {
        if (process != 0) return;
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        dup2(open(Log().c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600), STDERR_FILENO);
        const auto programs = std::filesystem::read_symlink("/proc/self/exe").parent_path();
        execl((programs / "gravik").c_str(), "gravik", "--data", DataFolder().c_str(), "--devserver", (programs / "devserver").c_str(),
              "--log", "Client", link.empty() ? nullptr : link.c_str(), nullptr);
        _exit(127);
    }
    ~Program() {
        if (process > 0 && kill(process, SIGKILL) == 0) waitpid(process, nullptr, 0);
    }

    // Of all that ran in this folder.
    static std::filesystem::path Log() { return DataFolder() / "program.log"; }
    static int Count(const std::string& piece) { return int(Split(ReadFile(Log()).Or(""), piece).size()) - 1; }

    void Terminate() const { kill(process, SIGTERM); }
    bool EndsWell() {
        int status = -1;
        if (!Until([&] { return waitpid(process, &status, WNOHANG) == process; })) return false;
        process = 0;
        return status == 0;
    }

private:
    pid_t process;
};

// What a person does to the program's window, on a desktop without a window manager.
class Desktop {
public:
    ~Desktop() { XCloseDisplay(display); }

    void Click(int x, int y) const {
        int left = 0, top = 0;
        Window child;
        XTranslateCoordinates(display, Shown(), DefaultRootWindow(display), x, y, &left, &top, &child);
        XTestFakeMotionEvent(display, -1, left, top, CurrentTime);
        for (const bool down : {true, false}) XTestFakeButtonEvent(display, 1, down, CurrentTime);
        XSync(display, False);
    }
    void CloseWindow() const {
        XEvent event{.xclient = {.type = ClientMessage, .window = Shown(), .message_type = Atom("WM_PROTOCOLS"), .format = 32}};
        event.xclient.data.l[0] = long(Atom("WM_DELETE_WINDOW"));
        XSendEvent(display, event.xclient.window, False, NoEventMask, &event);
        XSync(display, False);
    }

private:
    ::Atom Atom(const char* name) const { return XInternAtom(display, name, False); }
    // The topmost that can be seen.
    Window Shown() const {
        Window root, parent, *all = nullptr, shown = None;
        unsigned count = 0;
        XQueryTree(display, DefaultRootWindow(display), &root, &parent, &all, &count);
        for (unsigned i = 0; i < count; ++i) {
            XWindowAttributes window{};
            if (XGetWindowAttributes(display, all[i], &window) && window.map_state == IsViewable) shown = all[i];
        }
        XFree(all);
        return shown;
    }

    Display* display = XOpenDisplay(nullptr);
};

}

TEST(Program, OpensAPageComesBackAndEndsWell) {
    const webkit::TestDisplay display;
    const app::TestDataFolder data;
    app::TestApp::SkipOnboarding();
    const Desktop desktop;
    const auto showsCatalog = [](int times) {
        return Until([&] { return Program::Count("= mvu.Model+OnCatalog") >= times; });
    };

    Program program;
    ASSERT_TRUE(showsCatalog(1));
    EXPECT_TRUE(Program(R"(gravik://open?run_game={"gameId":"bubbles"})").EndsWell()); // it hands the link over
    if (webkit::SandboxWorks()) {
        ASSERT_TRUE(Until([] { return Program::Count("= mvu.Model+WebGlGameSession") > 0; }));
        ASSERT_TRUE(Until([&] { return desktop.Click(72, 72), Program::Count("game.w.exit_game") > 0; }));
    }
    ASSERT_TRUE(showsCatalog(2));
    program.Terminate();
    EXPECT_TRUE(program.EndsWell());

    Program again;
    ASSERT_TRUE(showsCatalog(3));
    desktop.CloseWindow();
    EXPECT_TRUE(again.EndsWell());
    EXPECT_EQ(Program::Count("Fault: "), 0) << ReadFile(Program::Log()).Or("");
}
