// The two ways in which a finger meets the playground: it holds something, or it taps it.
#pragma once
#include "games/shared/touch/TapHandler.h"

namespace sandbox {

class GameLoop;

// The base of all that follows a finger.
class Grip : public engine::Component, public engine::Touchable {
public:
    // How the view follows: not within `deadZone` of its middle, and beyond it `factor` times the excess a second.
    struct EdgeScrolling {
        float deadZone = 5, factor = 2;
    };

    engine::Event<> onPointerDown, onPointerUp;
    engine::Event<> onTap; // after a press shorter than `longestTap`

    void Update() override;
    bool Pressed(engine::Touch& touch) override;
    bool DragBegins(engine::Touch&) override { return Held(); }
    void Released(engine::Touch& touch) override;

    bool Held() const { return bool(touch); }
    engine::Vector Finger() const { return touch->InWorld(); }
    virtual EdgeScrolling Scrolling() const { return {}; }

protected:
    GameLoop& Loop() const;
    virtual void Grab() {}
    // In every frame while it is held: where its object would be if it stuck to the finger.
    virtual void Follow(engine::Vector goal) = 0;
    virtual void LetGo() {}
    // Swells, and shrinks back.
    static void Squash(engine::Object& body, float power);

    float longestTap = 0.2f;

private:
    std::shared_ptr<const engine::Touch> touch;
    engine::Vector offset;
    float heldFor = 0;
};

// For scenery. A drag that begins on it moves the view.
class TapHandler : public shared::TapHandler {
public:
    bool Pressed(engine::Touch& touch) override;
};

}
