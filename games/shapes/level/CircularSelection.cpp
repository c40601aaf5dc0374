/*
 * Draws a circle around a point and then thins its line to nothing, returning false when either
 * animation is cut short.
 */
#include "games/shapes/level/CircularSelection.h"

using namespace engine;

namespace shapes {

constexpr float bandWidth = 0.2f;
constexpr int segments = 48;

Task<bool> CircularSelection::AnimateSelection(Vector at, float drawingSeconds) {
    StopTweens();
    object->SetWorldPosition(at);
    stroke.width = bandWidth;
    points.clear();
    if (!co_await AnimateShare(*this, drawingSeconds, Ease::OutCubic, [this](float share) { DrawArc(share); })) co_return false;
    if (!co_await Animate(*this, stroke.width, 0, 0.5f, Ease::Linear)) co_return false;
    points.clear();
    co_return true;
}

// Clockwise from the top, with a radius of 1.
void CircularSelection::DrawArc(float share) {
    points.clear();
    // The 49 points spread over the drawn part: at a share of 0.25 they run from 90 degrees down
    // to 0.
    for (int i = 0; i <= segments; ++i) points.push_back(Vector::Towards(90 - 360 * share * float(i) / segments));
}

}
