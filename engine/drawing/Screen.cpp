#include "engine/drawing/Screen.h"
#include "engine/base/Guarded.h"
#include "engine/device/Display.h"
#include "engine/device/GraphicsContext.h"
#include "engine/device/Pace.h"
#include "engine/drawing/Hidden.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Surroundings.h"
#include "engine/scene/Engine.h"

namespace engine {

Screen::Screen(Scope& scope) : System(scope) {}

Screen::~Screen() = default;

void Screen::Enlist(Camera& camera) {
    std::erase(cameras, nullptr);
    if (!std::ranges::count(cameras, Ref(camera))) cameras.push_back(camera);
}

std::vector<Ref<Camera>> Screen::Cameras() const {
    // Those with a target come first, so that the screen shows what they drew in this frame.
    const auto turn = [](const Ref<Camera>& camera) { return std::pair(!camera->target, camera->order); };
    std::vector<Ref<Camera>> running;
    for (const Ref<Camera>& camera : cameras)
        if (camera && camera->Running()) running.insert(std::ranges::upper_bound(running, turn(camera), {}, turn), camera);
    return running;
}

std::vector<View> Screen::Views() const {
    std::vector<View> views;
    for (const Ref<Camera>& camera : Cameras())
        if (!camera->target) views.push_back(camera->GetView());
    views.push_back(View::Overlay(Engine::Current().screenSize));
    return views;
}

void Screen::Gather() {
    const Engine& engine = Engine::Current();
    if (std::exchange(gatheredVersion, engine.TreeVersion()) != engine.TreeVersion()) list.Gather(std::array{&engine.Root()});
}

void Screen::Arrange() {
    Gather();
    if (!std::exchange(isArranging, true)) {
        Guarded("arranging", [this] { arranging.Raise(); });
        isArranging = false;
        Gather();
    }
    list.Place();
}

const DrawList& Screen::List() {
    Arrange();
    list.Sort();
    return list;
}

void Screen::Draw() {
    if (!show) return Arrange();
    Take(true);
    const bool keepsFrames = GraphicsContext::Get().KeepsFrames();
    if (keepsFrames) FollowChanges();
    const Vector size = Engine::Current().screenSize, window = Engine::Current().Get<Display>().WindowSize();
    const bool isBand = size != window;
    if (std::exchange(wasBand, isBand) != isBand) holdsFrame = false;
    const Texture whole(window);
    const Texture& into = isBand ? Canvas().GetTexture() : whole;

    if (holdsFrame)
        for (const Box& area : changes.Areas()) DrawInto(into, area);
    else DrawInto(into, {{}, size});
    holdsFrame = keepsFrames;
    if (isBand) Surround(whole);
    show();
}

void Screen::FollowChanges() {
    const Engine& engine = Engine::Current();
    const Clock& clock = engine.App().GetClock();
    const Pace& pace = engine.Get<Pace>();
    const bool slowOnesToo = pace.Hurries() || clock.realTime >= slowOnesAreDue;
    if (slowOnesToo) slowOnesAreDue = clock.realTime + pace.GetPatience().seconds;
    changes.Follow(renderer->Taken(), Views(), slowOnesToo ? 0 : pace.GetPatience().heights);

    std::vector<Color> now;
    for (const Ref<Camera>& camera : Cameras()) {
        now.push_back(camera->clears ? camera->background : Color{0, 0, 0, 0});
        if (camera->target) holdsFrame = false;
    }
    if (std::exchange(backgrounds, now) != now) holdsFrame = false;
}

void Screen::Surround(const Texture& window) {
    if (!surroundings) surroundings = std::make_unique<Surroundings>();
    surroundings->Show(*canvas, window, Engine::Current().Get<Display>().CornerInWindow());
}

void Screen::FrameEnded() {
    if (renderer) renderer->atlas.Tidy();
}

Renderer& Screen::GetRenderer() {
    if (!renderer) renderer = std::make_unique<Renderer>();
    return *renderer;
}

RenderTexture& Screen::Canvas() {
    const Vector size = Engine::Current().screenSize;
    if (canvas && canvas->Size() == size) return *canvas;
    holdsFrame = false;
    canvas = std::make_unique<RenderTexture>(int(size.x), int(size.y));
    return *canvas;
}

RenderTexture& Screen::Render() {
    Take(false);
    DrawInto(Canvas().GetTexture(), {{}, canvas->Size()});
    holdsFrame = false;
    return *canvas;
}

void Screen::Take(bool inAHurry) {
    Arrange();
    Guarded("rendering", [this] { rendering.Raise(); });

    const std::vector<Ref<Camera>> drawing = Cameras();
    const bool drawsElsewhere = std::ranges::any_of(drawing, [](const Ref<Camera>& camera) { return bool(camera->target); });
    DrawList::Style style{.pixelsPerUnit = 0};
    for (const Ref<Camera>& camera : drawing) {
        const View view = camera->GetView();
        const float sharpest = camera->sharpestSize > 0 ? view.pixels.y / 2 / camera->sharpestSize : INFINITY;
        style.pixelsPerUnit = std::max(style.pixelsPerUnit, std::min(view.PixelsPerUnit(), sharpest));
    }
    const std::vector<View> views = Views();
    const auto paint = [&](Painting& painting) {
        list.Paint(painting, style);
        if (!drawsElsewhere) LeaveOutHidden(painting, views);
    };
    GetRenderer().Take(paint, inAHurry);
}

// Only within this part, in whole pixels.
void Screen::DrawInto(const Texture& screen, const Box& part) {
    const std::vector<Ref<Camera>> drawing = Cameras();
    const auto clearsScreen = [](const Ref<Camera>& camera) { return camera->clears && !camera->target; };
    if (std::ranges::none_of(drawing, clearsScreen)) screen.Clear({0, 0, 0, 1}, part);
    for (const Ref<Camera>& camera : drawing) {
        if (camera->target) {
            const Texture& own = camera->target->GetTexture();
            if (camera->clears) own.Clear(camera->background);
            renderer->Draw(camera->GetView(), own);
            continue;
        }
        if (camera->clears) screen.Clear(camera->background.WithAlpha(1), part);
        renderer->Draw(camera->GetView(), screen, part);
    }
    renderer->Draw(View::Overlay(Engine::Current().screenSize), screen, part);
}

Pixels Screen::Capture() {
    return Render().Read();
}

Pixels Screen::CaptureWindow() {
    const Vector size = Engine::Current().Get<Display>().WindowSize();
    const RenderTexture window(int(size.x), int(size.y));
    Render();
    Surround(window.GetTexture());
    return window.Read();
}

}
