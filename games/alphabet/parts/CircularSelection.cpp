/*
 * Draws the ring as one broad stroke along its middle radius. The animations share the radii and
 * the fraction, so each stops the running tweens before it sets them, and a fraction of 0 hides
 * the ring.
 */
#include "games/alphabet/parts/CircularSelection.h"
#include "engine/drawing/Line.h"
#include "engine/drawing/Painter.h"

using namespace engine;

namespace alphabet {

void CircularSelection::Draw(Painter& painter) const {
    constexpr int steps = 48;
    if (fraction <= 0 || outerRadius <= innerRadius) return;
    std::vector<Vector> arc;
    for (int i = 0; i <= steps; ++i)
        arc.push_back(Vector::Towards(90 - 360 * fraction * float(i) / steps) * ((innerRadius + outerRadius) / 2));
    Stroke{.width = outerRadius - innerRadius}.Paint(painter, arc, painter.Placed());
}

Task<> CircularSelection::AnimateTap(float seconds) {
    StopTweens();
    fraction = 1;
    // The inner radius overtakes the outer at a share of 5/6, where both are 0.725; from there on
    // Draw paints nothing.
    const auto widen = [this](float share) {
        innerRadius = Between(0, 0.87f, share);
        outerRadius = Between(0.05f, 0.86f, share);
    };
    if (co_await AnimateShare(*this, seconds, Ease::Linear, widen)) fraction = 0;
}

Task<> CircularSelection::AnimateSelection(const Object& target) {
    object->SetWorldPosition(target.WorldPosition());
    return AnimateDelay(1);
}

Task<> CircularSelection::AnimateDelay(float seconds) {
    StopTweens();
    innerRadius = 0.35f;
    outerRadius = 0.45f;
    fraction = 0;
    // If the tween is cut short, the fields are left to whatever comes next.
    if (!co_await Animate(*this, fraction, 1, seconds, Ease::OutCubic)) co_return;
    // The hole grows to the outer edge, so the closed ring thins away.
    if (co_await Animate(*this, innerRadius, outerRadius, 0.5f, Ease::Linear)) fraction = 0;
}

}
