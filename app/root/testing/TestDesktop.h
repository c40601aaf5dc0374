// What a person does to the real program's window, on a desktop without a window manager. Whoever uses it links x11 and xtst.
#pragma once

struct _XDisplay;

namespace app {

class TestDesktop {
public:
    TestDesktop();
    TestDesktop(const TestDesktop&) = delete;
    ~TestDesktop();

    void Click(int x, int y) const;
    void ClickBack() const { Click(56, 56); } // in games and over pages
    bool ShowsIcon() const;                   // of the window, in lists of windows
    void CloseWindow() const;

private:
    _XDisplay* display;
};

}
