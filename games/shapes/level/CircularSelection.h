// A hint that points something out without the hand: a ring draws itself round it, thins, and is gone.
#pragma once
#include "engine/drawing/Line.h"

namespace shapes {

class CircularSelection : public engine::LineRenderer {
public:
    // The place is the world's. A new ring takes over from the last, whose waiter then learns that it was cut short.
    engine::Task<bool> AnimateSelection(engine::Vector at, float drawingSeconds = 1);

private:
    void DrawArc(float share);
};

}
