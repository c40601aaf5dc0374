// A wheel of paddles that pushes itself round, harder and harder, until it is fast enough.
#pragma once
#include "engine/physics/Body.h"

namespace dig {

class Mill : public engine::Component {
public:
    void PhysicsStep() override {
        engine::Body& body = object->Get<engine::Body>();
        age += GetClock().physicsStep;
        if (std::abs(body.angularVelocity) <= maxAngularVelocity)
            body.AddTorque(engine::Radians(speed * std::min(age, fullStrengthAfter)));
    }

    float speed = -5; // below 0 with the clock
    float maxAngularVelocity = 100;

private:
    // Beyond this, a single step's push would throw it far over its limit.
    static constexpr float fullStrengthAfter = 60;
    float age = 0;
};

}
