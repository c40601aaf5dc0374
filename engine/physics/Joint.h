// Ties the Body of its object to another one, or to the world. Its fields may be changed at any time.
#pragma once
#include "engine/physics/Body.h"

namespace engine {

class Joint : public Component {
public:
    // None ties it to the world. If the connected body is destroyed or switched off, the joint lets go.
    Ref<Body> connected;
    // Each in its body's own units, or in the world. What is left out is taken from how things stand when it is tied.
    Vector anchor;
    std::optional<Vector> connectedAnchor;
    bool collideConnected = false;

    void Settings(SettingList& list) override;
    void Enabled() override;

protected:
    struct Plan {
        bool hinge = false;
        std::optional<float> distance;
        float frequency = 0, damping = 0;
        bool slack = false;
        std::optional<Vector> limits;
        float motorSpeed = 0, motorTorque = 0;
        bool operator==(const Plan&) const = default;
    };
    virtual Plan GetPlan() const = 0;

private:
    friend class Physics;
    friend class Simulation;
    std::uint64_t serial = 0; // new each time that it is switched on
};

// A rod; with `slack`, a string.
class DistanceJoint : public Joint {
public:
    void Settings(SettingList& list) override;
    std::optional<float> distance;
    bool slack = false;

private:
    Plan GetPlan() const override { return {.distance = distance, .slack = slack}; }
};

class SpringJoint : public Joint {
public:
    void Settings(SettingList& list) override;
    std::optional<float> distance;
    float frequency = 1; // swings a second; 0 is rigid
    float damping = 0;   // 1 just stops the swinging

private:
    Plan GetPlan() const override { return {.distance = distance, .frequency = frequency, .damping = damping}; }
};

class HingeJoint : public Joint {
public:
    void Settings(SettingList& list) override;
    // The least and the most that its body turns, in degrees from how it stood when it was tied.
    std::optional<Vector> limits;
    float motorSpeed = 0;  // degrees a second
    float motorTorque = 0; // 0 is no motor

private:
    Plan GetPlan() const override {
        return {.hinge = true, .limits = limits, .motorSpeed = motorSpeed, .motorTorque = motorTorque};
    }
};

}
