/*
 * Crossings of lines with circles and boxes, and the angle of a throw. The circle and the throw
 * both come down to a quadratic for SquareEq, and count on its real roots coming smaller first, or
 * not at all. Degenerate input gives 0, nothing or `b` instead of a division by zero.
 */
#include "games/shared/graph/MathUtils.h"

using namespace engine;

namespace shared::graph::MathUtils {

float ShareAlong(Vector from, Vector to, Vector point) {
    const Vector way = to - from;
    // Not clamped: a point behind `from` gives less than 0, one past `to` more than 1.
    return way == Vector{} ? 0 : Dot(point - from, way) / Dot(way, way);
}

std::optional<std::pair<float, float>> SquareEq(float a, float b, float c) {
    const float discriminant = b * b - 4 * a * c;
    if (discriminant < 0 || a == 0) return std::nullopt;
    // A negative `a` would swap the roots, so the spread is made positive.
    const float middle = -b / (2 * a), spread = std::abs(std::sqrt(discriminant) / (2 * a));
    return std::pair(middle - spread, middle + spread);
}

std::vector<float> CrossLineSegmentAndCircle(Vector from, Vector way, Vector centre, float radius) {
    const Vector away = from - centre;
    const auto roots = SquareEq(Dot(way, way), 2 * Dot(way, away), Dot(away, away) - radius * radius);
    if (!roots) return {};
    std::vector shares{roots->first, roots->second};
    // The roots are for the endless line; those outside 0 to 1 lie beyond the segment.
    std::erase_if(shares, [](float share) { return !IsBetween(share, 0, 1); });
    return shares;
}

Vector GetPointOfIntersectionOfTheLineAndBorder(Vector a, Vector b, const Box& box) {
    const Vector way = (a - b).Direction();
    if (way == Vector{}) return b;
    float enters = -INFINITY, leaves = INFINITY;
    for (const auto axis : {&Vector::x, &Vector::y}) {
        if (way.*axis == 0 && !IsBetween(a.*axis, box.min.*axis, box.max.*axis)) return b;
        if (way.*axis == 0) continue;
        const float toMin = (box.min.*axis - a.*axis) / way.*axis, toMax = (box.max.*axis - a.*axis) / way.*axis;
        enters = std::max(enters, std::min(toMin, toMax));
        leaves = std::min(leaves, std::max(toMin, toMax));
    }
    if (enters > leaves || leaves < 0) return b;
    // From inside the box the entry lies behind `a`, so the exit counts.
    return a + way * (enters >= 0 ? enters : leaves);
}

// The height at the target is a square function of the angle's tangent.
std::optional<float> AimAt(Vector from, Vector to, float gravity, float speed, bool shelter) {
    const float across = std::abs(to.x - from.x), fall = gravity * across * across / (2 * speed * speed);
    const auto tangents = SquareEq(fall, across, fall - (to.y - from.y));
    if (!tangents) return std::nullopt;
    // Over 6 with gravity -10 and speed 10, to the same height, the tangents are 1/3 and 3: the
    // flat throw and the high one.
    const bool firstIsFlatter = std::abs(tangents->first) < std::abs(tangents->second);
    return std::atan(firstIsFlatter != shelter ? tangents->first : tangents->second);
}

}
