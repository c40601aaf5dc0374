// The real program in a real window, started and ended as a family does.
#include "app/root/testing/RealProgram.h"
#include "app/root/testing/TestApp.h"
#include "engine/device/TestXvfb.h"
#include "webkit/WebKitView.h"
#include <X11/extensions/XTest.h>

using Program = app::RealProgram;

namespace {

// What a person does to the program's window, on a desktop without a window manager.
class Desktop {
public:
    Desktop() {
        XSetErrorHandler([](Display*, XErrorEvent*) { return 0; }); // a window may go while it is looked at
    }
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

    Display* display = XOpenDisplay(engine::TestXvfb().c_str());
};

}

TEST(Program, OpensAPageComesBackAndEndsWell) {
    const app::TestDataFolder data;
    app::TestApp::SkipOnboarding();
    const Desktop desktop;
    const auto showsCatalog = [](int times) {
        return Program::Until([&] { return Program::Count("= mvu.Model+OnCatalog") >= times; });
    };

    Program program;
    ASSERT_TRUE(showsCatalog(1));
    EXPECT_TRUE(Program(R"(gravik://open?run_game={"gameId":"bubbles"})").EndsWell()); // it hands the link over
    if (webkit::SandboxWorks()) {
        ASSERT_TRUE(Program::Until([] { return Program::Count("= mvu.Model+WebGlGameSession") > 0; }));
        const auto plays = [log = Program::Log] {
            return log().rfind("= mvu.Model+") == log().rfind("= mvu.Model+WebGlGameSession");
        };
        ASSERT_TRUE(Program::Until([&] { return !plays() || (desktop.Click(56, 56), false); }));
    }
    ASSERT_TRUE(showsCatalog(2));
    program.Terminate();
    EXPECT_TRUE(program.EndsWell());

    Program again;
    ASSERT_TRUE(showsCatalog(3));
    desktop.CloseWindow();
    EXPECT_TRUE(again.EndsWell());
    EXPECT_EQ(Program::Count("Fault: "), 0) << Program::Log();
}
