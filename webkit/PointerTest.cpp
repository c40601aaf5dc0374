// Clicks in a real window, without a move before them.
#include "engine/TestScene.h"
#include "engine/device/GraphicsContext.h"
#include "engine/touch/Input.h"
#include "engine/window/Window.h"
#include "webkit/testing/TestDisplay.h"
#include <SDL2/SDL.h>
#include <SDL2/SDL_syswm.h>
#include <gmock/gmock.h>

using engine::Seconds, engine::Task, engine::Vector;
using webkit::TestDisplay;

// Presses and lets go wherever the pointer is. The wait gives the engine frames in which to take
// in both.
static Task<> Click(engine::Owner&) {
    for (const bool down : {true, false}) TestDisplay::HoldButton(down);
    co_await Seconds(0.3);
}

static Task<> TryAll(engine::Owner& owner) {
    SDL_Window* const game = engine::GraphicsContext::Get().SystemWindow();
    SDL_SysWMinfo system{};
    // SDL fills in the window's details only if it is told the version first.
    SDL_VERSION(&system.version);
    SDL_GetWindowWMInfo(game, &system);
    const Window window = system.info.x11.window;
    Display* const desktop = XOpenDisplay(nullptr);

    TestDisplay::PointAt(300, 200);
    co_await Seconds(0.3);
    int x = 0, y = 0;
    SDL_GetWindowPosition(game, &x, &y);
    // The pointer stays put on the desktop while the window moves by 60, 40. So what was 300, 200
    // in the window becomes 240, 160.
    SDL_SetWindowPosition(game, x + 60, y + 40);
    co_await Click(owner);

    // The button is let go while the window is minimised.
    TestDisplay::HoldButton(true);
    XUnmapWindow(desktop, window);
    // Waits until the server has taken the window away, so that the release does not reach it.
    XSync(desktop, False);
    TestDisplay::HoldButton(false);
    XMapWindow(desktop, window);
    XSync(desktop, False);
    co_await Seconds(0.3);
    co_await Click(owner);

    // A page keeps the pointer until the button that was pressed in it is let go.
    const Window page = XCreateSimpleWindow(desktop, window, 400, 0, 400, 600, 0, 0, 0);
    // Without this choice of events, X would hand the press on to the parent, which is the game's
    // window.
    XSelectInput(desktop, page, ButtonPressMask | ButtonReleaseMask | PointerMotionMask);
    XMapWindow(desktop, page);
    XSync(desktop, False);
    TestDisplay::PointAt(600, 300);
    TestDisplay::HoldButton(true);
    TestDisplay::PointAt(100, 50);
    TestDisplay::HoldButton(false);
    co_await Seconds(0.3);
    co_await Click(owner);
    XCloseDisplay(desktop);
    engine::Engine::Current().Quit();
}

TEST(Pointer, ClicksWhereItIs) {
    const TestDisplay display;
    engine::TestScene game;
    const auto window = engine::Window::Open(game, "Test");
    ASSERT_TRUE(window) << window.Why();
    std::vector<Vector> presses; // from the upper left
    // Turns the middle of a pixel, counted from below, into its place from above: on a screen 600
    // high, 240.5, 439.5 becomes 240, 160.
    const auto listening = game.Get<engine::Input>().fingerChanged.Subscribe([&](const engine::Finger& finger) {
        if (finger.phase == engine::FingerPhase::Began)
            presses.emplace_back(finger.at.x - 0.5f, game.screenSize.y - finger.at.y - 0.5f);
    });
    const Task<> all = TryAll(*game.scope);
    (*window)->Run();
    // The click after the move, the press before the unmapping and the click after it share one
    // place. The press in the page is not among them, and the last is the click after its release.
    EXPECT_THAT(presses, testing::ElementsAre(Vector{240, 160}, Vector{240, 160}, Vector{240, 160}, Vector{100, 50}));
}
