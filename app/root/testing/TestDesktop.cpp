/*
 * Acts on the topmost visible window of the test's X display through Xlib and the XTest extension.
 * The window is looked up anew for each action, so no handle is kept that could go stale. Click
 * and CloseWindow end with XSync, so the server has processed their requests when they return.
 */
#include "app/root/testing/TestDesktop.h"
#include "engine/device/TestXvfb.h"
#include <X11/extensions/XTest.h>

namespace app {

// The topmost that can be seen.
static Window ShownOn(Display* display) {
    Window root, parent, *all = nullptr, shown = None;
    unsigned count = 0;
    XQueryTree(display, DefaultRootWindow(display), &root, &parent, &all, &count);
    // XQueryTree lists children from bottom to top, so the last viewable one is the topmost. With
    // none, the result stays None.
    for (unsigned i = 0; i < count; ++i) {
        XWindowAttributes window{};
        if (XGetWindowAttributes(display, all[i], &window) && window.map_state == IsViewable) shown = all[i];
    }
    XFree(all);
    return shown;
}

TestDesktop::TestDesktop() : display(XOpenDisplay(engine::TestXvfb().c_str())) {
    // Xlib's default handler would end the process on such an error. The handler holds for the
    // whole process, not just this display.
    XSetErrorHandler([](Display*, XErrorEvent*) { return 0; }); // a window may go while it is looked at
}

TestDesktop::~TestDesktop() {
    XCloseDisplay(display);
}

void TestDesktop::Click(int x, int y) const {
    int left = 0, top = 0;
    Window child;
    XTranslateCoordinates(display, ShownOn(display), DefaultRootWindow(display), x, y, &left, &top, &child);
    XTestFakeMotionEvent(display, -1, left, top, CurrentTime);
    for (const bool down : {true, false}) XTestFakeButtonEvent(display, 1, down, CurrentTime);
    XSync(display, False);
}

bool TestDesktop::ShowsIcon() const {
    Atom type;
    int format = 0;
    unsigned long size = 0, rest = 0;
    unsigned char* icon = nullptr;
    // A length of 1 fetches just the first 32-bit unit, which is enough to tell whether the
    // property has content. Without the property, size is 0.
    XGetWindowProperty(display, ShownOn(display), XInternAtom(display, "_NET_WM_ICON", False), 0, 1, False, AnyPropertyType,
                       &type, &format, &size, &rest, &icon);
    if (icon) XFree(icon);
    return size > 0;
}

void TestDesktop::CloseWindow() const {
    const auto atom = [this](const char* name) { return XInternAtom(display, name, False); };
    XEvent event{
        .xclient = {.type = ClientMessage, .window = ShownOn(display), .message_type = atom("WM_PROTOCOLS"), .format = 32}};
    event.xclient.data.l[0] = long(atom("WM_DELETE_WINDOW"));
    XSendEvent(display, event.xclient.window, False, NoEventMask, &event);
    XSync(display, False);
}

}
