// The physical world of one scope: `Physics::Of(*this).At(point)`. The resource Physics.json may set its gravity and layers.
#pragma once
#include "engine/physics/Contacts.h"

namespace engine {

class Components;
class Joint;
class Simulation;

struct RayHit : Shape::Hit {
    Ref<Collider> collider;
};

struct QueryFilter {
    LayerMask layers;
    bool triggers = true;
};

class Physics : public System {
public:
    explicit Physics(Scope& scope);
    ~Physics() override;
    static Physics& Of(const Owner& owner) { return owner.GetScope().Get<Physics>(); }

    Vector gravity{0, -9.81f};
    // For collisions and triggers alike. All layers meet until they are set apart.
    void SetLayersMeet(Layer a, Layer b, bool meet);
    LayerMask LayersMetBy(Layer layer) const { return meeting[layer.index]; }

    // Queries see the objects where they are now. These give the nearest (the least z) first.
    std::vector<Ref<Collider>> At(Vector point, QueryFilter filter = {}) const;
    std::vector<Ref<Collider>> InCircle(Vector centre, float radius, QueryFilter filter = {}) const;
    std::vector<Ref<Collider>> InBox(const Box& box, QueryFilter filter = {}) const;
    std::vector<Ref<Collider>> Overlapping(const Shape& shape, QueryFilter filter = {}) const;
    // All others that overlap this one.
    std::vector<Ref<Collider>> Overlapping(const Collider& collider, QueryFilter filter = {}) const;

    // One hit for each collider, in the order of distance; one that the start lies in is hit at distance 0.
    std::vector<RayHit> CastCircle(Vector from, float radius, Vector direction, float distance, QueryFilter filter = {}) const;
    std::vector<RayHit> CastRay(Vector from, Vector direction, float distance = INFINITY, QueryFilter filter = {}) const;
    std::optional<RayHit> FirstHit(Vector from, Vector direction, float distance = INFINITY, QueryFilter filter = {}) const;

    void PhysicsStep(float seconds) override;
    void FindOverlaps() override;

private:
    friend Body;
    friend Collider;
    friend Joint;
    friend Simulation;
    // A component, for as long as it stays switched on.
    template <class T> struct Member {
        Ref<T> component;
        std::uint64_t serial;
    };
    void Enlist(Collider& collider);
    void Enlist(Body& body);
    void Enlist(Joint& joint);
    template <class T> static std::vector<T*> Running(const std::vector<Member<T>>& members);
    template <class T> static bool Gone(const Member<T>& member);
    std::vector<Collider*> Colliders(QueryFilter filter) const;
    std::vector<Contact> TriggerOverlaps() const;

    std::array<LayerMask, 64> meeting;
    std::uint64_t serials = 0;
    std::vector<Member<Collider>> colliders;
    std::vector<Member<Body>> bodies;
    std::vector<Member<Joint>> joints;
    std::unique_ptr<Simulation> simulation; // made for the first body
    Contacts collisions, triggers;
};

void AddPhysicsComponents(Components& components);

}
