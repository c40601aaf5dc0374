/*
 * Runs the animations on a body in a loaded scene and stops them midway, replaces them or destroys
 * what they work on, to see where body, tasks and callbacks end up. Callbacks write words into one
 * string, which shows their order and also which of them stayed silent. The parent stands at 100,
 * so a mix-up of world and local positions would show. The last test swings a TransformationGroup,
 * including over a very long time.
 */
#include "common/widgets/TweenBehaviour.h"
#include "common/widgets/TransformationGroup.h"
#include "common/widgets/WidgetScene.h"

using namespace common;
using namespace engine;

namespace {

class TweenedBody : public testing::Test {
protected:
    std::function<void()> Tell(std::string what) {
        return [this, what] { heard += what; };
    }

    WidgetScene game;
    Ref<Object> scene = game.Load(R"({ "uses": "common", "at": [100, 0], "children": [
        { "name": "Body", "at": [1, 1], "scale": 2, "TweenBehaviour": { "_body": "." } },
        { "name": "Dock", "at": [9, 1] } ] })");
    Ref<Object> body = scene->At("Body"), dock = scene->At("Dock");
    Ref<TweenBehaviour> tween = body->Get<TweenBehaviour>();
    const Vector restScale{2, 2};
    std::string heard;
};

}

TEST_F(TweenedBody, SquashesWiderAndFlatterAndEndsAtRestScale) {
    // This leaves the scale at 3, so the squash starts away from the rest scale and must still end
    // on it.
    game.Await(tween->Scale(1.5f));
    const Task<> squash = tween->Squash(2, {.onIteration = Tell("squash "), .onComplete = Tell("done")});
    // 0.05 of 0.3 seconds is the first peak of three swings, where the full power of 0.08 is added
    // to 3 across and taken from it upwards.
    game.Play(0.05f);
    EXPECT_NEAR(body->scale.x, 3.08f, 0.01f);
    EXPECT_NEAR(body->scale.y, 2.92f, 0.01f);
    EXPECT_EQ(heard, "squash ");
    EXPECT_TRUE(game.Await(squash));
    EXPECT_EQ(heard, "squash squash done");
    EXPECT_EQ(body->scale, restScale);
    EXPECT_FALSE(tween->Busy());
}

TEST_F(TweenedBody, AReplacedSquashEndsItsWaiterSilentlyAtRestScale) {
    const Task<> squash = tween->Squash(3, {.onIteration = Tell("squash "), .onComplete = Tell("done")});
    game.Play(0.05f);
    tween->GoTo({105, 5});
    // The scale is back within the call itself, before another frame is played.
    EXPECT_EQ(body->scale, restScale);
    // The waiter looks at its tween once a frame, so it needs this one to notice the end.
    game.Frame();
    EXPECT_TRUE(squash.Succeeded());
    game.Play(1);
    EXPECT_EQ(heard, "squash ");
    // The world point 105, 5 is 5, 5 under the parent.
    EXPECT_EQ(body->position, (Vector{5, 5}));
}

TEST_F(TweenedBody, DestructionEndsTheWaiterAndTheSquash) {
    const Task<> squash = tween->Squash(3, {.onComplete = Tell("done")});
    game.Play(0.05f);
    // Just the component goes; the body stays and must get its scale back.
    tween->Destroy();
    game.Play(1);
    EXPECT_TRUE(squash.Succeeded());
    EXPECT_EQ(body->scale, restScale);
    EXPECT_EQ(heard, "");
}

TEST_F(TweenedBody, FliesFromWhereItWasCalledInACurveToAMovingDock) {
    const Task<> flight =
        tween->GoTo({105, 9}, *dock, {.delay = 0.5f, .squashOnReached = true, .onStart = Tell("off "), .onReached = Tell("in")});
    // Moving the body during the delay must not matter, as the flight starts from where it stood
    // at the call.
    body->position = {50, 50};
    game.Play(0.4f);
    EXPECT_EQ(heard, "");
    game.Play(0.5f); // four fifths of the time are half of the way
    // The share is 0.8 cubed, 0.512. Across, the points 1, 5 and 9 give 1 + 8 * 0.512 = 5.096;
    // upwards, 1, 9 and 1 give about 5.
    EXPECT_NEAR(body->position.x, 5.1f, 0.05f);
    EXPECT_NEAR(body->position.y, 5, 0.05f);
    dock->position = {12, -3};
    // This is 0.05 seconds past the landing: the body is on the moved dock and at the first peak
    // of the closing squash, so the task is not yet done.
    game.Play(0.15f);
    EXPECT_EQ(heard, "off in");
    EXPECT_EQ(body->position, dock->position);
    EXPECT_GT(body->scale.x, restScale.x);
    EXPECT_FALSE(flight.Done());
}

TEST_F(TweenedBody, LandsWhereADestroyedDockWasLast) {
    const Task<> flight = tween->GoTo({105, 9}, *dock);
    game.Play(0.1f);
    dock->Destroy();
    game.Await(flight);
    // The dock's last place under the parent, although most of the flight came after its end.
    EXPECT_EQ(body->position, (Vector{9, 1}));
}

TEST_F(TweenedBody, SticksToItsTargetAndFindsHome) {
    // Without an approach and without a ride the task still ends, and the callback is not heard.
    game.Await(tween->StickTo(*dock, {.onTargetReached = Tell("without approach ")}));
    tween->StickTo(*dock, {.toTargetDuration = 0.2f, .withTargetDuration = 1, .onTargetReached = Tell("reached ")});
    // The approach takes 0.2 seconds, so the body has been riding for 0.3 and follows a jump of
    // the dock within one frame.
    game.Play(0.5f);
    dock->position = {-4, 4};
    game.Frame();
    EXPECT_EQ(body->position, dock->position);

    tween->ResetPosition();
    EXPECT_FALSE(tween->Busy());
    EXPECT_EQ(body->position, (Vector{1, 1}));
    body->position = {7, 7};
    game.Await(tween->ResetPosition(0.3f, {.onStart = Tell("off "), .onReached = Tell("home")}));
    EXPECT_EQ(body->position, (Vector{1, 1}));
    EXPECT_EQ(heard, "reached off home");
}

TEST_F(TweenedBody, ScalesFromTheRestScaleAndSwitchesTheBody) {
    const Task<> shrinking = tween->Scale(0, 0, false);
    game.Play(0.2f);
    // The scaling takes 0.3 seconds, and the body is switched off after it, not during it.
    EXPECT_TRUE(body->Active());
    game.Await(shrinking);
    EXPECT_FALSE(body->Active());

    const Task<> growing = tween->Scale(1.5f, 0, true);
    game.Frame();
    EXPECT_TRUE(body->Active());
    game.Await(growing);
    // Once more by 1.5 gives 2 * 1.5 = 3 again and not 4.5, because the factor applies to the rest
    // scale.
    game.Await(tween->Scale(1.5f));
    EXPECT_EQ(body->scale, (Vector{3, 3}));
}

TEST(TweenBehaviour, OnACanvasHomeIsWhereTheAnchorsAreNow) {
    WidgetScene game;
    game.Load(R"({ "Canvas": {}, "children": [{ "Rect": { "anchor": "Fill" }, "children": [
        { "Rect": { "anchor": "TopRight", "offset": -40 }, "common::TweenBehaviour": { "_body": "." } } ] }] })");
    const Ref<TweenBehaviour> tween = game.Find<TweenBehaviour>();
    // Home is 40 in from the top right corner, so it moves from 1240, 680 to 1560, 680 with the
    // wider screen, though the rest pose was taken earlier.
    for (const Vector screen : {Vector{1280, 720}, {1600, 720}}) {
        game.screenSize = screen;
        tween->GoTo({100, 100});
        game.Play(1);
        tween->ResetPosition();
        game.Frame();
        EXPECT_LT(Distance(tween->Body()->WorldPosition(), screen - Vector{40, 40}), 0.01f) << screen.x;
    }
}

TEST(TransformationGroup, SwingsFromMaximumToMinimumAndFreezes) {
    WidgetScene game;
    const Ref<Object> body = game.Load(R"({ "common::TransformationGroup": { "_elements": [{ "_body": ".",
        "_scaleLerper": { "_minValue": 1, "_maxValue": 3, "_lerpTime": 1 },
        "_zRotationLerper": { "_minValue": -10, "_maxValue": 30, "_lerpTime": 2 } }] } })");
    game.Play(1);
    body->Get<TransformationGroup>().TimeScale = 0;
    // Nothing may move in this half second. The scale stays at its minimum after one full time of
    // 1, and the angle halfway through its time of 2, at (30 - 10) / 2 = 10.
    game.Play(0.5f);
    EXPECT_NEAR(body->scale.y, 1, 0.01f);
    EXPECT_NEAR(body->rotation, 10, 0.6f);

    // One played second now counts as a hundred days, 8640000 seconds. A float of that size holds
    // whole seconds alone and would lose the frames added to it.
    body->Get<TransformationGroup>().TimeScale = 100 * 86400;
    game.Play(1);
    body->Get<TransformationGroup>().TimeScale = 1;
    const float before = body->scale.y;
    game.Play(1);
    // Two moments one _lerpTime apart lie opposite on the cosine, so their scales add up to 1 + 3
    // wherever the swing stands.
    EXPECT_NEAR(before + body->scale.y, 4, 0.01f) << "it swings on after months";
}
