/*
 * Keeps the colliders, bodies and joints of a scope, feeds the running ones to the simulation and
 * answers queries about shapes. Components join through Enlist; Running skips entries that no
 * longer hold, and FindOverlaps erases them. PhysicsStep passes the simulation's contacts to
 * `collisions`, while FindOverlaps compares the shapes itself and passes the pairs to `triggers`.
 * The queries start from Colliders and read the shapes at the time of the call, so they need no
 * step before them.
 */
#include "engine/physics/Physics.h"
#include "engine/physics/Simulation.h"
#include "engine/scene/Components.h"
#include "engine/scene/Settings.h"

namespace engine {
namespace {

struct PhysicsFile {
    std::optional<Vector> gravity;
    std::map<std::string, std::vector<Layer>> apart;

    void Settings(SettingList& list) { list("gravity", gravity)("apart", apart); }
};

}

void AddPhysicsComponents(Components& components) {
    components.Add<BoxCollider, CircleCollider, CapsuleCollider, PolygonCollider, EdgeCollider>();
    components.Add<Body, DistanceJoint, SpringJoint, HingeJoint>();
}

Physics::Physics(Scope& scope)
    : System(scope),
      collisions(&ContactListener::CollisionEntered, &ContactListener::CollisionStayed, &ContactListener::CollisionExited),
      triggers(&ContactListener::TriggerEntered, &ContactListener::TriggerStayed, &ContactListener::TriggerExited) {
    const auto file = LoadRecord<PhysicsFile>(scope, "Physics");
    if (!file) return;
    gravity = file->gravity.value_or(gravity);
    // It is enough to name a pair under one of its layers, since SetLayersMeet changes both.
    for (const auto& [name, others] : file->apart)
        for (const Layer other : others) SetLayersMeet(Layer(name), other, false);
}

Physics::~Physics() = default;

void Physics::SetLayersMeet(Layer a, Layer b, bool meet) {
    // Both rows are kept alike, so that LayersMetBy gives the same answer whichever of the two
    // layers is asked.
    meeting[a.index] = meet ? meeting[a.index].With(b) : meeting[a.index].Without(b);
    meeting[b.index] = meet ? meeting[b.index].With(a) : meeting[b.index].Without(a);
}

void Physics::Enlist(Collider& collider) {
    // One counter serves colliders, bodies and joints. It is raised before use, so no enlisted
    // component has the serial 0.
    collider.serial = ++serials;
    colliders.push_back({collider, serials});
}

void Physics::Enlist(Body& body) {
    body.serial = ++serials;
    bodies.push_back({body, serials});
    if (!simulation) simulation = std::make_unique<Simulation>(*this);
}

void Physics::Enlist(Joint& joint) {
    joint.serial = ++serials;
    joints.push_back({joint, serials});
}

template <class T> bool Physics::Gone(const Member<T>& member) {
    // The serial tells apart two entries of one component: enlisted as 4, switched off and
    // enlisted again as 9, it runs, but only the entry with 9 holds. Without this it would be
    // listed twice.
    return !member.component || !member.component->Running() || member.component->serial != member.serial;
}

template <class T> std::vector<T*> Physics::Running(const std::vector<Member<T>>& members) {
    std::vector<T*> running;
    for (const Member<T>& member : members)
        if (!Gone(member)) running.push_back(member.component.Get());
    return running;
}

std::vector<Collider*> Physics::Colliders(QueryFilter filter) const {
    std::vector<Collider*> chosen = Running(colliders);
    std::erase_if(chosen, [&](const Collider* one) {
        if (!filter.layers.Has(one->object->layer) || (one->trigger && !filter.triggers)) return true;
        // A collider without a body stands by itself; one whose body is switched off is left out
        // of queries, steps and triggers.
        const Body* body = one->GetBody();
        return body && !body->IsEnabled();
    });
    return chosen;
}

std::vector<Ref<Collider>> Physics::At(Vector point, QueryFilter filter) const {
    return InCircle(point, 0, filter);
}

std::vector<Ref<Collider>> Physics::InCircle(Vector centre, float radius, QueryFilter filter) const {
    return Overlapping(Shape::Circle(centre, radius), filter);
}

std::vector<Ref<Collider>> Physics::InBox(const Box& box, QueryFilter filter) const {
    return Overlapping(Shape::Rectangle(box), filter);
}

std::vector<Ref<Collider>> Physics::Overlapping(const Shape& shape, QueryFilter filter) const {
    std::vector<Ref<Collider>> found;
    for (Collider* one : Colliders(filter))
        if (one->WorldShape().Overlaps(shape)) found.push_back(one);
    // Of equal z, the one enlisted first stays first.
    std::ranges::stable_sort(found, {}, [](const Ref<Collider>& one) { return one->object->World().z; });
    return found;
}

std::vector<Ref<Collider>> Physics::Overlapping(const Collider& collider, QueryFilter filter) const {
    auto found = Overlapping(collider.WorldShape(), filter);
    std::erase_if(found, [&](const Ref<Collider>& one) { return one.Get() == &collider; });
    return found;
}

std::vector<RayHit> Physics::CastCircle(Vector from, float radius, Vector direction, float distance, QueryFilter filter) const {
    // Without a direction there is no way to go, so only what the start already touches is hit.
    if (direction.Direction() == Vector{}) distance = 0;
    std::vector<RayHit> hits;
    for (Collider* one : Colliders(filter))
        if (const auto hit = one->WorldShape().Sweep(from, direction.Direction(), distance, radius)) hits.push_back({*hit, one});
    std::ranges::stable_sort(hits, {}, &RayHit::distance);
    return hits;
}

std::vector<RayHit> Physics::CastRay(Vector from, Vector direction, float distance, QueryFilter filter) const {
    return CastCircle(from, 0, direction, distance, filter);
}

std::optional<RayHit> Physics::FirstHit(Vector from, Vector direction, float distance, QueryFilter filter) const {
    const auto hits = CastRay(from, direction, distance, filter);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

void Physics::PhysicsStep(float seconds) {
    // Triggers are kept from the simulation, so they neither stop bodies nor tell of collisions.
    if (simulation) collisions.Tell(simulation->Step(seconds, Running(bodies), Colliders({.triggers = false}), Running(joints)));
}

std::vector<Contact> Physics::TriggerOverlaps() const {
    // Reads every component unchecked, so FindOverlaps must have erased the gone entries before.
    // With no trigger at all, the sorting and comparing is spared.
    if (std::ranges::none_of(colliders, [](const Member<Collider>& one) { return one.component->trigger; })) return {};
    struct Candidate {
        Collider* collider;
        const Shape* shape;
        const Object* whole; // parts of one thing do not set each other off
    };
    std::vector<Candidate> all;
    for (Collider* one : Colliders({})) {
        const Body* body = one->GetBody();
        all.push_back({one, &one->WorldShape(), body ? body->object : one->object});
    }
    // Sorted by left edge, the inner loop can stop at the first box that begins beyond the right
    // edge of `a`: if `a` spans 0 to 2, one from 1 is compared, and one from 3 ends the loop, as
    // all after it begin no further left.
    std::ranges::sort(all, {}, [](const Candidate& one) { return one.shape->Bounds().min.x; });

    std::vector<Contact> overlaps;
    for (auto a = all.begin(); a != all.end(); ++a)
        for (auto b = a + 1; b != all.end() && b->shape->Bounds().min.x <= a->shape->Bounds().max.x; ++b) {
            // Two solid colliders are no matter for triggers; one trigger of the two is enough.
            if ((!a->collider->trigger && !b->collider->trigger) || a->whole == b->whole) continue;
            if (LayersMetBy(a->collider->object->layer).Has(b->collider->object->layer) && a->shape->Overlaps(*b->shape))
                overlaps.push_back({a->collider, b->collider});
        }
    return overlaps;
}

void Physics::FindOverlaps() {
    // The entries are erased before TriggerOverlaps reads them, and the telling comes last,
    // because handlers may destroy or enlist components.
    std::erase_if(colliders, Gone<Collider>);
    std::erase_if(bodies, Gone<Body>);
    std::erase_if(joints, Gone<Joint>);
    if (simulation) simulation->Glide(GetClock().ShareOfNextStep());
    triggers.Tell(TriggerOverlaps());
}

}
