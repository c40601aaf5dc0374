/*
 * Lists each joint's fields under their names, the shared ones through Joint::Settings before a
 * kind's own, and enlists a joint with its scope's Physics when it is switched on.
 */
#include "engine/physics/Joint.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Settings.h"

namespace engine {

void Joint::Settings(SettingList& list) {
    list("connected", connected);
    list("anchor", anchor);
    list("connectedAnchor", connectedAnchor);
    list("collideConnected", collideConnected);
}

void Joint::Enabled() {
    // Enlisting gives a new serial, which makes an entry from an earlier time invalid.
    Physics::Of(*this).Enlist(*this);
}

void DistanceJoint::Settings(SettingList& list) {
    Joint::Settings(list);
    list("distance", distance);
    list("slack", slack);
}

void SpringJoint::Settings(SettingList& list) {
    Joint::Settings(list);
    list("distance", distance);
    list("frequency", frequency);
    list("damping", damping);
}

void HingeJoint::Settings(SettingList& list) {
    Joint::Settings(list);
    list("limits", limits);
    list("motorSpeed", motorSpeed);
    list("motorTorque", motorTorque);
}

}
