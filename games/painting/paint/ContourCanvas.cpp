/*
 * Paints one contour's texture and keeps its score in step. The constructor makes a white sheet
 * and erases what the mask forbids; each Stamp then draws its marks, erases the spill with the
 * same cut-out, and reports the same places to the validator.
 */
#include "games/painting/paint/ContourCanvas.h"
#include "common/scene/Placing.h"
#include "engine/base/Random.h"
#include "engine/drawing/Painter.h"
#include "games/painting/picture/Drawing.h"

using namespace engine;

namespace painting {

static Placement Turned(Vector at, float degrees) {
    const Vector turn = Vector::Towards(degrees);
    // The second axis is the first turned by a right angle, so the tip is rotated without being
    // stretched.
    return {turn.x, turn.y, -turn.y, turn.x, at.x, at.y};
}

// A crayon never leaves quite the same colour twice.
static Color Grain(Color color) {
    // At most 9% towards white: pure red gets no more than 0.09 of green and blue.
    constexpr float most = 0.09f;
    return Between(color, Color{}, Random(0, most));
}

ContourCanvas::ContourCanvas(const Pixels& mask, const Box& bounds, const Validation& rules,
                             const ContourValidator::Hidden& hidden)
    : bounds(bounds), sheet(mask.width, mask.height, paintPixelsPerUnit),
      outside(Sprite::FromPixels("outside", WhiteCutOut(mask, false))), validator(mask, bounds, rules, hidden) {
    const Material erasing{.blend = Blend::Erase};
    sheet.Clear({1, 1, 1, 1});
    sheet.Fill(outside, &erasing);
}

// Stamps are drawn whole, and what they spill is taken away again in the same pass.
void ContourCanvas::Stamp(std::span<const Vector> places, const Brush& brush) {
    if (places.empty()) return;
    const Vector reach = Vector::Both(brush.radius * 1.5f); // a turned square's corners
    Box touched{places[0], places[0]};
    for (const Vector at : places) {
        touched = touched.With(at - reach).With(at + reach);
        // Done before the early return below, so the validator hears of each place; no colour
        // means erasing.
        validator.Stamp(at, brush.radius, !brush.color);
    }
    if (!touched.Overlaps(bounds)) return;
    // Clamped only after the overlap test, as a box wholly outside would shrink to an edge.
    touched = {common::Clamp(touched.min, bounds), common::Clamp(touched.max, bounds)};

    sheet.Paint(sheet.ViewOf(bounds), [&](Painter& painter) {
        const Box square = Box::Around({}, Vector::Both(brush.radius * 2));
        const Color color = brush.color.value_or(Color{});
        for (const Vector at : places) painter.Quad(brush.tip, Turned(at, Random(0, 360)), square, Grain(color));
        painter.UseBlend(Blend::Erase);
        // Maps the touched area to its share of the cut-out: 0.5 to 1 in bounds from 0 to 2
        // becomes 0.25 to 0.5.
        painter.Quad(outside, {}, touched,
                     {(touched.min - bounds.min) / bounds.Size(), (touched.max - bounds.min) / bounds.Size()});
    });
}

}
