// A ring that points something out: it widens under a tap, or is drawn round a thing. Then it is gone.
#pragma once
#include "engine/drawing/Drawable.h"

namespace alphabet {

class CircularSelection : public engine::Drawable {
public:
    void Draw(engine::Painter& painter) const override;
    engine::Box Bounds() const override { return engine::Box::Around({}, engine::Vector::Both(2 * outerRadius)); }

    engine::Task<> AnimateTap(float seconds);
    engine::Task<> AnimateSelection(const engine::Object& target);
    // The circle takes so long to close.
    engine::Task<> AnimateDelay(float seconds);

private:
    float innerRadius = 0, outerRadius = 0;
    float fraction = 0; // of the full circle, with the clock from the top
};

}
