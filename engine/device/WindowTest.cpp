/*
 * Runs real windows and checks what they show and what reaches the game through them. Most tests
 * open a window on a TestScene, then either let the window run the loop, with a callback that
 * counts frames and quits, or call Frame themselves. Pictures are checked by replacing the
 * screen's show function, which sees a finished frame. A Texture made from the screen size stands
 * there for the window's own picture, while one made from two whole numbers is a separate one to
 * draw on. Mouse events go in through SDL's queue, so they take effect only once the window reads
 * it.
 */
#include "engine/window/Window.h"
#include "engine/TestScene.h"
#include "engine/base/Random.h"
#include "engine/device/Display.h"
#include "engine/device/GraphicsContext.h"
#include "engine/drawing/BoxClip.h"
#include "engine/drawing/Line.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Screen.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/Texture.h"
#include "engine/touch/Input.h"
#include <SDL2/SDL.h>
#include <ranges>

using namespace engine;

// SDL copies a pushed event into its queue, so the local one may end with this call. The position
// counts from the top left of the whole window, bars included, while the game's fingers count from
// the bottom left of the band.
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
    // Without portrait a tall window is not filled: of 600 by 900 the game gets 600 by 450, with
    // 225 rows left free above and below.
    game.Get<Display>().autoRotation.portrait = false;
    game.screenSize = {600, 900};
    const auto window = Window::Open(game, "Test");
    ASSERT_TRUE(window) << window.Why();
    EXPECT_EQ(game.screenSize, (Vector{600, 450}));

    // One entry for each step, taken before the step is carried out, and a last one before
    // quitting, so four steps give five entries.
    std::vector<std::optional<Vector>> fingers;
    const std::vector<std::function<void()>> steps{
        [] { Mouse(SDL_MOUSEBUTTONDOWN, 300, 100); }, // above the band
        [] { Mouse(SDL_MOUSEBUTTONUP, 300, 100); }, [] { Mouse(SDL_MOUSEBUTTONDOWN, 150, 450); },
        [] { SDL_SetWindowSize(GraphicsContext::Get().SystemWindow(), 400, 900); }, // while it drags
    };
    int frame = 0;
    (*window)->Run([&] {
        // The frames between two steps let an event pass through the queue and the input before
        // its outcome is noted. Steps run at frames 0, 4, 8 and 12, and frame 16 notes the last
        // finger and quits.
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
    // The narrower window keeps the proportions of 4 to 3, so a width of 400 gives a height of
    // 300.
    EXPECT_EQ(game.screenSize, (Vector{400, 300}));
    // The press at 150, 450 lies 225 rows below the top of the band, which leaves 225 to its
    // bottom; half a pixel leads to the pixel's middle, hence 150.5 and 224.5. When the width
    // shrinks from 600 to 400, the held finger shrinks along by two thirds, though the mouse has
    // not moved.
    const std::vector<std::optional<Vector>> wanted{{}, {}, {}, Vector{150.5f, 224.5f}, Vector{150.5f, 224.5f} * (2 / 3.f)};
    ASSERT_EQ(fingers.size(), wanted.size());
    for (std::size_t i = 0; i < wanted.size(); ++i) {
        ASSERT_EQ(fingers[i].has_value(), wanted[i].has_value()) << i;
        if (wanted[i]) EXPECT_LT(Distance(*fingers[i], *wanted[i]), 0.01f) << i;
    }
}

TEST(SystemWindow, TakesTheSleepOfTheMachineForAPause) {
    constexpr double night = 8 * 3600;
    TestScene game;
    const auto window = Window::Open(game, "Test");
    ASSERT_TRUE(window) << window.Why();
    // The count starts above zero because only its growth matters. Taking the whole count for the
    // pause would give 29800 seconds instead of 28800, far beyond the 60 allowed below.
    double asleep = 1000, since = 0;
    (*window)->secondsAsleep = [&] { return asleep; };
    std::vector<double> pauses;
    // The length of a pause is read from the game's own clock, so the test also needs realTime to
    // go on by the night that was slept.
    const Subscription listening = game.pauseChanged.Subscribe([&](bool paused) {
        const double now = game.App().GetClock().realTime;
        if (paused) since = now;
        else pauses.push_back(now - since);
    });
    int frame = 0;
    (*window)->Run([&] {
        // Nothing really sleeps; the count just leaps by eight hours between two frames. The
        // frames up to the sixth leave time for the pause to begin and to end.
        if (++frame == 3) asleep += night;
        if (frame == 6) game.Quit();
        return false;
    });
    ASSERT_EQ(pauses.size(), 1u);
    EXPECT_NEAR(pauses[0], night, 60);
}

static SpriteRenderer& Square(Object& below, Vector at, Vector size) {
    auto& square = below.Add("Square", at).Add<SpriteRenderer>();
    square.object->scale = size;
    square.sprite = Sprite::White();
    return square;
}

// A ball, a fade and an iris last half a second each, after more than two in which only a cloud drifts.
TEST(SystemWindow, ShowsQuickThingsAtItsFullPaceHoweverLongNobodyHasTouched) {
    TestScene game;
    game.screenSize = {320, 240};
    const auto window = Window::Open(game, "Test");
    ASSERT_TRUE(window) << window.Why();
    game.Make<Camera>().size = 3;
    Square(*game.top, {-3, -2.8f}, {1, 0.2f}).object->MoveTo({3, -2.8f}, 60, Ease::Linear);
    Object& ball = *Square(*game.top, {-3, 2}, {1, 1}).object;
    auto& fading = Square(*game.top, {0, 0}, {6, 1});
    auto& iris = Square(*game.top, {0, -2}, {6, 1});
    iris.OwnMaterial().effect = Effect::Iris;

    // With 240 rows for 6 units, a unit is 40 rows, so these three cross the squares at the
    // heights 2, 0 and -2. The cloud at -2.8 is only 0.2 high and touches none of them, so its
    // drift is not counted.
    std::map<int /*row*/, int> changes{{40, 0}, {120, 0}, {200, 0}};
    std::map<int, std::vector<std::uint32_t>> before;
    // The former show is kept in the capture and called at the end, so that frames still reach the
    // window. A row counts as changed when its pixels differ from those of the frame before.
    game.Get<Screen>().show = [&, show = game.Get<Screen>().show] {
        for (auto& [row, count] : changes) {
            auto now = Texture(game.screenSize).Read(row, 1).rgba;
            count += now != before[row];
            before[row] = std::move(now);
        }
        show();
    };
    float share = 0;
    const auto move = [&] {
        ball.position.x = 6 * share - 3;
        fading.color.a = share;
        iris.material->Set("_Iris", {0.5f, 0.5f, share, 0.02f});
    };
    constexpr float calm = 2.3f;
    // At 60 frames a second, half a second holds 30 changes, so this allows for a few lost ones.
    constexpr int wanted = 25;
    int fewest = 0, tries = 0;
    Tween moving;
    (*window)->Run([&] {
        if (moving.Running()) return false;
        // The slowest of the three rows decides, so one lively square cannot make up for another
        // that lags.
        if (tries > 0) fewest = std::ranges::min(changes | std::views::values);
        if (fewest >= wanted || tries++ == 10) game.Quit(); // a busy machine may need some
        for (auto& [row, count] : changes) count = 0;
        // The target is the other end each time, 1 after 0 and 0 after 1, so each round has
        // something to move. The counts are cleared before it, and the calm wait comes first in
        // every round.
        moving = Animate(ball, share, 1 - share, 0.5f, Ease::Linear).After(calm).OnStep(move);
        return false;
    });
    EXPECT_GE(fewest, wanted);
}

// Some things drift, some fly, some change or go; a second camera shows a part of them once more, and larger.
TEST(SystemWindow, HoldsTheSameWhetherItWasDrawnInPartsOrWhole) {
    TestScene game;
    game.screenSize = {320, 240};
    const auto window = Window::Open(game, "Test");
    ASSERT_TRUE(window) << window.Why();
    game.Make<Camera>();
    auto& lens = game.Make<Camera>("Lens");
    lens.order = 1;
    lens.clears = false;
    lens.size = 3;
    lens.object->position = {1, 1};
    lens.layers = LayerMask::Of({"Twice"});

    struct Thing {
        SpriteRenderer* square;
        Vector speed;
    };
    // The remainders of i mix the cases: every fourth thing is clipped, every third is
    // see-through, even ones are turned, and every eighth is fast.
    std::vector<Thing> things;
    SpriteRenderer& ground = Square(*game.top, {}, {16, 12}); // for a while it moves, and with it nearly all
    ground.order = -1;
    auto& clip = game.Make<BoxClip>();
    clip.area = {{-4, -3}, {2, 3}};
    for (int i = 0; i < 24; ++i) {
        auto& square =
            Square(i % 4 ? *game.top : *clip.object, {Random(-6, 6), Random(-4, 4)}, {Random(0.2f, 3), Random(0.2f, 3)});
        square.color = {Random(0, 1), Random(0, 1), Random(0, 1), i % 3 ? 1 : 0.6f};
        square.object->rotation = i % 2 ? 0 : Random(0, 90);
        if (i % 5 == 0) square.OwnMaterial().effect = Effect::Grey;
        if (i % 6 == 0) square.object->layer = Layer("Twice");
        things.push_back({&square, Vector::Towards(Random(0, 360)) * (i % 8 ? Random(0, 0.02f) : 0.3f)});
    }

    Screen& screen = game.Get<Screen>();
    const Texture whole(int(game.screenSize.x), int(game.screenSize.y));
    int worst = 0; // pixels of a frame
    // The same views are drawn afresh onto a cleared texture and compared with the window pixel by
    // pixel. The worst frame is kept rather than a sum, so that a single bad one is not lost among
    // 400.
    screen.show = [&] {
        const Pixels shown = Texture(game.screenSize).Read();
        whole.Clear(Color{0, 0, 0, 1});
        for (const View& view : screen.Views()) screen.GetRenderer().Draw(view, whole);
        const Pixels wanted = whole.Read();
        int different = 0;
        for (std::size_t i = 0; i < wanted.rgba.size(); ++i) different += wanted.rgba[i] != shown.rgba[i];
        worst = std::max(worst, different);
    };
    for (int frame = 0; frame < 400; ++frame) {
        // The ground shakes only in frames 160 to 199, where the division gives 4; before and
        // after it rests at 0.
        ground.object->position.x = frame / 40 == 4 ? Random(-1, 1) : 0;
        for (auto& [square, speed] : things) {
            Vector& at = square->object->position;
            // A thing that would leave the box leaps back to the middle, which changes two distant
            // places in one frame.
            at = Box{{-6, -4}, {6, 4}}.Contains(at + speed) ? at + speed : Vector{};
        }
        // The next thing has its turn every 7 frames: frame 14 takes number 2, and after 24 things
        // it starts over. Every seventh turn shows or hides it instead of changing its speed.
        Thing& one = things[std::size_t(frame / 7) % things.size()];
        if (frame % 49 == 0) one.square->shown = !one.square->shown;
        else if (frame % 7 == 0) one.speed = one.speed.Length() > 0.1f ? Vector{} : one.speed * Random(0, 4);
        game.Frame();
    }
    EXPECT_LE(worst, 10); // on slanting edges a window rounds otherwise
}

// Pixels of another colour, though for some pixels around them all is red.
static int Gaps(const Pixels& shown, const Pixels& wanted) {
    constexpr std::uint32_t red = 0xff0000ff;
    // Three pixels to each side make a square of 7 by 7. The loops below stay as far from the
    // borders, or the span would reach outside the row. Soft edges are left out, as not all around
    // them is red.
    constexpr int reach = 3;
    const auto isWithinRed = [&](int x, int y) {
        for (int row = y - reach; row <= y + reach; ++row)
            if (std::ranges::any_of(std::span(wanted.Row(row) + x - reach, 2 * reach + 1),
                                    std::bind_front(std::not_equal_to{}, red)))
                return false;
        return true;
    };
    int gaps = 0;
    for (int y = reach; y < wanted.height - reach; ++y)
        for (int x = reach; x < wanted.width - reach; ++x) gaps += shown.Row(y)[x] != red && isWithinRed(x, y);
    return gaps;
}

// One picture is many quads: a sliced one, a line, and a large one whose middle hides what is behind it.
TEST(SystemWindow, ShowsNoGapInWhatSlowlySwellsAndTurns) {
    TestScene game;
    game.screenSize = {640, 480};
    const auto window = Window::Open(game, "Test");
    ASSERT_TRUE(window) << window.Why();
    game.Make<Camera>();
    const Sprite sprite =
        *Sprite::FromBytes("red", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 300 300" data-border="80">
        <circle cx="150" cy="150" r="150" fill="#f00"/></svg>)");
    auto& large = game.Make<SpriteRenderer>();
    large.object->position = {-2, 0};
    auto& sliced = game.Make<SpriteRenderer>();
    sliced.object->position = {4, 2};
    sliced.mode = SpriteMode::Sliced;
    sliced.size = {4, 3};
    large.sprite = sliced.sprite = sprite;
    auto& line = game.Make<LineRenderer>();
    line.object->position = {4, -3};
    line.points = {{-2, 0}, {-1, 1}, {1, -1}, {2, 0}};
    line.stroke.width = 0.6f;
    line.color = {1, 0, 0};

    Pixels shown;
    game.Get<Screen>().show = [&] { shown = Texture(game.screenSize).Read(); };
    int gaps = 0;
    for (int frame = 0; frame < 60; ++frame) {
        // Tiny steps carry the seams between quads across many fractions of a pixel: over 60
        // frames the scale goes from 2 to 2.177 and the turn from 0 to 5.9.
        large.object->scale = Vector::Both(2 + float(frame) * 0.003f);
        sliced.object->scale = Vector::Both(1 + float(frame) * 0.001f);
        sliced.object->rotation = line.object->rotation = float(frame) * 0.1f;
        game.Frame();
        // This must follow Frame, which fills shown through the function above.
        gaps += Gaps(shown, game.Get<Screen>().Capture());
    }
    EXPECT_EQ(gaps, 0);
}

TEST(SystemWindow, IsDrawnWholeWhenItsSizeHasChangedAndIsBackBeforeTheNextFrame) {
    TestScene game;
    game.screenSize = {320, 240};
    const auto window = Window::Open(game, "Test");
    ASSERT_TRUE(window) << window.Why();
    game.Make<Camera>().background = Color(1, 0, 0);
    const Texture shown(game.screenSize);
    int frame = 0;
    (*window)->Run([&] {
        // Nothing in this scene moves, so only the event can bring a new drawing. If the window
        // took an unchanged size for no change, the black would still be there at frame 10.
        if (++frame == 5) {
            shown.Clear(Color{0, 0, 0, 1}); // as the driver does
            SDL_Event event{.type = SDL_WINDOWEVENT};
            event.window.event = SDL_WINDOWEVENT_SIZE_CHANGED;
            SDL_PushEvent(&event);
        }
        if (frame == 10) game.Quit();
        return false;
    });
    EXPECT_EQ(shown.Read().rgba[0], 0xff0000ffu);
}
