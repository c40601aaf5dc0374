/*
 * Converts points between world, viewport and screen, and boxes through their corners. Both
 * projections take the same path, as only HalfHeight tells them apart.
 */
#include "engine/drawing/View.h"

namespace engine {

View View::Of(const Box& world, Vector pixels) {
    return {.position = world.Centre(), .size = world.Size().y / 2, .aspect = world.Size().x / world.Size().y, .pixels = pixels};
}

View View::Overlay(Vector pixels) {
    View view = Of({{}, pixels}, pixels);
    view.overlay = true;
    return view;
}

Vector View::ViewportToWorld(Vector point, float depth) const {
    // With aspect 2 and half height 5, the point {1, 0.5} lies {10, 0} from the centre, before the
    // view's rotation.
    const Vector away = (point * 2 - Vector::Both(1)) * Vector{aspect, 1} * HalfHeight(depth);
    return position + away.Turned(rotation);
}

// Undoes ViewportToWorld step by step in reverse order, so the two must change together.
Vector View::WorldToViewport(Vector point, float depth) const {
    const Vector away = (point - position).Turned(-rotation);
    return (away / Vector{aspect, 1} / HalfHeight(depth) + Vector::Both(1)) / 2;
}

// All four corners are needed, since after a rotation any of them can be the outermost.
template <class Convert> static Box AroundCorners(const Box& box, Convert convert) {
    const Vector first = convert(box.min);
    return Box{first, first}.With(convert(box.max)).With(convert({box.min.x, box.max.y})).With(convert({box.max.x, box.min.y}));
}

Box View::WorldBounds(float depth) const {
    return AroundCorners(wholePicture, [&](Vector corner) { return ViewportToWorld(corner, depth); });
}

Box View::OnScreen(const Placement& placement, const Box& box) const {
    return AroundCorners(box, [&](Vector corner) { return WorldToScreen(placement(corner), placement.z); });
}

Box View::Seen(const Clip* clip) const {
    // Starts as the whole screen, and each clip on the way outwards can only narrow it.
    Box seen{{}, pixels};
    for (; clip; clip = clip->Outer()) {
        const Box area = OnScreen(clip->object->placed, clip->Area());
        seen.min = {std::max(seen.min.x, area.min.x), std::max(seen.min.y, area.min.y)};
        seen.max = {std::min(seen.max.x, area.max.x), std::min(seen.max.y, area.max.y)};
    }
    return seen;
}

}
