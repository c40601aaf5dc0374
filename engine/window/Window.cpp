#include "engine/window/Window.h"
#include "engine/base/Log.h"
#include "engine/device/Clipboard.h"
#include "engine/device/Display.h"
#include "engine/device/GraphicsContext.h"
#include "engine/device/Pace.h"
#include "engine/device/SpareMemory.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/Svg.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/touch/Input.h"
#include <SDL.h>
#include <SDL_syswm.h>
#include <thread>

namespace engine {

namespace {

constexpr int mouseFinger = 0;

SDL_Window* SystemWindow() {
    return GraphicsContext::Get().SystemWindow();
}

// On a dense display a point is several pixels.
Vector SizeInPoints() {
    int width = 1, height = 1;
    SDL_GetWindowSize(SystemWindow(), &width, &height);
    return {float(width), float(height)};
}

Vector SizeInPixels() {
    int width = 1, height = 1;
    SDL_GL_GetDrawableSize(SystemWindow(), &width, &height);
    return {float(std::max(width, 1)), float(std::max(height, 1))};
}

void SetIcon(const std::filesystem::path& svg) {
    constexpr int size = 64; // desktops make it smaller
    const Result<Pixels> drawn = RasteriseSvg(ReadFile(svg).Or(""), size, size);
    if (!drawn) return LogWarning(svg.string() + ": " + drawn.Why());
    std::vector<std::uint32_t> pixels = drawn->Straight();
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), size, size, 32, size * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(SystemWindow(), surface);
    SDL_FreeSurface(surface);
}

std::optional<Key> KeyOf(SDL_Keycode code) {
    switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK: return Key::Back;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return Key::Enter;
    case SDLK_BACKSPACE: return Key::Backspace;
    case SDLK_DELETE: return Key::Delete;
    case SDLK_LEFT: return Key::Left;
    case SDLK_RIGHT: return Key::Right;
    case SDLK_HOME: return Key::Home;
    case SDLK_END: return Key::End;
    default: return std::nullopt;
    }
}

// Where the keyboard writes other letters than Latin ones, the key that lies there does as well.
bool MeansSelectAll(const SDL_Keysym& key) {
    const bool isLatin = key.sym < 0x80;
    return (key.mod & KMOD_CTRL) && (isLatin ? key.sym == SDLK_a : key.scancode == SDL_SCANCODE_A);
}

// SDL puts a click where it last saw the pointer, and does not see it leave a page, or the window move below it. It also
// swallows a press if it has missed the release before. So the buttons are read from X, where there is one.
int PrefersButtonsOfX(void*, SDL_Event* event) {
    if (event->type != SDL_SYSWMEVENT) return event->type != SDL_MOUSEBUTTONDOWN && event->type != SDL_MOUSEBUTTONUP;
    const int type = event->syswm.msg->msg.x11.event.type;
    return type == ButtonPress || type == ButtonRelease;
}

// Meanwhile the steady clock stands.
double SecondsAsleep() {
    timespec all{}, awake{};
    clock_gettime(CLOCK_BOOTTIME, &all);
    clock_gettime(CLOCK_MONOTONIC, &awake);
    return double(all.tv_sec - awake.tv_sec) + double(all.tv_nsec - awake.tv_nsec) / 1e9;
}

// Hands what the system tells to the engine.
class EventReader {
public:
    EventReader(Engine& engine, bool forDevelopers) : engine(engine), input(engine.Get<Input>()), forDevelopers(forDevelopers) {}

    void ReadAll() {
        for (SDL_Event event; SDL_PollEvent(&event);) Read(event);
    }

    // Whatever comes, most likely a touch, ends the wait.
    static void Await(std::chrono::steady_clock::time_point end) {
        using std::chrono::milliseconds;
        const auto left = [end] {
            return std::chrono::duration_cast<milliseconds>(end - std::chrono::steady_clock::now()).count();
        };
        if (left() <= 0 || !SDL_WaitEventTimeout(nullptr, int(left()))) std::this_thread::sleep_until(end);
    }

    void ReadWhilePaused(const std::function<void()>& meanwhile) {
        while (engine.Paused() && !engine.Quitting()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
            meanwhile();
            ReadAll();
        }
    }

private:
    void Read(const SDL_Event& event) {
        engine.Get<Pace>().Hurry();
        switch (event.type) {
        case SDL_QUIT: return engine.Quit();
        case SDL_WINDOWEVENT: return ReadWindow(event.window);
        case SDL_MOUSEMOTION: return ReadMotion(event.motion);
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            return ReadButton(event.button.button, event.button.state == SDL_PRESSED, AtPoint(event.button.x, event.button.y));
        case SDL_SYSWMEVENT: {
            const XButtonEvent& button = event.syswm.msg->msg.x11.event.xbutton;
            return ReadButton(button.button, button.type == ButtonPress, AtPoint(button.x, button.y));
        }
        case SDL_MOUSEWHEEL: return ReadWheel(event.wheel);
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: return ReadFinger(event.tfinger);
        case SDL_KEYDOWN: return ReadKey(event.key);
        case SDL_TEXTINPUT: return input.Type(event.text.text);
        }
    }

    void ReadWindow(const SDL_WindowEvent& event) {
        switch (event.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED: return engine.Get<Screen>().ForgetFrame(); // even if it has its old size again
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            engine.SetPaused(false); // not every desktop tells that a window is restored
            return engine.SetFocus(true);
        case SDL_WINDOWEVENT_FOCUS_LOST: input.CancelFingers(); return engine.SetFocus(false);
        case SDL_WINDOWEVENT_MINIMIZED: return engine.SetPaused(true);
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_MAXIMIZED: return engine.SetPaused(false);
        case SDL_WINDOWEVENT_CLOSE: return engine.Quit();
        }
    }

    void ReadMotion(const SDL_MouseMotionEvent& event) {
        pointer = AtPoint(event.x, event.y);
        if (event.state & SDL_BUTTON_LMASK) Move(mouseFinger, pointer);
    }

    void ReadButton(unsigned button, bool pressed, Vector at) {
        pointer = at;
        if (button != SDL_BUTTON_LEFT) return;
        if (pressed) Press(mouseFinger, pointer);
        else input.Release(mouseFinger);
    }

    void ReadWheel(const SDL_MouseWheelEvent& event) {
        if (OnScreen(pointer)) input.TurnWheel(pointer, {event.preciseX, event.preciseY});
    }

    void ReadFinger(const SDL_TouchFingerEvent& event) {
        if (SDL_GetTouchDeviceType(event.touchId) != SDL_TOUCH_DEVICE_DIRECT) return; // a touchpad moves the mouse
        const int id = mouseFinger + 1 + int(event.fingerId & 0xffffff);
        const Vector at = AtShare({event.x, event.y});
        if (event.type == SDL_FINGERDOWN) Press(id, at);
        else Move(id, at);
        if (event.type == SDL_FINGERUP) input.Release(id);
    }

    void ReadKey(const SDL_KeyboardEvent& event) {
        if (MeansSelectAll(event.keysym)) return input.PressKey(Key::SelectAll);
        if (forDevelopers && event.keysym.sym == SDLK_F2 && !event.repeat) PretendKeyboard();
        const auto key = KeyOf(event.keysym.sym);
        if (key && !(event.repeat && key == Key::Back)) input.PressKey(*key);
    }

    // An on-screen keyboard comes, or goes.
    void PretendKeyboard() {
        float& height = engine.Get<Display>().keyboardHeight;
        height = height > 0 ? 0 : engine.screenSize.y * 0.45f;
    }

    bool OnScreen(Vector at) const { return Box{{}, engine.screenSize}.Contains(at); }
    // Beside the screen there is nothing to touch, and nothing is dragged to where it could not be fetched back.
    void Press(int finger, Vector at) {
        if (OnScreen(at)) input.Press(finger, at);
    }
    void Move(int finger, Vector to) {
        input.Move(finger, {std::clamp(to.x, 0.f, engine.screenSize.x), std::clamp(to.y, 0.f, engine.screenSize.y)});
    }

    Vector AtShare(Vector fromTopLeft) const {
        return Vector{fromTopLeft.x, 1 - fromTopLeft.y} * SizeInPixels() - engine.Get<Display>().CornerInWindow();
    }
    Vector AtPoint(int x, int y) const { return AtShare(Vector{float(x) + 0.5f, float(y) + 0.5f} / SizeInPoints()); }

    Engine& engine;
    Input& input;
    const bool forDevelopers;
    Vector pointer;
};

}

Result<std::unique_ptr<Window>> Window::Open(Engine& engine, const std::string& title, const std::filesystem::path& icon) {
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // else each touch comes twice
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    const auto context = GraphicsContext::OpenOnDisplay(int(engine.screenSize.x), int(engine.screenSize.y));
    if (!context) return Failure{"no window: " + context.Why()};
    SDL_SetWindowTitle(SystemWindow(), title.c_str());
    if (!icon.empty()) SetIcon(PackagedRoot() / icon);
    return std::unique_ptr<Window>(new Window(engine));
}

Window::Window(Engine& shown) : secondsAsleep(SecondsAsleep), engine(shown) {
    if (std::string_view(SDL_GetCurrentVideoDriver()) == "x11") {
        SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
        SDL_SetEventFilter(PrefersButtonsOfX, nullptr);
    }
    SDL_SetWindowMinimumSize(SystemWindow(), 240, 240);
    SDL_ShowWindow(SystemWindow());
    SDL_GL_SetSwapInterval(0); // our clock sets the pace, not the display
    SDL_StartTextInput();
    firstSize = askedSize = SizeInPoints();
    Reshape(firstSize.x > firstSize.y);
    FitScreen();
    engine.Get<Display>().reshape = [this](bool landscape) {
        Reshape(landscape);
        FitScreen();
    };
    engine.Get<Screen>().show = [] { SDL_GL_SwapWindow(SystemWindow()); };
    engine.Get<Clipboard>().share = [](const std::string& text) { SDL_SetClipboardText(text.c_str()); };
    engine.Get<SpareMemory>();
}

Window::~Window() {
    engine.Get<Clipboard>().share = nullptr;
    engine.Get<Screen>().show = nullptr;
    engine.Get<Display>().reshape = nullptr;
    SDL_HideWindow(SystemWindow());
}

// It turns about its middle. A size that a person or the desktop chose stays: SDL would not notice that another is refused.
void Window::Reshape(bool landscape) {
    SDL_PumpEvents(); // it learns from events of its title bar, and of the size that the desktop gave it
    const bool fillsDesktop = SDL_GetWindowFlags(SystemWindow()) & (SDL_WINDOW_FULLSCREEN | SDL_WINDOW_MAXIMIZED);
    if (fillsDesktop || SizeInPoints() != askedSize) return;
    Ask((firstSize.x > firstSize.y) == landscape ? firstSize : Vector{firstSize.y, firstSize.x});
}

// Gives it this size, or one of the same shape for which the desktop has room.
void Window::Ask(Vector wanted) {
    SDL_Rect room{0, 0, int(wanted.x), int(wanted.y)};
    const bool nobodyLooks = std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen"; // its desktop is made up
    if (!nobodyLooks) SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(SystemWindow()), &room);
    int left = 0, top = 0, right = 0, bottom = 0;
    SDL_GetWindowBordersSize(SystemWindow(), &top, &left, &bottom, &right);
    room = {room.x + left, room.y + top, room.w - left - right, room.h - top - bottom};
    wanted *= std::min({1.f, float(room.w) / wanted.x, float(room.h) / wanted.y});
    askedSize = {std::floor(wanted.x), std::floor(wanted.y)};

    const Vector now = SizeInPoints();
    if (now == askedSize) return;
    int x = 0, y = 0;
    SDL_GetWindowPosition(SystemWindow(), &x, &y);
    const Vector shift = (now - askedSize) / 2;
    SDL_SetWindowSize(SystemWindow(), int(askedSize.x), int(askedSize.y));
    SDL_SetWindowPosition(SystemWindow(), std::clamp(x + int(shift.x), room.x, room.x + room.w - int(askedSize.x)),
                          std::clamp(y + int(shift.y), room.y, room.y + room.h - int(askedSize.y)));
    FitScreen();
}

void Window::FitScreen() {
    size = SizeInPixels();
    engine.Get<Display>().FitInto(size);
    const Vector screenBefore = std::exchange(screen, engine.screenSize);
    if (screen == screenBefore) return;
    // What a finger drags stays under it, and in sight.
    Input& input = engine.Get<Input>();
    for (const Finger& finger : input.Fingers()) input.Move(finger.id, finger.at / screenBefore * screen);
}

void Window::FollowSleepTimeout() {
    if (engine.Get<Display>().sleepTimeout == Display::neverSleep) SDL_DisableScreenSaver();
    else SDL_EnableScreenSaver();
}

void Window::FollowSize() {
    if (engine.screenSize != screen) {
        const Vector wanted = engine.screenSize * SizeInPoints() / SizeInPixels();
        SDL_SetWindowSize(SystemWindow(), int(wanted.x), int(wanted.y));
    }
    const Vector before = size;
    FitScreen();
    // A window that no longer fills the desktop gets the shape back that it had before.
    if (size != before) Reshape(IsLandscape(engine.Get<Display>().Orientation()));
}

void Window::Run(const std::function<bool()>& isCalledFor) {
    using Time = std::chrono::steady_clock;
    using Span = std::chrono::duration<float>;
    EventReader events(engine, forDevelopers);
    const Pace& pace = engine.Get<Pace>();
    const auto comeIfCalled = [&] {
        if (!isCalledFor || !isCalledFor()) return;
        if (engine.Paused()) SDL_RestoreWindow(SystemWindow());
        SDL_RaiseWindow(SystemWindow());
    };
    double asleep = secondsAsleep();
    for (auto last = Time::now(); !engine.Quitting();) {
        // A frame that is only a little late counts as punctual, so that motion stays even.
        const auto step = std::chrono::duration_cast<Time::duration>(Span(1.f / float(std::max(1, engine.FrameRate()))));
        std::this_thread::sleep_until(last + step);
        const auto due = last + step * pace.Stride();
        events.Await(due);
        const auto now = std::chrono::abs(Time::now() - due) < step / 2 ? due : Time::now();
        events.ReadAll();
        if (engine.Quitting()) return; // all have been told, and some have stopped what a frame needs
        comeIfCalled();
        FollowSize();
        FollowSleepTimeout();
        const double slept = std::trunc(secondsAsleep() - asleep); // two clocks are never read at once
        asleep += slept;
        const bool pauses = slept > 0 && !engine.Paused();
        if (pauses) engine.SetPaused(true);
        engine.Frame(Span(now - last).count() + float(slept));
        if (pauses) engine.SetPaused(false);
        last = now;
        events.ReadWhilePaused(comeIfCalled); // after the frame, which has told of the cancelled fingers
    }
}

}
