/*
 * Makes a canvas fill the screen or a camera's view, and passes its settings on to the Group
 * beside it. Fit picks the box to fill; Cover sizes the rectangle in reference units and scales
 * the object until it fills that box. In World mode the object's place and scale are left alone.
 */
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"

namespace engine {

void Canvas::Settings(SettingList& list) {
    list("mode", mode)("camera", camera)("reference", reference)("match", match)("turnsWithScreen", turnsWithScreen);
    list("sortingLayer", sortingLayer)("order", order)("grouped", grouped);
}

void Canvas::Fit() {
    if (Ended()) return;
    if (!rect) rect = Rect::Of(*object);
    if (!group) group = object->GetOrAdd<Group>();
    group->overlay = mode == CanvasMode::Screen;
    group->shown = IsEnabled();
    group->sortingLayer = sortingLayer;
    group->order = order;
    // A disabled canvas keeps its group on, as the group is what hides the parts. It goes off only
    // for a shown, ungrouped canvas off the overlay.
    group->SetEnabled(grouped || group->overlay || !group->shown);

    if (mode == CanvasMode::Screen) {
        const Vector screen = Engine::Current().screenSize;
        Cover(screen / 2, screen, 0);
    } else if (mode == CanvasMode::Camera) {
        const Ref<Camera> eye = camera ? camera : Camera::Main();
        if (!eye) return;
        const View view = eye->GetView();
        const float height = 2 * view.HalfHeight(object->World().z);
        Cover(view.position, {height * view.aspect, height}, view.rotation);
    }
}

float Canvas::PixelsPerUnit(Vector screen) const {
    // A 1280x720 reference on a 720x1600 screen is turned to 720x1280; the ratios are then 1 and
    // 1.25, and Fit takes 1.
    const bool turned = turnsWithScreen && (screen.x < screen.y) != (reference.x < reference.y);
    const Vector ratio = screen / (turned ? Vector{reference.y, reference.x} : reference);
    switch (match) {
    case CanvasMatch::Fit: break;
    case CanvasMatch::Cover: return std::max(ratio.x, ratio.y);
    case CanvasMatch::Width: return ratio.x;
    case CanvasMatch::Height: return ratio.y;
    case CanvasMatch::Halfway: return std::sqrt(ratio.x * ratio.y);
    }
    return std::min(ratio.x, ratio.y);
}

// The box is in the world.
void Canvas::Cover(Vector centre, Vector size, float degrees) {
    const Vector screen = Engine::Current().screenSize;
    const Vector above = object->Parent()->WorldScale();
    // Each of these would otherwise become a divisor of zero below.
    if (!(screen.x > 0 && screen.y > 0) || above.x == 0 || above.y == 0) return;
    rect->SetAnchor(Anchor::Centre);
    rect->size = screen / PixelsPerUnit(screen);
    // Dividing by the parent's scale cancels it out.
    object->scale = size / rect->size / above;
    object->SetWorldRotation(degrees);
    object->SetWorldPosition(centre);
    rect->PlaceNow();
}

}
