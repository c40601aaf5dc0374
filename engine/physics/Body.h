// Lets physics move an object, with the colliders on and below it. The object may also be put anywhere at any time.
#pragma once
#include "engine/scene/Object.h"

namespace engine {

// A kinematic body follows its velocity and nothing else; a static one has none.
NAMED_ENUM(BodyType, Dynamic, Kinematic, Static);

// While it is disabled its colliders take part in nothing but touches.
class Body : public Component {
public:
    BodyType type = BodyType::Dynamic;
    Vector velocity;
    float angularVelocity = 0; // degrees a second
    float mass = 1, gravityScale = 1;
    float linearDamping = 0, angularDamping = 0.05f;
    bool freezeRotation = false;
    // Also never passes through other dynamic bodies, however fast it is.
    bool continuous = false;
    // Between two steps a dynamic body's object glides, up to one step behind, in place of jumping.
    bool smooth = true;

    void Settings(SettingList& list) override;
    void Enabled() override;

    // These act during the next step.
    void AddForce(Vector more) { force += more; }
    void AddTorque(float more) { torque += more; }
    // Changes the velocity at once.
    void AddImpulse(Vector impulse);

private:
    friend class Physics;
    friend class Simulation;

    std::uint64_t serial = 0; // new each time that it is switched on
    Vector force;
    float torque = 0;
};

}
