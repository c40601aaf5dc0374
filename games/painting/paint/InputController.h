// The painting finger, in the world's units. It lies behind everything, so buttons take their own touches. The latest finger
// leads.
#pragma once
#include "engine/touch/Touch.h"

namespace painting {

class InputController : public engine::Component, public engine::Touchable {
public:
    // A touch is one `startTouch`, at once a `holding`, another in each frame, and one `stopTouch`.
    engine::Event<> startTouch, stopTouch;
    engine::Event<engine::Vector> holding;

    void Created() override;
    void Update() override;
    bool Pressed(engine::Touch& touch) override;

    // A lock, or the host's pause, ends the touch. A finger that has stayed down begins a new one afterwards.
    void SetLocked(bool now);
    bool IsTouching() const { return touching; }

private:
    void Stop();

    std::shared_ptr<const engine::Touch> finger;
    bool locked = true, touching = false;
};

}
