// The painting finger, in the world's units. It lies behind everything, so buttons take their own touches. Of several fingers
// one paints, and hands over when it rests while another moves: a palm on the screen does not keep the child from painting.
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

    // A lock, or the host's pause, ends the touch. A finger that has stayed down begins a new one when it moves afterwards.
    void SetLocked(bool now);
    bool IsTouching() const { return touching; }

private:
    struct Finger {
        void Watch(float seconds);
        bool Moves() const;

        std::shared_ptr<const engine::Touch> touch;
        engine::Vector restsAt;
        float restedFor = 0;
    };

    void ChooseLeader();
    void FollowLeader();
    void Stop();

    std::vector<Finger> fingers; // the first leads
    bool locked = true, touching = false;
};

}
