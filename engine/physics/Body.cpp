/*
 * Names a body's settings, enlists it with its Physics when it is enabled, and turns impulses into
 * velocity.
 */
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Settings.h"

namespace engine {

void Body::Settings(SettingList& list) {
    list("type", type);
    list("velocity", velocity);
    list("angularVelocity", angularVelocity);
    list("mass", mass);
    list("gravityScale", gravityScale);
    list("linearDamping", linearDamping);
    list("angularDamping", angularDamping);
    list("freezeRotation", freezeRotation);
    list("continuous", continuous);
    list("smooth", smooth);
}

void Body::Enabled() {
    Physics::Of(*this).Enlist(*this);
}

void Body::AddImpulse(Vector impulse) {
    // An impulse of 6 on a mass of 2 adds 3; a mass of zero never divides.
    if (type == BodyType::Dynamic && mass > 0) velocity += impulse / mass;
}

}
