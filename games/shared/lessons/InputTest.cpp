/*
 * Plays fingers, keys and time into small scenes and checks what the lessons' input classes make
 * of them. Most tests load objects from JSON, let events write names into `heard`, and compare the
 * whole list at the end, so a missing, doubled or misplaced event shows. The camera tests look at
 * positions after the movement has had time to settle.
 */
#include "engine/touch/Input.h"
#include "games/shared/lessons/CameraController.h"
#include "games/shared/lessons/InputEventSystem.h"
#include "games/shared/lessons/SingleTouchInput.h"
#include "games/shared/testing/SharedScene.h"

using namespace engine;
using namespace shared;
using testing::ElementsAre;

namespace {

struct LessonInput : SharedScene {
    // Builds an object "It" that has a touch area and the component T. The component's key is the
    // type's name after its last colon, so shared::Swipe becomes "Swipe"; a name without a colon
    // is used whole.
    template <class T> T& Element(const std::string& settings = "{}") {
        const std::string name = NameOf(typeid(T));
        Load(R"({ "name": "It", "TouchArea": { "radius": 1 }, ")" + name.substr(name.rfind(':') + 1) + "\": " + settings + " }");
        return Get<T>("It");
    }
    void Note(Event<>& event, const std::string& name) {
        // `this` and the name are copied into the handler, since it runs after Note has returned;
        // capturing the event's name by reference would leave it dangling.
        event.Subscribe(*game.scope, [=, this] { heard.push_back(name); });
    }

    InputEventSystem& hub = InputEventSystem::Of(*game.scope);
    std::vector<std::string> heard;
};

}

TEST_F(LessonInput, LocksNestAndTheirExceptionsGoTogether) {
    Load(R"({ "name": "A", "at": [-3, 0], "TouchArea": { "radius": 1 }, "InteractableObject": {} },
            { "name": "B", "at": [3, 0], "TouchArea": { "radius": 1 }, "InteractableObject": {} }, { "name": "Gone" })");
    for (const char* name : {"A", "B"}) Note(Get<InteractableObject>(name).interacted, name);
    // Taps both places and gives the names that answered as one string. It clears `heard` first,
    // so each call stands alone.
    const auto touchable = [&] {
        heard.clear();
        for (const float x : {-3.f, 3.f}) game.Tap(OnScreen({x, 0}));
        return testing::PrintToString(heard);
    };
    // An Unlock too many keeps the level at 0, and exceptions offered while unlocked are dropped.
    // So the Lock below is a first level without exceptions, and B stays silent.
    hub.Unlock();
    hub.AddToExceptions({At("B")});
    hub.Lock();
    EXPECT_EQ(touchable(), "{}");
    // The second level brings A in as an exception. Gone is destroyed while it is listed, which
    // must not disturb A.
    hub.Lock({At("A"), At("Gone")});
    At("Gone").Destroy();
    EXPECT_EQ(touchable(), R"({ "A" })");
    // Goes from two levels to one. The exceptions are cleared at level 0 only, so A still answers.
    kit::IGameInputLock::Current->UnlockOneLevel();
    EXPECT_EQ(touchable(), R"({ "A" })");
    hub.Unlock();
    EXPECT_EQ(touchable(), R"({ "A", "B" })");

    // The Held notes the count of openings. Unlock(true) raises that count and Lock() starts a new
    // level, so dropping the old Held finds another count and leaves the new level alone.
    InputEventSystem::Held stale = hub.Hold();
    EXPECT_EQ(touchable(), "{}");
    hub.Unlock(true);
    hub.Lock();
    stale = nullptr;
    EXPECT_TRUE(hub.IsLocked());
    game.scope->End();
    game.Frame();
    EXPECT_FALSE(kit::IGameInputLock::Current);
}

TEST_F(LessonInput, TellsOfEachFingerOnceAndNotWhileLocked) {
    hub.EnableTapResponse();
    hub.OnScreenTouch.Subscribe(hub, [&](Vector) { heard.push_back("touch"); });
    Note(hub.OnScreenUntouch, "untouch");
    Note(hub.OnCancel, "cancel");
    // The first frame sets `known` to no fingers at all, the base that the presses are compared
    // with.
    game.Frame();
    game.Press({10, 10}, 0);
    // Finger 1 lands under a lock without exceptions and is told of only after the Unlock. The
    // back key is heard at once, so "cancel" comes between the two touches. "untouch" waits until
    // both fingers are up.
    hub.Lock();
    game.Press({20, 20}, 1);
    game.Get<Input>().PressKey(Key::Back);
    game.Frame();
    hub.Unlock();
    game.Release(0);
    game.Release(1);
    EXPECT_THAT(heard, ElementsAre("touch", "cancel", "touch", "untouch"));
    game.Frame();
    EXPECT_EQ(TimesPlayed("fx_tap"), 2);
}

TEST_F(LessonInput, ADragKeepsItsGripAndEndsOnceWhateverEndsIt) {
    auto& piece = Element<DragableObject>();
    Note(piece.DragFinished, "finished");
    // The press is 0.5 to the right of the middle, and that grip is kept: a finger at (3.5, 2)
    // puts the piece at (3, 2). The hub's lock comes in mid-drag and does not end it.
    game.Press(OnScreen({0.5f, 0}));
    hub.Lock();
    game.Move(OnScreen({3.5f, 2}));
    game.Release();
    EXPECT_LT(Distance(piece.object->position, {3, 2}), 0.01f);
    hub.Unlock();
    game.Press(OnScreen({3, 2}));
    // Locking the piece itself ends the drag. The move and the release that follow neither shift
    // it nor raise DragFinished again, and the last drag finds it locked, so two endings are heard
    // in all.
    piece.SetLocked(true);
    game.Move(OnScreen({}));
    game.Release();
    game.Drag(OnScreen({3, 2}), OnScreen({}));
    EXPECT_LT(Distance(piece.object->position, {3, 2}), 0.01f);
    EXPECT_THAT(heard, ElementsAre("finished", "finished"));
}

TEST_F(LessonInput, TapsWithARestHoldsAndSwipes) {
    Note(Element<InteractableObjectDelayActivation>().interacted, "rested");
    // With the usual delay of 1 second, the first tap acts, the one 0.3 seconds later is ignored,
    // and the one a further second on acts again: two times "rested".
    for (const float wait : {0.f, 0.3f, 1.f}) {
        game.Play(wait);
        game.Tap(At("It"));
    }
    // The next element is called "It" too, so the old one has to go before it is looked up by
    // name.
    scene->Destroy();
    auto& hold = Element<InteractableObjectHoldPress>();
    Note(hold.interacted, "short");
    Note(hold.OnHoldedClickEvent, "long");
    // `holdSeconds` is 1, so 0.3 seconds make a short press and 3 seconds a long one, which must
    // not also act as a short one on release.
    for (const float time : {0.3f, 3.f}) {
        game.Press(OnScreen({}));
        game.Play(time);
        game.Release();
    }
    scene->Destroy();
    Element<Swipe>().OnSwipe.Subscribe(
        hub, [&](Vector way) { heard.push_back(std::to_string(int(way.x)) + " " + std::to_string(int(way.y))); });
    // Both directions pass the threshold here, and sideways wins: (-1, 0). The second drag has no
    // sideways part and gives (0, -1).
    game.Drag(OnScreen({}), OnScreen({-3, 3}));
    game.Drag(OnScreen({}), OnScreen({0, -3}));
    EXPECT_THAT(heard, ElementsAre("rested", "rested", "short", "long", "-1 0", "0 -1"));
}

TEST_F(LessonInput, ASecondFingerHoldsUpASingleTouch) {
    // Claims the touch as soon as it is offered, then records where it is moved to and how often
    // it is stopped.
    struct Picker : AInputHandler, IMoved {
        void StartHandleSingleInput(const Touch&) override { object->Get<SingleTouchInputManager>().ClickHandled(*this); }
        void StopHandleSingleInput(const Touch&) override { ++stops; }
        void MoveTo(Vector to) override { at = to; }
        Vector at;
        int stops = 0;
    };
    auto& manager = Element<SingleTouchInputManager>();
    Picker& picker = manager.object->Add<Picker>();
    manager.inputHandler = picker;
    game.Press(OnScreen({}));
    // While the second finger is down the move to x = 2 is held back, and it arrives when that
    // finger lifts. The touch is still the same one, so it stops once, at the final release.
    game.Press(OnScreen({}), 1);
    game.Move(OnScreen({2, 0}));
    EXPECT_NEAR(picker.at.x, 0, 0.01);
    game.Release(1);
    EXPECT_NEAR(picker.at.x, 2, 0.01);
    game.Release();
    EXPECT_EQ(picker.stops, 1);
}

TEST_F(LessonInput, TheCameraStaysInItsBoundsAndTheLatestMoveWins) {
    // The scene brings its own camera, so the fixture's must go first and `camera` must then point
    // to the new one.
    camera->object->Destroy();
    Load(R"({ "name": "Camera", "Camera": {}, "CameraController": { "moveBounds": [-30, -2, 30, 2] }, "BorderTrigger": {} },
            { "name": "Hills", "ParallaxObject": { "parallaxAmplitude": [3, 0] } },
            { "name": "Ground", "TouchArea": { "size": 100 }, "CameraDragHandler": { "controller": "../Camera" } },
            { "name": "Piece", "TouchArea": { "radius": 1 }, "DragableObject": {} })");
    camera = Get<Camera>("Camera");
    auto& controller = Get<CameraController>("Camera");
    EXPECT_NEAR(camera->WorldBounds().min.y, -2, 0.01); // too low for the view

    // The second move replaces the first, which ends as failed. The drag during it does not stop
    // it, and though x = 100 is asked for, the view's right edge halts at the bound, 30.
    const Task<> first = controller.MoveTo({-5, 0}), second = controller.MoveTo({100, 0}, 10);
    game.Drag({100, 100}, {900, 100});
    game.Play(10);
    EXPECT_EQ(std::pair(first.Succeeded(), second.Succeeded()), std::pair(false, true));
    EXPECT_NEAR(camera->WorldBounds().max.x, 30, 0.06);
    EXPECT_NEAR(At("Hills").position.x, -3, 0.02);

    controller.JumpTo({});
    game.Drag({0, 100}, {game.screenSize.x / 2, 100});
    game.Play(3);
    EXPECT_NEAR(At("Camera").position.x, -6, 0.06);
    // The piece is held close to the right edge, which pushes the camera from about -6 to beyond
    // -3 within two seconds.
    game.Press(OnScreen({}));
    game.Move({game.screenSize.x - 5, 300});
    game.Play(2);
    game.Release();
    EXPECT_GT(At("Camera").position.x, -3);

    bool zoomed = false;
    game.scope->GetClock().scale = 0;
    // A zoom of 5 is asked for and 2 is answered. The callback must come within two seconds of the
    // clock running again, even though the zoom was begun while time stood still.
    EXPECT_EQ(controller.SetZoom(5, false, [&] { zoomed = true; }), 2);
    game.Play(1);
    game.scope->GetClock().scale = 1;
    EXPECT_TRUE(game.PlayUntil([&] { return zoomed; }, 2));
    EXPECT_EQ(camera->size, 2.5f);
    controller.SetCameraBoundMaxY(9);
    EXPECT_EQ(controller.MoveBounds().max, (Vector{30, 9}));
}

TEST_F(LessonInput, ADeveloperPansPushesAndSendsTheCamera) {
    camera->object->Destroy();
    Load(R"({ "name": "Camera", "Camera": {}, "CameraController": {}, "TestCameraController": { "top": "../Top" } },
            { "name": "Top", "at": [0, 50] })");
    Input& input = game.Get<Input>();
    // Three seconds let a glide or push run out before the place is compared, with a tolerance of
    // 0.2.
    const auto expectAt = [&](Vector place) {
        game.Play(3);
        EXPECT_LT(Distance(At("Camera").position, place), 0.2f) << place.x << " " << place.y;
    };
    game.Drag({game.screenSize.y / 2, 100}, {0, 100});
    expectAt({6, 0});
    input.Type("w");
    expectAt({6, 1});
    input.PressKey(Key::End);
    input.PressKey(Key::Enter);
    game.Frame();
    // Checked after one frame and without tolerance: Enter puts the camera at the origin at once,
    // whatever End began.
    EXPECT_EQ(At("Camera").position, Vector{});
    At("Top").position.y = 3;
    input.Type(" ");
    input.PressKey(Key::Left);
    expectAt({-1, -2});
}
