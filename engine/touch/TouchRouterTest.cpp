/*
 * Plays fingers on a small scene and compares what its objects heard, in order, as one line of
 * text. Each Probe answers by its flags and writes into the fixture's shared list, which Heard()
 * joins and empties, so an expectation covers only what came since the last one. Between them the
 * tests go through presses, drags, cancels, lost objects, blocking, hovering and the moment of
 * deafness after a tap.
 */
#include "engine/touch/TouchRouter.h"
#include "engine/TestScene.h"
#include "engine/base/Strings.h"
#include "engine/drawing/Camera.h"
#include "engine/touch/TouchArea.h"

using namespace engine;

namespace {

// Writes down what it hears.
struct Probe : Component, Touchable {
    void Note(const char* what) const { heard->push_back(object->name + " " + what); }
    // Only a yes is written down, so an offer that was refused leaves no trace in the expected
    // text.
    bool Answer(bool yes, const char* what) const {
        if (yes) Note(what);
        return yes;
    }
    bool Pressed(Touch& touch) override {
        // Kept before the throw below, so that a failing probe has its record too.
        kept = touch.Keep();
        if (fails) throw std::runtime_error("out of order");
        return Answer(presses, "pressed");
    }
    void Released(Touch&) override { Note("released"); }
    void Clicked(Touch&) override { Note("clicked"); }
    bool DragBegins(Touch&) override { return Answer(drags, "dragged"); }
    void DragEnded(Touch&) override { Note("ended"); }
    bool Dropped(Touch&) override { return Answer(catches, "caught"); }
    void Entered(Touch&) override { Answer(hovers, "entered"); }
    void Exited(Touch&) override { Answer(hovers, "exited"); }

    std::vector<std::string>* heard = nullptr;
    std::shared_ptr<const Touch> kept;
    bool presses = true, drags = false, catches = false, hovers = false, fails = false;
};

// A card of radius 1 on a table of radius 4, in the middle of the screen; a unit is 72 pixels.
struct Touches : testing::Test {
    Probe& Add(Object& parent, const char* name, float radius, Vector at = {}) {
        Object& object = parent.Add(name, at);
        object.Add<TouchArea>().radius = radius;
        return object.Add<Probe>([&](Probe& probe) { probe.heard = &heard; });
    }
    static Vector At(float x, float y = 0) { return Vector{640, 360} + Vector{x, y} * 72; }
    std::string Heard() { return Join(std::exchange(heard, {}), ", "); }

    // Declared before the scene and so destroyed after it: the probes hold a pointer to this list.
    std::vector<std::string> heard;
    TestScene scene;
    Camera& camera = scene.Make<Camera>();
    Probe& table = Add(*scene.top, "table", 4);
    Probe& card = Add(*table.object, "card", 1);
    TouchRouter& router = scene.Get<TouchRouter>();
};

TEST_F(Touches, TheFrontMostTakesThePressOrHandsItUp) {
    scene.Tap(At(0));
    EXPECT_EQ(Heard(), "card pressed, card released, card clicked");
    EXPECT_EQ(router.AllUnder(At(0)).size(), 2u);
    card.presses = false;
    scene.Tap(At(0));
    EXPECT_EQ(Heard(), "table pressed, table released, table clicked");
    card.presses = true;
    // A higher order brings the table in front of its own child.
    table.object->Get<TouchArea>().order = 1;
    scene.Tap(At(0));
    EXPECT_EQ(Heard(), "table pressed, table released, table clicked");
}

TEST_F(Touches, Drags) {
    // A drag begins beyond 14.4 pixels, so 0.1 units (7.2 pixels) is still a plain tap, and 0.8
    // (57.6) is a drag that ends on the card. At 3 the finger is off the card and at 8 off the
    // table as well, so neither brings a click. When the table takes the drag, the card loses its
    // click even though the finger is still on it.
    const struct {
        bool cardDrags, tableDrags;
        float to;
        const char* heard;
    } cases[] = {
        {false, true, 0.1f, "card pressed, card released, card clicked"},
        {false, true, 0.8f, "card pressed, table dragged, card released, table ended"},
        {false, false, 0.8f, "card pressed, card released, card clicked"},
        {false, false, 3, "card pressed, card released"},
        {true, true, 0.8f, "card pressed, card dragged, card released, card clicked, card ended"},
        {true, true, 8, "card pressed, card dragged, card released, card ended"},
    };
    for (const auto& one : cases) {
        card.drags = one.cardDrags;
        table.drags = one.tableDrags;
        scene.Drag(At(0), At(one.to));
        EXPECT_EQ(Heard(), one.heard) << one.to;
    }
}

TEST_F(Touches, ACancelEndsPressAndDragWithoutAClick) {
    // The table would catch a drop, so its silence shows that a cancel drops nothing.
    card.drags = table.catches = true;
    scene.Press(At(0));
    scene.Move(At(0.5f));
    scene.Get<Input>().CancelFingers();
    scene.Frame();
    EXPECT_EQ(Heard(), "card pressed, card dragged, card released, card ended");
    EXPECT_TRUE(card.kept->cancelled);
}

TEST_F(Touches, WhatMovesAwayIsReleasedAndWhatDisappearsHearsNoMore) {
    table.drags = true;
    scene.Press(At(0));
    // The finger stays and the card leaves, so the lift finds the table under it: Released, but no
    // click.
    card.object->position = {3, 0};
    scene.Release();
    EXPECT_EQ(Heard(), "card pressed, card released");

    scene.Press(At(3));
    card.object->SetActive(false);
    scene.Release();
    EXPECT_EQ(Heard(), "card pressed");

    card.object->SetActive(true);
    scene.Press(At(3));
    scene.Move(At(2));
    // The table has the drag by now and hears its end, while the destroyed card misses even its
    // Released.
    card.object->Destroy();
    scene.Move(At(1));
    scene.Release();
    EXPECT_EQ(Heard(), "card pressed, table dragged, table ended");
}

TEST_F(Touches, WhoFailsAtThePressStillHearsTheFingerLifted) {
    card.fails = true;
    scene.Tap(At(0));
    // The throw comes before the note, hence no "card pressed"; the failure still counts as taking
    // the press.
    EXPECT_EQ(Heard(), "card released, card clicked");
    EXPECT_EQ(scene.TakeFaults().size(), 1u);
}

TEST_F(Touches, ThePressRecordStaysLiveAndFollowsItsCamera) {
    scene.Press(At(0));
    scene.Move(At(2, 1));
    // The finger rests 2 right and 1 along y from the middle, so moving the camera by 10 puts it
    // at (12, 1) in the world.
    camera.object->position = {10, 0};
    EXPECT_EQ(card.kept->GetCamera().Get(), &camera);
    EXPECT_LT(Distance(card.kept->InWorld(), {12, 1}), 1e-3f);
    scene.Release();
    EXPECT_FALSE(card.kept->down);
}

TEST_F(Touches, EachFingerHasItsOwnTarget) {
    scene.Press(At(0), 0);
    scene.Press(At(3), 1);
    scene.Release(0);
    scene.Release(1);
    EXPECT_EQ(Heard(), "card pressed, table pressed, card released, card clicked, table released, table clicked");
}

TEST_F(Touches, LayersLetTheFingerThroughAndBlockingsAreCounted) {
    card.object->layer = Layer("Cards");
    router.SetLayers(*scene.scope, LayerMask::Of({"Default"}));
    EXPECT_EQ(router.Under(At(0)).drawable->object, table.object);
    router.SetLayers(*scene.scope, {});

    scene.Press(At(0));
    auto first = router.Block();
    auto second = router.Block();
    // This press began before the blocks, so it is released but does not click. The next tap meets
    // the one block left and is not heard at all.
    scene.Release();
    first.reset();
    scene.Tap(At(0));
    EXPECT_EQ(Heard(), "card pressed, card released");
    second.reset();
    scene.Tap(At(0));
    EXPECT_EQ(Heard(), "card pressed, card released, card clicked");
}

TEST_F(Touches, AFingerEntersLeavesAndDrops) {
    Probe& box = Add(*scene.top, "box", 1, {6, 0});
    box.hovers = box.catches = card.drags = true;
    scene.Drag(At(0), At(6));
    EXPECT_EQ(Heard(), "card pressed, card dragged, box entered, card released, box caught, card ended, box exited");
}

TEST_F(Touches, WhatTheAppBringsUnderATappingFingerIsDeafForAMoment) {
    // 0.3 units are 21.6 pixels, within the 36 that count as one place, and 3 units are 216.
    // Deafness lasts 0.4 s, so 0.3 is too early and 0.5 late enough. The last lid is outside the
    // app, where the rule does not hold.
    const struct {
        bool inApp;
        float secondTapAt, after;
        const char* heard;
    } cases[] = {{true, 0, 0.05f, ""},
                 {true, 0.3f, 0.3f, ""},
                 {true, 0, 0.5f, "lid pressed, lid released, lid clicked"},
                 {true, 3, 0.05f, "table pressed, table released, table clicked"},
                 {false, 0, 0.05f, "lid pressed, lid released, lid clicked"}};
    Object& app = scene.App().AddEmptyScene("App");
    for (const auto& one : cases) {
        // Lets the taps of the case before run out, so that they cannot deafen this one.
        scene.Play(1);
        scene.Tap(At(0));
        Heard();
        Probe& lid = Add(one.inApp ? app : *scene.top, "lid", 1);
        lid.object->Get<TouchArea>().order = 1;
        scene.Play(one.after);
        scene.Tap(At(one.secondTapAt));
        EXPECT_EQ(Heard(), one.heard) << one.after;
        lid.object->Destroy();
    }
    scene.Tap(At(6)); // misses what comes that way
    const Probe& lid = Add(app, "lid", 1, {6, 0});
    for (int i = 0; i < 2; ++i) scene.Tap(At(6));
    EXPECT_EQ(Heard(), "lid pressed, lid released, lid clicked, lid pressed, lid released, lid clicked");
    lid.object->Destroy();
    // The lid was tapped a moment ago and is gone, so the next tap is dropped before `pressing` is
    // raised.
    router.pressing.Subscribe(*scene.scope, [](const Touch&) { ADD_FAILURE() << "it was meant for the lid"; });
    scene.Tap(At(6));
}

TEST_F(Touches, AnObjectIsTappedWhereItIsNotCovered) {
    // If the card's box runs from -1 to 1, the tries at 0, -0.4 and 0.4 fall on the lid, and -0.8
    // is the first to meet the card.
    Add(*scene.top, "lid", 0.5f);
    scene.Tap(*card.object);
    EXPECT_EQ(Heard(), "card pressed, card released, card clicked");
}

}
