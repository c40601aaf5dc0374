// Forgives a finger that just misses a thing: a press on the bare ground goes to the nearest one within reach.
#pragma once
#include "games/sandbox/Draggable.h"
#include "games/shared/touch/TouchGround.h"

namespace sandbox {

class InputLoop : public shared::TouchGround, public engine::Touchable {
public:
    InputLoop() { ++order; } // in front of the ground that moves the view, which gets what this refuses

    bool Pressed(engine::Touch& touch) override;
    bool DragBegins(engine::Touch&) override { return currentDragging && currentDragging->Held(); }
    void Released(engine::Touch& touch) override;

private:
    engine::Ref<Draggable> currentDragging;
};

}
