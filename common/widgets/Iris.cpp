/*
 * Draws one quad over the screen, whose hole or alpha follows a single number, cover, from 0 to 1.
 * Close and Open animate that number through Move, and SetClosed sets it at once. The closed flag
 * changes when a move begins, not when it ends, and decides whether touches are taken.
 */
#include "common/widgets/Iris.h"
#include "common/scene/TouchLock.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace common {

Iris::Iris() {
    color = Color::Hex(0x43284F);
    order = 500; // among the overlays: over a scene's canvases, under popups
}

void Iris::Settings(SettingList& list) {
    Drawable::Settings(list);
    list("look", look);
    list("closeTime", closeTime);
    list("openTime", openTime);
    list("ease", ease);
    list("closed", closed);
}

void Iris::Created() {
    Group& group = object->GetOrAdd<Group>();
    group.overlay = true;
    group.sortingLayer = sortingLayer;
    group.order = order;
    // Brings cover into line with the flag that the settings may have changed.
    SetClosed(closed);
}

Box Iris::Bounds() const {
    return {object->ToLocal({}), object->ToLocal(Engine::Current().screenSize)};
}

void Iris::Draw(Painter& painter) const {
    if (cover <= 0) return;
    const Vector screen = Engine::Current().screenSize;
    if (look != IrisLook::Fade) {
        // The open circle must reach the corner farthest from its middle. Lengths are in screen
        // heights: at 1280 by 720 and a central middle, the corner is 734 pixels away, about 1.02.
        // The softness is added so that the soft edge starts outside the screen.
        const Vector toFarthestCorner{std::max(middle.x, 1 - middle.x), std::max(middle.y, 1 - middle.y)};
        const float softness = 2 / screen.y;
        const float openRadius = (toFarthestCorner * screen).Length() / screen.y + softness;
        painter.UseEffect(Effect::Iris, {middle.x, middle.y, openRadius * (1 - cover), softness});
    }
    // In the look Both, the quad is opaque from a cover of 0.5 on, while the circle goes on
    // closing.
    const float alpha = look == IrisLook::Circle ? 1 : look == IrisLook::Fade ? cover : std::min(1.f, 2 * cover);
    painter.Quad(Sprite::White(), Placement{}, Box{{}, screen}, Color{}.WithAlpha(alpha));
}

Task<> Iris::Close(std::optional<Vector> centre) {
    return Move(true, closeTime, centre);
}

Task<> Iris::Open(std::optional<Vector> centre) {
    return Move(false, openTime, centre);
}

void Iris::SetClosed(bool value) {
    if (closed && !value) SettleIn(0);
    closed = value;
    cover = closed;
    moving.Stop();
}

Task<> Iris::Move(bool close, float seconds, std::optional<Vector> centre) {
    const Ref<Camera> camera = Camera::Main();
    middle = centre && camera ? camera->WorldToViewport(*centre) : Vector{0.5f, 0.5f};
    const float goal = close;
    // A move that starts part of the way takes its share of the time: opening from a cover of 0.75
    // with 0.4 seconds takes 0.3.
    seconds *= std::abs(goal - cover);
    // Must come before closed is overwritten, as it asks for the old state.
    if (closed && !close) SettleIn(seconds);
    closed = close;
    const Tween mine = Animate(*this, cover, goal, seconds, ease);
    // The new tween is in place before the old one is stopped.
    std::exchange(moving, mine).Stop();
    return mine;
}

// The app's own screens have their rules in TouchRouter.
void Iris::SettleIn(float seconds) {
    if (&GetScope() != &Engine::Current().App()) TouchLock::Of(*this).Settle(seconds);
}

}
