// A ring that points something out without the hand: it widens under a tap, or draws itself round a thing. Then it is gone.
#pragma once
#include "engine/drawing/Line.h"

namespace shared {

class CircularSelection : public engine::LineRenderer {
public:
    // Each says whether it came to its end. A new ring takes over from the last.
    engine::Task<bool> AnimateTap(float seconds);
    // The place is the world's.
    engine::Task<bool> AnimateSelection(engine::Vector at, float drawingSeconds = 1);
    // The same where it is.
    engine::Task<bool> AnimateDelay(float drawingSeconds);

private:
    // The radii of its edges, and the part that is drawn.
    void Show(float inner, float outer, float share);
};

}
