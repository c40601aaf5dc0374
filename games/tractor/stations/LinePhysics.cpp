/*
 * Simulates a hanging line: each physics step moves the inner points by springs and gravity, and
 * LateUpdate pins the last point to the end object and hands all points to the renderers.
 */
#include "games/tractor/stations/LinePhysics.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace tractor {

constexpr float stiffness = 1500, damping = 0.86f, step = 0.02f;
constexpr Vector gravity{0, -40};

void LinePhysics::Settings(SettingList& list) {
    list("end", end)("segmentsCount", segmentsCount);
}

void LinePhysics::Created() {
    // Both ends are included, so 14 segments make 15 points.
    for (int i = 0; i <= segmentsCount; ++i) points.push_back(End() * (float(i) / float(segmentsCount)));
    speeds.resize(points.size());
    lines = object->FindAllBelow<LineRenderer>(Search::All);
}

void LinePhysics::PhysicsStep() {
    for (int i = 1; i < segmentsCount; ++i) {
        const Vector pull = (Between(points[i - 1], points[i + 1], 0.5f) - points[i]) * stiffness;
        speeds[i] = (speeds[i] + (pull + gravity) * step) * damping;
    }
    // Moved in a second pass, so that all pulls above are measured on the same, unmoved row.
    for (int i = 1; i < segmentsCount; ++i) points[i] += speeds[i] * step;
}

void LinePhysics::LateUpdate() {
    points.back() = End();
    for (const Ref<LineRenderer>& line : lines) line->points = points;
}

}
