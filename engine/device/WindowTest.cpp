#include "engine/TestScene.h"
#include "engine/device/Display.h"
#include "engine/device/GraphicsContext.h"
#include "engine/touch/Input.h"
#include "engine/window/Window.h"
#include <SDL2/SDL.h>

using namespace engine;

static void Mouse(Uint32 type, int x, int y) {
    SDL_Event event{.type = type};
    event.button.button = SDL_BUTTON_LEFT;
    event.button.state = type == SDL_MOUSEBUTTONDOWN ? SDL_PRESSED : SDL_RELEASED;
    event.button.x = x;
    event.button.y = y;
    SDL_PushEvent(&event);
}

TEST(SystemWindow, ATallOneShowsWhatLiesAsABandWhereFingersFindIt) {
    TestScene game;
    game.Get<Display>().autoRotation.portrait = false;
    game.screenSize = {600, 900};
    const auto window = Window::Open(game, "Test");
    ASSERT_TRUE(window) << window.Why();
    EXPECT_EQ(game.screenSize, (Vector{600, 450}));

    std::vector<std::optional<Vector>> fingers;
    const std::vector<std::function<void()>> steps{
        [] { Mouse(SDL_MOUSEBUTTONDOWN, 300, 100); }, // above the band
        [] { Mouse(SDL_MOUSEBUTTONUP, 300, 100); }, [] { Mouse(SDL_MOUSEBUTTONDOWN, 150, 450); },
        [] { SDL_SetWindowSize(GraphicsContext::Get().SystemWindow(), 400, 900); }, // while it drags
    };
    int frame = 0;
    (*window)->Run([&] {
        constexpr int framesEach = 4;
        if (frame % framesEach == 0) {
            const auto& down = game.Get<Input>().Fingers();
            fingers.push_back(down.empty() ? std::nullopt : std::optional(down.front().at));
            const auto step = std::size_t(frame / framesEach);
            if (step == steps.size()) game.Quit();
            else steps[step]();
        }
        ++frame;
        return false;
    });
    EXPECT_EQ(game.screenSize, (Vector{400, 300}));
    const std::vector<std::optional<Vector>> wanted{{}, {}, {}, Vector{150.5f, 224.5f}, Vector{150.5f, 224.5f} * (2 / 3.f)};
    ASSERT_EQ(fingers.size(), wanted.size());
    for (std::size_t i = 0; i < wanted.size(); ++i) {
        ASSERT_EQ(fingers[i].has_value(), wanted[i].has_value()) << i;
        if (wanted[i]) EXPECT_LT(Distance(*fingers[i], *wanted[i]), 0.01f) << i;
    }
}
