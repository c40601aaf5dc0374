// Lies behind a whole stage. It tells of every finger, and for who writes it follows one at a time. Places are the world's.
#pragma once
#include "engine/touch/Touch.h"

namespace alphabet {

class Surface : public engine::Component, public engine::Touchable {
public:
    // Each that comes down.
    engine::Event<const engine::Touch&> touched;
    // Of the one that is followed.
    engine::Event<engine::Vector> pressed, moved;
    // It says whether the child meant it: a touch that a pause, the window or another finger has broken off is no mistake.
    engine::Event<bool> released;
    // Before another finger takes over: one that is at work keeps its place until it has lain still for three seconds.
    engine::Event<bool& /*atWork*/> interrupting;

    void Created() override;

    // Where they lie that are down.
    std::vector<engine::Vector> Fingers() const;
    // On what the child has seen.
    engine::Task<engine::Vector> NextPress();

    bool Pressed(engine::Touch& touch) override;
    bool DragBegins(engine::Touch&) override { return true; }
    void Dragged(engine::Touch& touch) override;
    void Released(engine::Touch& touch) override;

private:
    // A palm that lies on the screen, or the thumb that holds it, makes way for a finger that writes.
    struct Held {
        std::shared_ptr<const engine::Touch> touch;
        engine::Vector restsAt;
        double stirredAt = 0;
    };

    bool Paused() const { return GetClock().scale == 0; }
    // The finger that is followed has rested for so long; at work it must rest for longer.
    bool MakesWay(double seconds) const;
    void Follow(const Held& next);

    std::vector<Held> fingers; // all that are down
    std::shared_ptr<const engine::Touch> finger;
};

}
