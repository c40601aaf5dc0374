// Geometry in the plane, for the walk graph and for things that are thrown.
#pragma once
#include "engine/base/Geometry.h"
#include <optional>
#include <vector>

namespace shared::graph::MathUtils {

// The borders count, and may come in either order.
inline bool IsBetween(float x, float border1, float border2) {
    return x >= std::min(border1, border2) && x <= std::max(border1, border2);
}
inline float DistanceToLine(engine::Vector origin, engine::Vector direction, engine::Vector point) {
    return std::abs(Cross(direction.Direction(), point - origin));
}
// Where the line through both comes nearest to the point: 0 at `from`, 1 at `to`.
float ShareAlong(engine::Vector from, engine::Vector to, engine::Vector point);

// The smaller first.
std::optional<std::pair<float, float>> SquareEq(float a, float b, float c);
// The shares of the way from `from` at which it crosses the circle, in order.
std::vector<float> CrossLineSegmentAndCircle(engine::Vector from, engine::Vector way, engine::Vector centre, float radius);
// Where the line from `b` through `a` next meets the box's rim; `b` if it never does.
engine::Vector GetPointOfIntersectionOfTheLineAndBorder(engine::Vector a, engine::Vector b, const engine::Box& box);
// The scale at which a rectangle just fits into a circle.
inline float ScaleFactor(float circleRadius, engine::Vector rectangle) {
    return 2 * circleRadius / rectangle.Length();
}

// Gravity is negative where things fall down.
inline float GetDropTime(float height, float gravity) {
    return std::sqrt(2 * height / -gravity);
}
// In radians above the level, for the flat throw, or with `shelter` the high one. None if the target is out of reach.
std::optional<float> AimAt(engine::Vector from, engine::Vector to, float gravity, float speed, bool shelter);

}
