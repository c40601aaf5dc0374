// Mirrors bodies, colliders and joints in a Box2D world, and moves the objects by it. The one place that calls Box2D.
#pragma once
#include "engine/physics/Contacts.h"
#include "engine/physics/Joint.h"

namespace engine {

class Physics;

class Simulation {
public:
    explicit Simulation(const Physics& physics);
    ~Simulation();

    // Takes over all that has changed in the components, and gives what touched during the step. It calls no game code.
    std::vector<Contact> Step(float seconds, const std::vector<Body*>& bodies, const std::vector<Collider*>& colliders,
                              const std::vector<Joint*>& joints);
    // Puts the objects of smooth bodies this far between their last two places.
    void Glide(float share);

private:
    struct Mirror;
    std::unique_ptr<Mirror> mirror;
};

}
