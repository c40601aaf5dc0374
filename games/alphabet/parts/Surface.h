// Lies behind a whole stage, and follows one finger at a time. Places are the world's.
#pragma once
#include "engine/touch/Touch.h"

namespace alphabet {

class Surface : public engine::Component, public engine::Touchable {
public:
    engine::Event<engine::Vector> pressed, moved;
    // It says whether the child meant it: a touch that a pause or the window has broken off is no mistake.
    engine::Event<bool> released;

    void Created() override;

    // None while no finger is down.
    std::optional<engine::Vector> Finger() const;
    engine::Task<engine::Vector> NextPress();

    bool Pressed(engine::Touch& touch) override;
    bool DragBegins(engine::Touch& touch) override { return finger.get() == &touch; }
    void Dragged(engine::Touch& touch) override;
    void Released(engine::Touch& touch) override;

private:
    bool Paused() const { return GetClock().scale == 0; }

    std::shared_ptr<const engine::Touch> finger;
};

}
