/*
 * Stores a way as points, with the distance of each from the start beside it, so that a place can
 * be found by the length walked. LineTo is the one place that extends the two lists, and CurveTo
 * goes through it too, so they stay equally long. At, Between and Walk all rest on the search in
 * FirstBeyond.
 */
#include "games/shared/motion/Path.h"

using namespace engine;

namespace shared {

std::vector<Vector> SampleCubicCurves(const std::vector<Vector>& controls, int segmentsPerCurve) {
    if (controls.size() < 4) return {};
    std::vector<Vector> points{controls.front()};
    // Moves on by three, since neighbours share a control point: 7 controls make two curves. Steps
    // begin at 1 because the shared point is already there.
    for (std::size_t first = 0; first + 3 < controls.size(); first += 3)
        for (int step = 1; step <= segmentsPerCurve; ++step) {
            const Vector* p = &controls[first];
            const float t = float(step) / float(segmentsPerCurve), u = 1 - t;
            points.push_back(p[0] * (u * u * u) + p[1] * (3 * u * u * t) + p[2] * (3 * u * t * t) + p[3] * (t * t * t));
        }
    return points;
}

Path::Path(const std::vector<Vector>& through) {
    for (const Vector point : through) LineTo(point);
}

void Path::LineTo(Vector point) {
    distances.push_back(points.empty() ? 0 : Length() + Distance(points.back(), point));
    points.push_back(point);
}

void Path::CurveTo(Vector corner, Vector point) {
    constexpr int steps = 8;
    // On an empty path the corner stands in for the missing start.
    const Vector from = points.empty() ? corner : points.back();
    for (int step = 1; step <= steps; ++step) {
        const float share = float(step) / steps;
        // From (0, 0) by corner (0, 4) to (4, 4), share 0.5 lies midway between (0, 2) and (2, 4),
        // at (1, 3).
        LineTo(engine::Between(engine::Between(from, corner, share), engine::Between(corner, point, share), share));
    }
}

std::size_t Path::FirstBeyond(float distance) const {
    // Strictly beyond: with distances 0, 3, 3, 7, a distance of 3 gives index 3, past both equal
    // points. So the two distances that At divides by always differ.
    return std::ranges::upper_bound(distances, distance) - distances.begin();
}

Vector Path::At(float distance) const {
    if (points.empty()) return {};
    const std::size_t next = FirstBeyond(distance);
    if (next == 0) return points.front();
    if (next == points.size()) return points.back();
    // With distances 0, 3, 7, a distance of 5 gives (5 - 3) / (7 - 3) = 0.5.
    const float share = (distance - distances[next - 1]) / (distances[next] - distances[next - 1]);
    return engine::Between(points[next - 1], points[next], share);
}

std::vector<Vector> Path::Between(float from, float to) const {
    std::vector<Vector> stretch{At(from)};
    for (std::size_t next = FirstBeyond(from); next < FirstBeyond(to); ++next) stretch.push_back(points[next]);
    stretch.push_back(At(to));
    return stretch;
}

Tween Path::Walk(Owner& owner, float seconds, std::function<void(Vector)> step, Ease ease) const {
    return AnimateShare(owner, seconds, ease, [path = *this, step](float share) { step(path.At(share * path.Length())); });
}

}
