/*
 * Turns settings and places into closed rings of corners; a brush needs Begin first, because
 * Follow measures from the place remembered there.
 */
#include "games/shared/terrain/ClipShapes.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

void ClipShape::Settings(SettingList& list) {
    list("segmentCount", segmentCount)("turn", turn)("length", length);
}

Outline ClipShape::At(Vector centre, float diameter) const {
    Outline outline;
    for (int i = 0; i < segmentCount; ++i) {
        const Vector reach{diameter / 2, diameter / 2 + (i < segmentCount / 2 ? 0 : length)};
        outline.push_back(centre + Vector::Towards(turn - 90 - 360.f * float(i) / float(segmentCount)) * reach);
    }
    return outline;
}

void Brush::Settings(SettingList& list) {
    list("diameter", diameter)("segmentCount", segmentCount)("touchMoveDistance", touchMoveDistance);
}

Outline Brush::Begin(Vector at) {
    last = at;
    return ClipShape{segmentCount}.At(at, diameter);
}

// The remembered place moves only when a capsule is given, so small steps add up: at a limit of
// 0.1, steps of 0.04 in one direction give nothing twice and a capsule at the third.
std::optional<Outline> Brush::Follow(Vector to) {
    if (Distance(last, to) <= touchMoveDistance) return std::nullopt;
    const Vector from = std::exchange(last, to);
    // Starts to the right of the way and turns clockwise: half a circle behind the old place, then
    // half a circle ahead of the new one. With 20 segments corner 10 is used at both places, which
    // makes 22 points.
    const float side = (to - from).Angle() + 270;
    Outline outline;
    const auto add = [&](Vector centre, int corner) {
        outline.push_back(centre + Vector::Towards(side - 360.f * float(corner) / float(segmentCount)) * (diameter / 2));
    };
    for (int corner = 0; corner <= segmentCount / 2; ++corner) add(from, corner);
    for (int corner = segmentCount / 2; corner <= segmentCount; ++corner) add(to, corner);
    return outline;
}

}
