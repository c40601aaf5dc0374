/*
 * Plays small scenes and checks what the contacts, bodies, joints and queries make of them.
 * PhysicsTest gives each test a game of its own and helpers that put named objects into it. A
 * Witness writes down the calls it hears, and Take hands them over and empties the list. Tests
 * change something, let time pass with Frame or Play and then compare, so the order of the changes
 * and frames matters.
 */
#include "engine/physics/Physics.h"
#include "engine/TestScene.h"
#include "engine/drawing/Camera.h"
#include "engine/physics/Joint.h"
#include "engine/touch/Touch.h"
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Leaves room for the small errors of a simulated rest.
MATCHER_P2(IsAt, x, y, "") {
    return Distance(arg, Vector{float(x), float(y)}) < 0.04f;
}

// Does not note collisions that stay, so a body at rest adds nothing to `heard`.
struct Witness : Component, ContactListener {
    void CollisionEntered(const Contact& contact) override { Hear("hit", contact); }
    void CollisionExited(const Contact& contact) override { Hear("left", contact); }
    void TriggerEntered(const Contact& contact) override { Hear("enter", contact); }
    void TriggerStayed(const Contact&) override { ++stays; }
    void TriggerExited(const Contact& contact) override { Hear("exit", contact); }

    void Hear(const std::string& what, const Contact& contact) {
        heard.push_back(what + " " + (contact.other ? contact.other->object->name : "none"));
        // Outlives Take, so the numbers of the first blow can still be checked later.
        if (!first) first = contact;
        // Comes after the note, so that what is heard is written down even if the reaction
        // destroys the other object.
        if (react) react(contact);
    }
    std::vector<std::string> Take() { return std::exchange(heard, {}); }

    std::vector<std::string> heard;
    std::optional<Contact> first;
    std::function<void(const Contact&)> react;
    int stays = 0;
};

struct PhysicsTest : testing::Test {
    template <class T> T& Put(std::string name, Vector at) { return game.top->Add(std::move(name), at).Add<T>(); }
    // The heights expected below count on a radius of 0.5: a ball at rest on ground at 0 has its
    // centre at 0.5.
    Body& Ball(Vector at) { return Put<CircleCollider>("Ball", at).object->Add<Body>(); }
    // Its top is at 0.
    BoxCollider& Floor() {
        // The centre at -0.5 and half the height of 1 give the top.
        auto& floor = Put<BoxCollider>("Floor", {0, -0.5f});
        floor.size = {20, 1};
        return floor;
    }
    static std::vector<std::string> Names(const std::vector<Ref<Collider>>& colliders) {
        std::vector<std::string> names;
        for (const auto& one : colliders) names.push_back(one->object->name);
        return names;
    }

    // Must stand before `physics`, which is initialised from its scope.
    TestScene game;
    Physics& physics = Physics::Of(*game.scope);
    // A U, open at the top, with its hollow between -1 and 1: points in there lie in its bounds
    // but not in its shape. The corner {0, -1} lies in the middle of the straight bottom and so
    // spans no area.
    const std::vector<Vector> cup{{-2, 2}, {-1, 2}, {-1, 0}, {1, 0}, {1, 2}, {2, 2}, {2, -1}, {0, -1}, {-2, -1}};
};

}

TEST_F(PhysicsTest, TriggersFollowObjectsThatAreMovedOrSwitched) {
    // Triggers are compared once a frame, so they must follow changes even while the clock stands
    // still.
    game.scope->GetClock().scale = 0;
    auto& slot = Put<BoxCollider>("Slot", {0, 0});
    slot.trigger = true;
    // The box's corner at {0.5, 0.5} is about 0.57 away from the centre, more than the radius of
    // 0.5.
    auto& piece = Put<CircleCollider>("Piece", {0.9f, 0.9f}); // only the boxes around them overlap
    Object& moved = *piece.object;
    auto& witness = slot.object->Add<Witness>();
    auto& otherSide = moved.Add<Witness>();
    // Each change builds on those before it. Switching the slot off and on within one frame gives
    // it a new serial, so the pair ends and begins anew. Scaled by -6 the slot reaches to 3, where
    // the piece was moved; at a size of 0.1 it reaches only 0.3. The last step destroys just the
    // collider, so the witness on its object is still there to hear the end.
    const struct {
        std::function<void()> change;
        std::vector<std::string> heard;
    } steps[] = {
        {[] {}, {}},
        {[&] { moved.position = {0.9f, 0}; }, {"enter Piece"}},
        {[&] { moved.position = {}; }, {}},
        {[&] { piece.SetEnabled(false); }, {"exit Piece"}},
        {[&] { piece.SetEnabled(true); }, {"enter Piece"}},
        {[&] { slot.SetEnabled(false), slot.SetEnabled(true); }, {"exit Piece", "enter Piece"}},
        {[&] { slot.object->SetActive(false); }, {"exit Piece"}},
        {[&] { slot.object->SetActive(true), moved.position = {3, 0}; }, {}},
        {[&] { slot.object->scale = {-6, 1}; }, {"enter Piece"}},
        {[&] { slot.size = {0.1f, 1}; }, {"exit Piece"}},
        {[&] { piece.offset = {-3, 0}; }, {"enter Piece"}},
        {[&] { moved.layer = Layer("Ghost"), physics.SetLayersMeet(Layer("Ghost"), Layer(), false); }, {"exit Piece"}},
        {[&] { moved.layer = Layer(); }, {"enter Piece"}},
        {[&] { piece.Destroy(); }, {"exit none"}},
    };
    for (const auto& step : steps) {
        step.change();
        game.Frame();
        // The other side names the slot instead of the piece, so only the number of calls is
        // compared.
        EXPECT_EQ(otherSide.Take().size(), step.heard.size()) << "step " << &step - steps;
        EXPECT_EQ(witness.Take(), step.heard) << "step " << &step - steps;
    }
    // Only the move from {0.9, 0} to the middle keeps the pair from one frame to the next without
    // a change of its serials.
    EXPECT_EQ(witness.stays, 1);
}

TEST_F(PhysicsTest, AContactTellsTheBlowOnceAndOutlastsReshaping) {
    auto& floor = Floor();
    Body& ball = Ball({0, 2.5f});
    auto& witness = ball.object->Add<Witness>();
    game.Play(2);
    // Changing the size under a resting ball must not end the contact and begin it again: the one
    // hit stays all that is heard.
    floor.size.x = 30;
    game.Play(0.2f);
    EXPECT_THAT(witness.Take(), ElementsAre("hit Floor"));
    EXPECT_THAT(ball.object->position, IsAt(0, 0.5));
    EXPECT_THAT(witness.first->point, IsAt(0, 0));
    EXPECT_THAT(witness.first->normal, IsAt(0, 1));
    // The ball falls 2, from 2.5 to 0.5, and lands at about 6.26. Seen from it the floor comes up,
    // hence the positive sign.
    EXPECT_NEAR(witness.first->relativeVelocity.y, std::sqrt(2 * 9.81f * 2), 0.3f);

    floor.object->Destroy();
    game.Play(1);
    EXPECT_THAT(witness.Take(), ElementsAre("left none"));
    // A second of free fall is about 4.9, from 0.5 to -4.4.
    EXPECT_LT(ball.object->position.y, -3);
}

TEST_F(PhysicsTest, HandlersMayDestroyAnything) {
    auto& witness = Floor().object->Add<Witness>();
    // So slow a spring hardly holds its ball, which falls nearly freely; it is there so that
    // joints are destroyed along with their bodies.
    for (const float x : {-2.f, 0.f, 2.f}) Ball({x, 1}).object->Add<SpringJoint>().frequency = 0.01f;
    // The first hit destroys all three balls. The pairs of the other two then begin nothing, so
    // one hit and one end are heard. The floor has no body and stays.
    witness.react = [&](const Contact&) {
        for (const auto& body : game.FindAll<Body>()) body->object->Destroy();
    };
    game.Play(1);
    EXPECT_THAT(witness.Take(), ElementsAre("hit Ball", "left none"));

    // Ends the scope, physics included, while a contact is being told.
    witness.react = [&](const Contact&) { game.scope->End(); };
    Ball({0, 1});
    game.Play(1);
    EXPECT_FALSE(game.scope);
}

TEST_F(PhysicsTest, BodiesComeToRestOnEveryShape) {
    // The rest is the top of the ground plus the ball's 0.5. The box is 3 high after scaling, so
    // 1.5 + 0.5 = 2; the capsule is 2 high, so 1 + 0.5 = 1.5. In the last case the turn by 90
    // degrees brings the child from {1, 0} to {0, 1}, and its top to 1.5.
    const struct {
        const char* ground;
        float restsAt;
    } cases[] = {
        {R"("BoxCollider": {"size": [4, 1]}, "scale": [1, 3])", 2},
        {R"("EdgeCollider": {"points": [[-3, 0], [3, 0]]})", 0.5f},
        {R"("EdgeCollider": {"points": [[3, 0], [3, 0], [-3, 0]]})", 0.5f},
        {R"("CapsuleCollider": {"size": [4, 1]}, "scale": [-3, 2])", 1.5f},
        {R"("PolygonCollider": {"points": [[-2, 2], [-1, 2], [-1, 0], [1, 0], [1, 2], [2, 2], [2, -1], [-2, -1]]})", 0.5f},
        {R"("Body": {"type": "Kinematic"}, "rotation": 90, "children": [{"at": [1, 0], "BoxCollider": {}}])", 2},
    };
    for (const auto& one : cases) {
        const auto ground = game.Load("{" + std::string(one.ground) + "}");
        Body& ball = Ball({0, 4});
        game.Play(2);
        EXPECT_THAT(ball.object->position, IsAt(0, one.restsAt)) << one.ground;
        // Both go, so that the next case begins with an empty scene.
        ground->Destroy();
        ball.object->Destroy();
    }
}

TEST_F(PhysicsTest, WhatIsNotSolidLetsBodiesThrough) {
    physics.SetLayersMeet(Layer("Ghost"), Layer(), false);
    // Each call makes another floor, and each is kept from being solid in its own way: as a
    // trigger, by its layer, by a scale of zero, by its thinness and by a body that is switched
    // off. The ball has to fall through all five.
    Floor().trigger = true;
    Floor().object->layer = Layer("Ghost");
    Floor().object->scale = {};
    Floor().size = {20, 1e-6f};
    Floor().object->Add<Body>().SetEnabled(false);
    Body& ball = Ball({0, 1});
    game.Play(1);
    EXPECT_LT(ball.object->position.y, -3);
}

TEST_F(PhysicsTest, SliversAndFarSpecksDoNotEndTheProgram) {
    Body& speck = Ball({0, 5});
    speck.object->Get<CircleCollider>().radius = 0.02f;
    speck.object->Get<CircleCollider>().offset = {300, 0};
    Body& card = Put<Body>("Card", {0, 0}); // it is being turned over, and seen edge-on
    Object& face = card.object->Add("Face");
    face.Add<PolygonCollider>().points = {{0, 0}, {1, 0}, {0.3f, 0.3f}};
    // The determinant is 0.0025, which Shape::Placed accepts, so the sliver does get past it. Each
    // turn below gives it other corners.
    face.scale = {2500, 1e-6f};
    for (int frame = 0; frame < 100; ++frame) {
        face.rotation += 7;
        game.Frame();
    }
    // Both still falling shows that the steps went on with them.
    EXPECT_LT(speck.velocity.y, 0);
    EXPECT_LT(card.velocity.y, 0);
}

TEST_F(PhysicsTest, ABodyIsCarriedThrownAndPushed) {
    // Makes local and world units differ, so that a mix-up of the two would show.
    game.top->scale = {2, 2};
    Body& ball = Ball({0, 0});
    Object& object = *ball.object;
    game.Play(0.5f);
    ball.type = BodyType::Kinematic;
    ball.velocity = {};
    object.position = {3, 3};
    game.Play(0.5f);
    // Compared exactly: a kinematic body without velocity stays where it was put.
    EXPECT_EQ(object.position, (Vector{3, 3}));

    ball.type = BodyType::Dynamic;
    ball.gravityScale = 0;
    ball.mass = 2;
    ball.AddImpulse({4, 0});
    ball.AddForce({100, 0});
    game.Play(0.1f);
    // The impulse gives 4 / 2 = 2. The force acts for a single step, and 100 / 2 over 0.02 seconds
    // gives 1 more.
    EXPECT_THAT(ball.velocity, IsAt(3, 0));
    for (int frame = 0; frame < 12; ++frame) { // evenly, though not every frame has a step
        const Vector before = object.WorldPosition();
        game.Frame();
        EXPECT_NEAR(Distance(object.WorldPosition(), before), 3.f / 60, 0.001f);
    }
    game.scope->GetClock().scale = 0;
    // With the clock stopped the object may not glide on either.
    const Vector stopped = object.position;
    game.Play(0.5f);
    EXPECT_EQ(object.position, stopped);
}

TEST_F(PhysicsTest, JointsHoldUntilTheirOtherBodyGoes) {
    const auto scene = game.Load(R"({"children": [
        {"name": "Hook", "Body": {"type": "Static"}},
        {"name": "Rod", "at": [2, 0], "Body": {"linearDamping": 3}, "DistanceJoint": {"connected": "../Hook"}},
        {"name": "Spring", "at": [0, -1], "Body": {"mass": 5}, "SpringJoint": {"connected": "../Hook", "damping": 1}},
        {"name": "Flap", "at": [6, 0], "Body": {}, "BoxCollider": {}, "HingeJoint": {"anchor": [-1, 0], "limits": [-30, 0]}}]})");
    game.Play(6);
    EXPECT_THAT(scene->At("Rod")->position, IsAt(0, -2));
    // The spring gives way by g / (2 * pi * frequency)², about 0.25 at one swing a second; the
    // mass of 5 does not enter into it.
    EXPECT_THAT(scene->At("Spring")->position, IsAt(0, -1 - 9.81 / (4 * pi * pi)));
    EXPECT_NEAR(scene->At("Flap")->rotation, -30, 2.5f);

    // Changed while the joint is tied: the flap must sink on to the new limit.
    scene->At("Flap")->Get<HingeJoint>().limits = {-60, 0};
    scene->At("Hook")->Destroy();
    game.Play(2);
    EXPECT_NEAR(scene->At("Flap")->rotation, -60, 2.5f);
    EXPECT_LT(scene->At("Rod")->position.y, -5);
}

TEST_F(PhysicsTest, QueriesSeeThingsWhereTheyAreNow) {
    auto& polygon = Put<PolygonCollider>("Cup", {});
    polygon.points = cup;
    auto& coin = Put<CircleCollider>("Coin", {9, 9});
    coin.trigger = true;
    // No frame follows the changes below, so the queries have to find the coin's new place, depth
    // and layer by themselves.
    game.Frame();
    coin.object->position = {1.5f, 1};
    coin.object->z = -1;
    coin.object->layer = Layer("Coins");

    EXPECT_THAT(physics.At({0, 1}), IsEmpty());
    EXPECT_THAT(Names(physics.At({1.5f, 1})), ElementsAre("Coin", "Cup"));
    EXPECT_THAT(Names(physics.At({1.5f, 1}, {.triggers = false})), ElementsAre("Cup"));
    EXPECT_THAT(Names(physics.InBox({{-9, 0.9f}, {9, 1.1f}}, {LayerMask::Of({"Coins"})})), ElementsAre("Coin"));
    EXPECT_THAT(Names(physics.InBox({{-9, 1.7f}, {9, 1.8f}})), ElementsAre("Cup")); // no corner lies in the other
    EXPECT_THAT(Names(physics.Overlapping(coin)), ElementsAre("Cup"));
    // The right wall is 0.8 away, the left one 1.2.
    EXPECT_THAT(polygon.ClosestPoint({0.2f, 1.5f}), IsAt(1, 1.5));
    EXPECT_THAT(coin.ClosestPoint({1.5f, 7}), IsAt(1.5, 1.5));
}

TEST_F(PhysicsTest, HugeNumbersStayOutOfTheSimulation) {
    Floor();
    const Body& ball = Ball({0, 2});
    // Numbers whose squares overflow a float; the ordinary ball must still land as if they were
    // not there.
    for (const char* huge :
         {R"("at": [1e30, 0], "BoxCollider": {})", R"("BoxCollider": {"size": [1e30, 1e30]})",
          R"("at": [50, 0], "CircleCollider": {"radius": 1e30})", R"("CircleCollider": {"offset": [1e30, 0]})"})
        game.Load(std::string(R"({"Body": {}, )") + huge + "}");
    game.Play(2);
    EXPECT_THAT(ball.object->position, IsAt(0, 0.5));
}

TEST_F(PhysicsTest, RaysGiveAllHitsInOrder) {
    Put<CircleCollider>("Far", {8, 0});
    Put<EdgeCollider>("Line", {5, 0}).points = {{0, -1}, {0, 1}};
    Put<BoxCollider>("Near", {2, 0});
    // A direction of length 3 must not stretch the distances: the far circle is hit at 8 - 0.5 =
    // 7.5. It was put first, yet comes last.
    const auto hits = physics.CastRay({}, {3, 0});
    ASSERT_EQ(hits.size(), 3u);
    EXPECT_THAT(hits[0].point, IsAt(1.5, 0));
    EXPECT_THAT(hits[0].normal, IsAt(-1, 0));
    EXPECT_EQ(hits[1].collider->object->name, "Line");
    EXPECT_FLOAT_EQ(hits[2].distance, 7.5f);

    // Reaches the box at 1.5 and the line at 5, but not the circle at 7.5.
    EXPECT_EQ(physics.CastRay({}, {1, 0}, 6).size(), 2u);
    // Met from behind, the line still turns its normal towards the start.
    EXPECT_THAT(physics.FirstHit({6, 0}, {-1, 0})->normal, IsAt(1, 0));
    EXPECT_EQ(physics.FirstHit({2, 0}, {0, 1})->distance, 0);
    EXPECT_FALSE(physics.FirstHit({0, 1.2f}, {1, 0}));
    // At the same height the thin ray missed everything. The circle reaches down to 0.7, above the
    // box and the far circle, which end at 0.5, and catches the line's upper end at {5, 1}.
    const auto swept = physics.CastCircle({0, 1.2f}, 0.5f, {1, 0}, 20);
    ASSERT_EQ(swept.size(), 1u);
    EXPECT_THAT(swept[0].point, IsAt(5, 1));
}

TEST_F(PhysicsTest, FingersFindTheShapeNotItsBox) {
    struct Presses : Component, Touchable {
        void Clicked(Touch&) override { ++count; }
        int count = 0;
    };
    const Camera& camera = game.Make<Camera>();
    // Put at 1, the cup has its hollow from 0 to 2 and its right wall from 2 to 3, so the first
    // tap falls into the hollow and the second on the wall.
    auto& polygon = Put<PolygonCollider>("Cup", {1, 0});
    polygon.points = cup;
    const auto& presses = polygon.object->Add<Presses>();
    game.Frame();
    game.Tap(camera.WorldToScreen({1, 1}));
    EXPECT_EQ(presses.count, 0);
    game.Tap(camera.WorldToScreen({2.5f, 1}));
    EXPECT_EQ(presses.count, 1);
    polygon.touchable = false;
    game.Tap(camera.WorldToScreen({2.5f, 1}));
    EXPECT_EQ(presses.count, 1);
}
