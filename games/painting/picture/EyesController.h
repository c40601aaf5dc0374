// Moves its object, which a face's pupils follow, a little way towards the finger.
#pragma once
#include "engine/base/Random.h"
#include "engine/scene/Settings.h"

namespace painting {

// Eases the object's position towards a target that lies eyesRadius from the centre, or at the
// centre itself. LookAt sets it from a world point and holds off wandering; once sinceTold passes
// wanderEvery, Update picks random directions. Stop centres the object and disables it.
class EyesController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override {
        list("eyesRadius", eyesRadius)("transitionSpeed", transitionSpeed)("transitionReturnSpeed", transitionReturnSpeed);
    }
    void Update() override {
        if ((sinceTold += FrameTime()) > wanderEvery) { // nobody paints: they look about
            // Winds the clock back by 1.5 to 3 seconds, which is the wait until the next glance.
            sinceTold = wanderEvery - engine::Random(1.5f, 3);
            target = engine::Vector::Towards(engine::Random(0, 360)) * eyesRadius;
        }
        const float speed = target == engine::Vector{} ? transitionReturnSpeed : transitionSpeed;
        object->position = Between(object->position, target, std::min(speed * FrameTime(), 1.f));
    }

    void LookAt(engine::Vector worldPoint) {
        sinceTold = 0;
        target = object->Parent()->ToLocal(worldPoint).Direction() * eyesRadius;
    }
    void LookAhead() { target = {}; }
    // For good.
    void Stop() {
        object->position = {};
        SetEnabled(false);
    }

private:
    float eyesRadius = 0.14f, transitionSpeed = 2, transitionReturnSpeed = 6;
    float wanderEvery = 3, sinceTold = 0;
    engine::Vector target;
};

}
