/*
 * Keeps a Box2D copy of the game's bodies, colliders and joints, and writes the poses that Box2D
 * works out back to the objects. Each step takes over bodies first, as colliders and joints look
 * them up in `solids`; then it drops what was not seen, sets weights and velocities, runs the
 * world and moves the objects. An object that no longer stands where it was last left counts as
 * moved by the game, and its body follows.
 */
#include "engine/physics/Simulation.h"
#include "engine/physics/Physics.h"
#include <box2d/box2d.h>

namespace engine {
namespace {

// Box2D ends the program over shapes that are finer than this, and over what is not a number.
constexpr float finest = 2 * b2_linearSlop;
// Its sums of greater numbers are no numbers any more.
constexpr float greatest = 1e6f;

// Infinity gives 0 like what is not a number, and not the greatest value; 5e6 is cut to 1e6.
float Sane(float number) {
    return std::isfinite(number) ? std::clamp(number, -greatest, greatest) : 0;
}

b2Vec2 ToBox(Vector at) {
    return {Sane(at.x), Sane(at.y)};
}

Vector FromBox(b2Vec2 at) {
    return {at.x, at.y};
}

struct Pose {
    Vector at;
    float rotation = 0;

    static Pose Of(const Object& object) { return {object.WorldPosition(), object.WorldRotation()}; }
    static Pose Of(const b2Body& body) { return {FromBox(body.GetPosition()), Degrees(body.GetAngle())}; }
    // From the world into a body that stands so.
    Placement Inward() const {
        // The shift has to be turned back as well. For a body at (3, 0) turned by 90 it is (0, 3):
        // the world point (3, 2) turns to (2, -3) and lands on (2, 0).
        const Vector turn = Vector::Towards(-rotation), shift = (-at).Turned(-rotation);
        return {turn.x, turn.y, -turn.y, turn.x, shift.x, shift.y};
    }
    bool operator==(const Pose&) const = default;
};

// A place worked out anew while its body moves differs by rounding, which would otherwise remake
// the fixtures at each step. FollowCollider compares with the place they were made for, so slow
// drift still adds up.
bool Alike(const Placement& one, const Placement& other) {
    return Distance({one.a, one.b}, {other.a, other.b}) + Distance({one.c, one.d}, {other.c, other.d}) < 1e-4f &&
           Distance({one.x, one.y}, {other.x, other.y}) < 2e-3f;
}

int DepthOf(const Object& object) {
    int depth = 0;
    for (const Object* up = object.Parent(); up; up = up->Parent()) ++depth;
    return depth;
}

using AddShape = std::function<void(const b2Shape&)>;

// Seen edge-on, a shape has an area that is mostly rounding; the longer it is, the more so.
bool IsSliver(const std::vector<Vector>& corners) {
    // The area must exceed the length times a least width. With Box2D's usual slop of 0.005 that
    // width is 0.005 up to a length of 500. The negated comparison also rejects what is not a
    // number.
    float length = 0;
    for (const Vector at : corners) length = std::max(length, Distance(at, corners.front()));
    return !(std::abs(SignedArea(corners)) > length * std::max(finest / 2, length * 1e-5f));
}

void AddPolygon(const std::vector<Vector>& corners, const AddShape& add) {
    std::vector<Vector> apart;
    for (const Vector at : corners)
        if (std::ranges::none_of(apart, [&](Vector kept) { return Distance(kept, at) < finest; })) apart.push_back(at);
    if (IsSliver(apart)) return;
    std::vector<b2Vec2> points;
    std::ranges::transform(apart, std::back_inserter(points), ToBox);
    b2PolygonShape polygon;
    polygon.Set(points.data(), int(points.size()));
    add(polygon);
}

void AddPiece(const Piece& piece, const AddShape& add) {
    // A piece that reaches too far is left out whole, since cutting its points to the limit one by
    // one would bend it.
    const auto inReach = [&](Vector at) { return std::abs(at.x) + std::abs(at.y) + piece.radius < greatest; };
    if (!std::ranges::all_of(piece.points, inReach)) return;
    if (piece.points.size() > 2) return AddPolygon(piece.points, add);
    const Vector from = piece.points.front(), to = piece.points.back();
    if (piece.radius >= finest) {
        for (const Vector centre : piece.points) {
            b2CircleShape circle;
            circle.m_p = ToBox(centre);
            circle.m_radius = piece.radius;
            add(circle);
        }
        // A polygon has a skin, which must not stand out from the circles.
        const Vector across = (to - from).Direction().Turned(90) * (piece.radius - b2_polygonRadius);
        // With a radius of 0.5 and a skin of 0.01 the corners lie 0.49 to each side. For a single
        // point this has no area, and AddPolygon drops it.
        AddPolygon({from - across, to - across, to + across, from + across}, add);
    } else if (Distance(from, to) >= finest) {
        b2EdgeShape edge;
        edge.SetTwoSided(ToBox(from), ToBox(to));
        add(edge);
    }
}

// Box2D's own sums end the program when a small shape lies far from its body's origin.
void Weigh(b2Body& body, float mass) {
    // With a density of 1 the mass of a part is its area, and its inertia is about the body's
    // origin. Edges have no area; with nothing else, centre and inertia stay 0.
    float area = 0, inertia = 0;
    Vector moment;
    for (b2Fixture* fixture = body.GetFixtureList(); fixture; fixture = fixture->GetNext()) {
        b2MassData part;
        fixture->GetShape()->ComputeMass(&part, 1);
        area += part.mass;
        moment += FromBox(part.center) * part.mass;
        inertia += part.I;
    }
    b2MassData whole{mass, {0, 0}, 0};
    if (area > 0) {
        constexpr float beyondRounding = 1.0001f;
        whole.center = ToBox(moment / area);
        // Box2D takes mass times the squared distance of the centre off this and needs more than 0
        // to be left. A square of side 1 at (2, 0) with mass 3 has 3 * (1/6 + 4) = 12.5, which
        // leaves 0.5. Farther out, rounding could eat that rest.
        whole.I = mass * std::max(inertia / area, whole.center.LengthSquared() * beyondRounding);
    }
    body.SetMassData(&whole);
}

}

struct Simulation::Mirror : b2ContactListener, b2ContactFilter {
    // Of a Body, or of a collider without one. All mirrors are found by the serial of their component.
    struct Solid {
        Ref<Object> object;
        Ref<Body> component;
        b2Body* body = nullptr;
        Pose before; // the last step
        Pose shown;  // where its object was left; if it is elsewhere, the game has put it there
        // Emptied when fixtures come or go, as centre and inertia depend on them; FollowSettings
        // then weighs the body again.
        std::optional<std::tuple<float, BodyType, bool>> weighedAs;
        bool seen = false;
    };
    struct Skin {
        struct Making {
            std::uint64_t solid = 0;
            int reshapings = 0;
            float friction = 0, bounce = 0;
            Layer layer;
            LayerMask meets;
            bool operator==(const Making&) const = default;
        } making;
        Ref<Collider> collider;
        Placement place; // in its body
        std::vector<b2Fixture*> fixtures;
        bool seen = false;
    };
    struct Tie {
        struct Making {
            Joint::Plan plan;
            Vector anchor;
            std::optional<Vector> connectedAnchor;
            bool collideConnected = false;
            bool operator==(const Making&) const = default;
        } making;
        std::uint64_t own = 0, other = 0; // 0 is the world
        b2Joint* joint = nullptr;
        // How things stood when it was tied.
        b2Vec2 otherAnchor{0, 0};
        // Measured only when the bodies change, so new settings do not alter the position of rest.
        float angle = 0, length = 0;
        bool seen = false;
    };

    explicit Mirror(const Physics& physics) : physics(physics) {
        world.SetAllowSleeping(false); // a sleeper would miss what the game moves by hand
        world.SetContactListener(this);
        world.SetContactFilter(this);
        const b2BodyDef fixed;
        ground = world.CreateBody(&fixed);
    }

    // Each fixture carries the address of its Skin. This relies on std::map leaving its elements
    // in place; a container that moves them would break it.
    static Skin& SkinOf(b2Fixture* fixture) { return *reinterpret_cast<Skin*>(fixture->GetUserData().pointer); }
    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override { return SkinOf(a).making.meets.Has(SkinOf(b).making.layer); }
    // Box2D calls this before it solves the contact, so the velocity is that of the impact, and a
    // touch that ends within the step is still reported.
    void BeginContact(b2Contact* contact) override { Note(*contact); }
    void Note(b2Contact& contact);

    Solid& FollowObject(std::uint64_t serial, Object& object);
    void FollowCollider(Collider& collider);
    void Strip(Skin& skin);
    void FollowSettings(Body& from);
    void FollowJoint(Joint& joint);
    b2Joint* MakeJoint(const Tie& tie, b2Body& own, b2Vec2 ownAnchor, b2Body& other);
    void ForgetUnseen();
    void MoveObjects(std::optional<float> glide);

    const Physics& physics;
    b2World world{{0, 0}};
    b2Body* ground;
    std::map<std::uint64_t, Solid> solids;
    std::map<std::uint64_t, Skin> skins;
    std::map<std::uint64_t, Tie> ties;
    std::vector<Contact> touching;
};

void Simulation::Mirror::Note(b2Contact& contact) {
    b2WorldManifold manifold;
    contact.GetWorldManifold(&manifold);
    const b2Vec2 point = manifold.points[0];
    b2Fixture *a = contact.GetFixtureA(), *b = contact.GetFixtureB();
    const b2Vec2 velocity =
        b->GetBody()->GetLinearVelocityFromWorldPoint(point) - a->GetBody()->GetLinearVelocityFromWorldPoint(point);
    // Box2D's normal points from a to b, so the negated one points towards a. The velocity is that
    // of b as seen from a.
    touching.push_back({SkinOf(a).collider, SkinOf(b).collider, FromBox(point), -FromBox(manifold.normal), FromBox(velocity)});
}

Simulation::Mirror::Solid& Simulation::Mirror::FollowObject(std::uint64_t serial, Object& object) {
    Solid& solid = solids[serial];
    solid.seen = true;
    if (!solid.body) {
        // The body starts at the origin as `shown` does, so the comparisons below place it too:
        // for an object at (5, 0) only x differs and is taken over.
        const b2BodyDef atOrigin;
        solid.body = world.CreateBody(&atOrigin);
        solid.object = object;
    }
    const Pose now = Pose::Of(object);
    solid.before = Pose::Of(*solid.body);
    if (now == solid.shown) return solid;
    // Only what the game has changed is taken over. If the body is at (10, 4), the object was left
    // at (9.5, 3.8) and the game sets x to 0, the body goes to (0, 4).
    if (now.at.x != solid.shown.at.x) solid.before.at.x = now.at.x;
    if (now.at.y != solid.shown.at.y) solid.before.at.y = now.at.y;
    if (now.rotation != solid.shown.rotation) solid.before.rotation = now.rotation;
    solid.body->SetTransform(ToBox(solid.before.at), Sane(Radians(solid.before.rotation)));
    solid.shown = now;
    return solid;
}

void Simulation::Mirror::FollowCollider(Collider& collider) {
    const Body* body = collider.GetBody();
    const std::uint64_t serial = body ? body->serial : collider.serial;
    Solid& solid = body ? solids.at(serial) : FollowObject(serial, *collider.object);
    const Shape& shape = collider.OwnShape();
    const Layer layer = collider.object->layer;
    const Skin::Making making{serial, collider.reshapings, collider.friction, collider.bounce, layer, physics.LayersMetBy(layer)};
    // Measured from `shown` and not from the body, since Glide may have left the object, and its
    // children with it, behind the body.
    const Placement place = solid.shown.Inward() * collider.object->World();

    Skin& skin = skins[collider.serial];
    skin.seen = true;
    if (skin.making == making && Alike(skin.place, place)) return;
    // Must come before the assignment, as Strip finds the old body by the old `making`.
    // ForgetUnseen runs later, so that body still exists.
    Strip(skin);
    skin = {making, collider, place, {}, true};
    solid.weighedAs.reset();
    b2FixtureDef fixture;
    fixture.friction = std::max(0.f, Sane(collider.friction));
    fixture.restitution = Sane(collider.bounce);
    fixture.userData.pointer = reinterpret_cast<std::uintptr_t>(&skin);
    const Shape inBody = shape.Placed(place);
    for (const Piece& piece : inBody.Pieces())
        AddPiece(piece, [&](const b2Shape& one) {
            fixture.shape = &one;
            skin.fixtures.push_back(solid.body->CreateFixture(&fixture));
        });
}

void Simulation::Mirror::Strip(Skin& skin) {
    // A Skin made just now names no solid yet, and the lookup below would throw for it.
    if (skin.fixtures.empty()) return;
    Solid& solid = solids.at(skin.making.solid);
    for (b2Fixture* fixture : std::exchange(skin.fixtures, {})) solid.body->DestroyFixture(fixture);
    solid.weighedAs.reset();
}

void Simulation::Mirror::FollowSettings(Body& from) {
    Solid& solid = solids.at(from.serial);
    b2Body& body = *solid.body;
    const std::tuple weight{from.mass, from.type, from.freezeRotation};
    if (std::exchange(solid.weighedAs, weight) != weight) {
        body.SetType(from.type == BodyType::Dynamic     ? b2_dynamicBody
                     : from.type == BodyType::Kinematic ? b2_kinematicBody
                                                        : b2_staticBody);
        body.SetFixedRotation(from.freezeRotation);
        // Comes last, as a change of type or fixed rotation makes Box2D work out the mass anew. A
        // mass of 0 or below becomes 0.0001; Box2D would take it for 1.
        Weigh(body, std::max(Sane(from.mass), 1e-4f));
    }
    body.SetBullet(from.continuous);
    body.SetGravityScale(Sane(from.gravityScale));
    body.SetLinearDamping(std::max(0.f, Sane(from.linearDamping)));
    body.SetAngularDamping(std::max(0.f, Sane(from.angularDamping)));
    body.SetLinearVelocity(ToBox(from.velocity));
    body.SetAngularVelocity(from.freezeRotation ? 0 : Sane(Radians(from.angularVelocity)));
    // Force and torque last for one step, so they are emptied as they are handed over.
    body.ApplyForceToCenter(ToBox(std::exchange(from.force, {})), true);
    body.ApplyTorque(Sane(std::exchange(from.torque, 0)), true);
}

void Simulation::Mirror::FollowJoint(Joint& joint) {
    const Body* ownBody = joint.object->Find<Body>().Get();
    const Body* otherBody = joint.connected.Get();
    const auto mirrored = [this](const Body* body) { return body && body->Running() && solids.contains(body->serial); };
    // Returning before `seen` is set lets ForgetUnseen take down a joint made earlier. A connected
    // body that was never set means the world; one that has gone ends the joint.
    if (!mirrored(ownBody) || ownBody == otherBody || (joint.connected.WasSet() && !mirrored(otherBody))) return;
    const std::uint64_t otherSerial = otherBody ? otherBody->serial : 0;
    const Tie::Making making{joint.GetPlan(), joint.anchor, joint.connectedAnchor, joint.collideConnected};

    Tie& tie = ties[joint.serial];
    tie.seen = true;
    const bool sameBodies = tie.own == ownBody->serial && tie.other == otherSerial;
    if (sameBodies && tie.making == making) return;
    if (tie.joint) world.DestroyJoint(tie.joint);
    tie.making = making;
    tie.own = ownBody->serial;
    tie.other = otherSerial;

    b2Body& own = *solids.at(tie.own).body;
    b2Body& other = otherBody ? *solids.at(tie.other).body : *ground;
    const b2Vec2 ownAnchor = ToBox(joint.anchor * joint.object->WorldScale());
    const b2Vec2 ownPoint = own.GetWorldPoint(ownAnchor);
    // Without a given anchor, a hinge or a joint to the world holds the point where the own anchor
    // is now, and others go to the other body's origin. With the same bodies the old anchor stays.
    if (joint.connectedAnchor)
        tie.otherAnchor = ToBox(*joint.connectedAnchor * (otherBody ? otherBody->object->WorldScale() : Vector{1, 1}));
    else if (!sameBodies) tie.otherAnchor = making.plan.hinge || !otherBody ? other.GetLocalPoint(ownPoint) : b2Vec2_zero;
    if (!sameBodies) {
        tie.angle = own.GetAngle() - other.GetAngle();
        tie.length = (other.GetWorldPoint(tie.otherAnchor) - ownPoint).Length();
    }
    tie.joint = MakeJoint(tie, own, ownAnchor, other);
}

b2Joint* Simulation::Mirror::MakeJoint(const Tie& tie, b2Body& own, b2Vec2 ownAnchor, b2Body& other) {
    const auto create = [&](auto& joint) {
        // The other body is A because Box2D counts a hinge's angle as B minus A, as `tie.angle`
        // does.
        joint.bodyA = &other;
        joint.bodyB = &own;
        joint.localAnchorA = tie.otherAnchor;
        joint.localAnchorB = ownAnchor;
        joint.collideConnected = tie.making.collideConnected;
        return world.CreateJoint(&joint);
    };
    const Joint::Plan& plan = tie.making.plan;
    if (plan.hinge) {
        const Vector limits = plan.limits.value_or(Vector{});
        b2RevoluteJointDef hinge;
        hinge.referenceAngle = tie.angle;
        hinge.enableLimit = plan.limits.has_value();
        // The limits may come in either order: (90, -45) gives -45 to 90, from the angle when
        // tied.
        hinge.lowerAngle = Radians(std::min(limits.x, limits.y));
        hinge.upperAngle = Radians(std::max(limits.x, limits.y));
        hinge.enableMotor = plan.motorTorque > 0;
        hinge.motorSpeed = Sane(Radians(plan.motorSpeed));
        hinge.maxMotorTorque = Sane(plan.motorTorque);
        return create(hinge);
    }
    const bool springs = plan.frequency > 0;
    b2DistanceJointDef rod;
    rod.length = std::max(Sane(plan.distance.value_or(tie.length)), b2_linearSlop);
    // For a distance of 3, a spring rests at 3 but may take other lengths, a slack joint holds
    // between 0 and 3, and a rod stays at 3.
    rod.minLength = springs || plan.slack ? 0 : rod.length;
    rod.maxLength = springs ? FLT_MAX : rod.length;
    return create(rod);
}

// A spring's stiffness goes by the masses, which may have changed.
static void Tune(b2Joint& joint, float frequency, float damping) {
    auto& spring = static_cast<b2DistanceJoint&>(joint);
    float stiffness = 0, resistance = 0;
    b2LinearStiffness(stiffness, resistance, frequency, damping, joint.GetBodyA(), joint.GetBodyB());
    spring.SetStiffness(stiffness);
    spring.SetDamping(resistance);
}

// What hangs on a body goes before the body.
void Simulation::Mirror::ForgetUnseen() {
    const auto forget = [](auto& mirrors, auto destroy) {
        for (auto at = mirrors.begin(); at != mirrors.end();) {
            const bool seen = std::exchange(at->second.seen, false);
            if (!seen) destroy(at->second);
            at = seen ? std::next(at) : mirrors.erase(at);
        }
    };
    // Box2D destroys a body's joints and fixtures along with it, so in another order `ties` and
    // `skins` would be left with dangling pointers.
    forget(ties, [this](Tie& tie) { world.DestroyJoint(tie.joint); });
    forget(skins, [this](Skin& skin) { Strip(skin); });
    forget(solids, [this](Solid& solid) { world.DestroyBody(solid.body); });
}

// Those that the game has put elsewhere meanwhile stay there.
void Simulation::Mirror::MoveObjects(std::optional<float> glide) {
    const float share = glide.value_or(1);
    std::vector<Solid*> moving;
    for (auto& [serial, solid] : solids) {
        const Body* body = solid.component.Get();
        // Tested for all before the first one moves, because moving a parent takes its children
        // away from `shown`.
        if (!body || !body->Running() || body->serial != serial || Pose::Of(*solid.object) != solid.shown) continue;
        const bool drifts = body->type == BodyType::Kinematic && (body->velocity != Vector{} || body->angularVelocity != 0);
        const bool dynamic = body->type == BodyType::Dynamic;
        if (glide ? dynamic && body->smooth : dynamic || drifts) moving.push_back(&solid);
    }
    // A parent takes its children along, so a child placed before it would be shifted again.
    std::ranges::stable_sort(moving, {}, [](const Solid* solid) { return DepthOf(*solid->object); }); // parents first
    for (Solid* solid : moving) {
        const Pose now = Pose::Of(*solid->body);
        solid->object->SetWorldPosition(Between(solid->before.at, now.at, share));
        if (!solid->component->freezeRotation)
            solid->object->SetWorldRotation(Between(solid->before.rotation, now.rotation, share));
        // Read back and not copied from `now`, since rounding on the way through the parents would
        // later look like a move by the game.
        solid->shown = Pose::Of(*solid->object);
    }
}

Simulation::Simulation(const Physics& physics) : mirror(std::make_unique<Mirror>(physics)) {}

Simulation::~Simulation() = default;

std::vector<Contact> Simulation::Step(float seconds, const std::vector<Body*>& bodies, const std::vector<Collider*>& colliders,
                                      const std::vector<Joint*>& joints) {
    for (Body* body : bodies) mirror->FollowObject(body->serial, *body->object).component = body;
    for (Collider* collider : colliders) mirror->FollowCollider(*collider);
    for (Joint* joint : joints) mirror->FollowJoint(*joint);
    mirror->ForgetUnseen();
    // Comes after ForgetUnseen, so fixtures of colliders that are gone no longer count, and before
    // Tune, which needs the masses.
    for (Body* body : bodies) mirror->FollowSettings(*body);
    for (const auto& [serial, tie] : mirror->ties)
        if (const auto& plan = tie.making.plan; plan.frequency > 0) Tune(*tie.joint, Sane(plan.frequency), Sane(plan.damping));

    mirror->world.SetGravity(ToBox(mirror->physics.gravity));
    mirror->world.Step(seconds, 8, 3);

    for (Body* body : bodies) {
        const b2Body& moved = *mirror->solids.at(body->serial).body;
        body->velocity = FromBox(moved.GetLinearVelocity());
        body->angularVelocity = Degrees(moved.GetAngularVelocity());
    }
    mirror->MoveObjects(std::nullopt);
    // A contact that began in this step and still touches is listed again, now with its velocity
    // after the step.
    for (b2Contact* contact = mirror->world.GetContactList(); contact; contact = contact->GetNext())
        if (contact->IsTouching()) mirror->Note(*contact);
    return std::exchange(mirror->touching, {});
}

void Simulation::Glide(float share) {
    mirror->MoveObjects(std::clamp(share, 0.f, 1.f));
}

}
