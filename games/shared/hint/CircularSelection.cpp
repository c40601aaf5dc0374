/*
 * Draws a ring as a line whose stroke fills the band between two radii. Each animation stops the
 * last one, then feeds Show a share that runs from 0 to 1. One that is cut short answers false and
 * leaves the points alone, as they belong to the next ring by then.
 */
#include "games/shared/hint/CircularSelection.h"

using namespace engine;

namespace shared {

Task<bool> CircularSelection::AnimateTap(float seconds) {
    StopTweens();
    // The inner edge overtakes the outer one: the stroke is 0.05 wide at first, 0.02 halfway, and
    // 0 from five sixths on.
    const auto widen = [this](float share) { Show(Between(0, 0.87f, share), Between(0.05f, 0.86f, share), 1); };
    if (!co_await AnimateShare(*this, seconds, Ease::Linear, widen)) co_return false;
    points.clear();
    co_return true;
}

Task<bool> CircularSelection::AnimateSelection(Vector at, float drawingSeconds) {
    object->SetWorldPosition(at);
    return AnimateDelay(drawingSeconds);
}

Task<bool> CircularSelection::AnimateDelay(float drawingSeconds) {
    constexpr float inner = 0.35f, outer = 0.45f;
    StopTweens();
    points.clear();
    const auto draw = [this](float share) { Show(inner, outer, share); };
    if (!co_await AnimateShare(*this, drawingSeconds, Ease::OutCubic, draw)) co_return false;
    const auto thin = [this](float share) { Show(Between(inner, outer, share), outer, 1); };
    if (!co_await AnimateShare(*this, 0.5f, Ease::Linear, thin)) co_return false;
    points.clear();
    co_return true;
}

void CircularSelection::Show(float inner, float outer, float share) {
    // 48 segments take 49 points, so at share 1 the last falls on the first and closes the ring.
    // At 0.25 the arc runs from the top to the right.
    constexpr int segments = 48;
    stroke.width = std::max(0.f, outer - inner);
    points.clear();
    for (int i = 0; i <= segments; ++i) // clockwise from the top
        points.push_back(Vector::Towards(90 - 360 * share * float(i) / segments) * ((inner + outer) / 2));
}

}
