/*
 * Plays the sandbox with a simulated finger and checks what the scene, the sounds and the host
 * show afterwards. A test opens a variant through the launch parameters, handles things with the
 * fixture's helpers, lets game time pass and then reads holders, animations and positions. The
 * order matters: lookups need a launched game, and a test that opens a second variant calls
 * ComeAgain first. A soak test plays at random instead and checks that things and their holders
 * still agree about each other.
 */
#include "engine/base/Random.h"
#include "engine/sound/AudioSource.h"
#include "engine/touch/TouchRouter.h"
#include "games/sandbox/GameLoop.h"
#include "games/sandbox/Games.h"
#include "games/sandbox/kittens/CatAttachable.h"
#include "games/sandbox/toys/BeachToys.h"
#include "games/sandbox/toys/ParkToys.h"
#include "games/sandbox/toys/Water.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/testing/GameTest.h"

using namespace engine;
using namespace sandbox;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

struct Sandbox : shared::GameTest {
    Sandbox() : GameTest(Games().front()) {}

    // The record is set before Start so that the launch finds it. The parsed result is
    // dereferenced at once, so gameParams has to be well-formed JSON.
    void Launch(const std::string& gameParams) {
        host->record.Set("webgame", *Json::Parse(R"({ "gameParams": )" + gameParams + "}"));
        host->Start();
        game.Play(0.7f);
    }
    // The type is pasted in unescaped, so it must not contain quotes or backslashes.
    void Open(const std::string& type) { Launch(R"({ "params": [{ "name": "type", "value": { "text": ")" + type + "\" } }] }"); }
    // With one kitten only, which stays where it is put.
    Draggable& OpenQuiet(const std::string& type) {
        Open(type);
        for (const Ref<Kitty>& kitten : game.FindAll<Kitty>())
            if (kitten->object->name != "kitty1") kitten->object->Destroy();
        // Only the Kitty component is switched off, which ends the wandering; the kitten can still
        // be carried, seated and fed.
        At("kitty1").Get<Kitty>().SetEnabled(false);
        return Thing("kitty1");
    }
    GameLoop& Loop() const { return *game.Find<GameLoop>(); }
    Draggable& Thing(std::string_view name) const { return At(name).Get<Draggable>(); }
    // Finds spawned copies only: "Core" matches "Core(Clone)", but not a thing that the scene
    // itself names "Core".
    std::vector<Ref<Draggable>> Things(const std::string& name) const {
        std::vector<Ref<Draggable>> all = Loop().draggables.All();
        std::erase_if(all, [&](const Ref<Draggable>& one) { return one->object->name != name + "(Clone)"; });
        return all;
    }
    // Screen points depend on the camera, so they have to be worked out after this call and its
    // frame.
    void LookAt(float x) {
        Loop().camera->object->position.x = x;
        game.Frame();
    }
    void Tap(const Object& object) {
        LookAt(object.WorldPosition().x);
        game.Tap(object);
    }
    // The finger stays down, and rests.
    void Lift(const Draggable& thing, Vector to) {
        LookAt(thing.object->WorldPosition().x);
        const Vector grip = game.ScreenPointOf(*thing.object);
        // Keeps the gripped spot apart from the thing's origin, so that the origin lands on the
        // target. With the grip at (410, 300) and the origin at (400, 290), a target at (700, 200)
        // on the screen sends the finger to (710, 210). Being a difference, it survives the camera
        // move below.
        const Vector offset = grip - OnScreen(*thing.object);
        game.Press(grip);
        // A failed ASSERT leaves only this helper, so the calling test goes on.
        ASSERT_TRUE(thing.Held()) << thing.object->name;
        LookAt(to.x);
        // Stops one screen unit short first, so that the last move is tiny and the thing is not
        // flung on release.
        game.Move(OnScreen(to) + offset + Vector{0, 1});
        game.Move(OnScreen(to) + offset);
    }
    void Carry(const Draggable& thing, Vector to) {
        Lift(thing, to);
        game.Release();
    }
    // Returns the point whether or not it took the thing, so a caller can also check for a
    // refusal.
    Attachable& Put(const Draggable& thing, std::string_view path) {
        Attachable& point = At(path).Get<Attachable>();
        Carry(thing, point.PlaceFor(thing));
        return point;
    }
    static int OrderOf(const Draggable& thing) { return thing.object->Get<Group>().order; }
    std::string Playing(std::string_view path) const { return At(path).Get<Figure>().Playing(); }
};

// The parameter is the variant to open.
struct SandboxSoak : Sandbox, testing::WithParamInterface<std::string> {};

}

TEST_F(Sandbox, AVisitIsGreetedCountedAndReported) {
    Open("Beach");
    EXPECT_TRUE(game.Find<FishSpawner>());
    EXPECT_EQ(host->Progress().Compact(), R"({"launches":1})");
    // Together with the 0.7 seconds in Launch this makes 2.9, and the tap's own frames follow,
    // hence the 3 expected below.
    game.Play(2.2f);
    Tap(At("Flag"));
    Tap(At("Palm"));
    PressBack();
    PressBack();
    EXPECT_THAT(host->Events(), ElementsAre("GameStart", "Achieved 200", "GameEnd"));
    EXPECT_EQ(host->properties["GameName"], Json("beach"));
    // The two taps count; the two presses of the back button do not.
    EXPECT_EQ(host->properties["Interactions"], Json(2));
    EXPECT_EQ(host->properties["TimeToFirstInteraction"], Json(3));
    EXPECT_THAT(host->WaysOut(), SizeIs(1));

    ComeAgain();
    Open("park");
    EXPECT_EQ(TimesPlayed("welcome"), 1);
    // Any one of the three greetings may be picked, so only their sum is certain.
    EXPECT_EQ(TimesPlayed("return_1") + TimesPlayed("return_2") + TimesPlayed("return_3"), 1);
}

TEST_F(Sandbox, AnUnreadableVariantIsTheParkAndAnUnknownOneLeaves) {
    // The entry has a name but no value, so the type cannot be read: that is logged and the park
    // opens.
    Launch(R"({ "params": [{ "name": "type" }] })");
    EXPECT_TRUE(game.Find<FoodCart>());
    EXPECT_TRUE(game.Logged("Failed to get SandboxType"));
    EXPECT_FALSE(game.Logged("Sasha"));
    ComeAgain();
    // Here the type reads well but names no variant, so the game leaves instead of falling back on
    // the park.
    Open("moon");
    EXPECT_TRUE(Left());
}

TEST_F(Sandbox, APointTakesWhatItAllowsWhileItIsFree) {
    Draggable& kitten = OpenQuiet("park");
    Attachable& seat = Put(kitten, "Swing/Seat1");
    game.Play(1);
    EXPECT_EQ(kitten.AttachedTo.Get(), &seat);
    // A seated kitten is drawn smaller and in the band of the attraction; both must be undone once
    // it leaves, as checked further down.
    EXPECT_LT(kitten.object->scale.x, 1);
    EXPECT_EQ(OrderOf(kitten), int(SortOrder::AttractionAttachment));
    EXPECT_EQ(Playing("Swing"), "idle-action");

    Put(Thing("Apple"), "Swing/Seat1"); // busy, and its kitten does not eat
    EXPECT_EQ(seat.attached.Get(), &kitten);
    EXPECT_NE(Thing("Apple").GetHolder(), Holder::Kitten);
    Carry(Thing("Apple"), {-28, 3});

    // The basket refuses a kitten, which therefore ends up loose, at full size and back in its own
    // band.
    EXPECT_FALSE(Put(kitten, "Basket/Inside").attached);
    game.Play(1);
    EXPECT_EQ(kitten.object->scale, (Vector{1, 1}));
    EXPECT_EQ(OrderOf(kitten), int(SortOrder::KittyNormal));
    EXPECT_EQ(Playing("Swing"), "idle");
}

TEST_F(Sandbox, SceneryTakesTurnsAtTapsAndARestingFingerIsNone) {
    for (const auto& [type, thing, first, second] :
         {std::tuple("park", "Post", "track-light-idle", "idle"), std::tuple("beach", "Flag", "Up", "Down")}) {
        OpenQuiet(type);
        Tap(At(thing));
        EXPECT_EQ(Playing(thing), first);
        // A finger that stays down for 0.4 seconds is no tap, so the animation must still be the
        // first one afterwards.
        game.Press(game.ScreenPointOf(At(thing)));
        game.Play(0.4f);
        game.Release();
        EXPECT_EQ(Playing(thing), first);
        Tap(At(thing));
        EXPECT_EQ(Playing(thing), second);
        ComeAgain();
    }
}

TEST_F(Sandbox, AWheelFinishesItsTurnAndASpringRiderSnapsBack) {
    Draggable& kitten = OpenQuiet("park");
    Put(kitten, "Wheel/Cabin1/Seat");
    game.Play(1);
    EXPECT_EQ(Playing("Wheel"), "idle-action");
    Carry(kitten, {-14, 3});
    game.Play(0.5f);
    // Half a second after the kitten has left, the wheel is still turning; it comes to rest only
    // when the turn is complete.
    EXPECT_EQ(Playing("Wheel"), "idle-action");
    EXPECT_TRUE(game.PlayUntil([&] { return Playing("Wheel") == "idle"; }, 10));

    const Object& pony = At("SpringRider/Pony");
    const Vector rest = pony.position;
    LookAt(pony.WorldPosition().x);
    game.Drag(OnScreen(pony), OnScreen(pony) + Vector{150, 0});
    EXPECT_GT(Distance(pony.position, rest), 1);
    game.Play(1.6f);
    EXPECT_LT(Distance(pony.position, rest), 0.01f);
    // The sound is one of three variants, so the plays are added up over all of them.
    EXPECT_EQ(TimesPlayed("spring1") + TimesPlayed("spring2") + TimesPlayed("spring3"), 5);
}

TEST_F(Sandbox, ANearMissTakesTheToyAndAFarOneMovesTheView) {
    OpenQuiet("park");
    const Object &mouse = At("Mouse"), &camera = *Loop().camera->object;
    // The reach for a near miss is 1 unit: 0.9 below the mouse is still inside it, 1.2 is outside.
    // Both points are taken before the first drag moves the mouse.
    const Vector near = OnScreen(mouse.position - Vector{0, 0.9f}), far = OnScreen(mouse.position - Vector{0, 1.2f});
    game.Drag(near, near + Vector{200, 300});
    EXPECT_GT(mouse.position.y, 4);
    EXPECT_EQ(camera.position.x, 0);
    // The release must also have cleared what the loop counts as dragged.
    EXPECT_FALSE(Loop().dragged);
    game.Drag(far, far + Vector{200, 0});
    // The ground follows the finger, so dragging to the right moves the camera to the left.
    EXPECT_LT(camera.position.x, -1);
}

TEST_F(Sandbox, ACarTakesItsRiderAlongAndTheViewFollows) {
    Draggable& kitten = OpenQuiet("park");
    Put(kitten, "Car/Seat");
    const float before = kitten.object->position.x;
    const Vector grip = OnScreen(At("Car/Wheel1"));
    game.Press(grip);
    game.Move(grip - Vector{200, 0});
    // The finger rests here for a second, giving the car and the view time to travel before the
    // release.
    game.Play(1);
    game.Release();
    EXPECT_LT(kitten.object->position.x, before - 8);
    EXPECT_TRUE(Loop().IsOnScreen(*kitten.object));
}

TEST_F(Sandbox, BehindARideTheFoodCartItsFoodAndTheRideCanAllBeTouched) {
    // Without a kitten nobody eats the food that is put down in front of the rides.
    OpenQuiet("park").object->Destroy();
    Object& cart = At("Cart");
    for (const auto& [ride, x] : {std::pair("Slide", -19.4f), std::pair("Swing", -6.2f), std::pair("Wheel", 14.9f)}) {
        SCOPED_TRACE(ride);
        cart.position.x = x;
        game.Play(0.1f);
        // Takes the food out from behind the ride. The slots are emptied in each round, so they
        // must have been filled again by the next one, or the dereference would find nothing.
        for (const char* slot : {"Cart/Slot1", "Cart/Slot2", "Cart/Slot3"}) Carry(*At(slot).Get<Attachable>().attached, {x, 2.2f});
        Tap(At(ride));
        // The tap shows on track 1, over whatever the ride plays on track 0.
        EXPECT_EQ(At(ride).Get<Figure>().Playing(1), "track-tap");
        LookAt(x);
        const Vector grip = game.ScreenPointOf(cart);
        game.Drag(grip, grip + Vector{100, 0});
        EXPECT_GT(cart.position.x, x + 1);
    }
}

TEST_F(Sandbox, AKittenEatsPlaysAndChangesHats) {
    Draggable& kitten = OpenQuiet("park");
    // About 0.71 units away from the kitten, well within its reach of 1.5.
    const Vector beside = kitten.object->position + Vector{0.5f, 0.5f};
    const Ref<Draggable> food = At("Cart/Slot2").Get<Attachable>().attached;
    Carry(*food, beside);
    // Long enough for both parts of a meal: eight bites with seven pauses of 0.2 seconds take 1.4,
    // and the litter is thrown after 1.
    game.Play(2);
    // A Ref turns empty when its object is destroyed, so this means that the food is gone.
    EXPECT_FALSE(food);
    // One piece of litter comes from the meal, of whichever of the three kinds was picked.
    EXPECT_EQ(Things("Core").size() + Things("Wrapper").size() + Things("Can").size(), 1u);
    EXPECT_TRUE(At("Cart/Slot2").Get<Attachable>().attached);

    Draggable &toy = Thing("Yarn"), &crown = Thing("Crown"), &sunHat = Thing("SunHat");
    Carry(toy, beside);
    Carry(crown, beside);
    EXPECT_EQ(Playing("kitty1/Look/Face"), "Toys");
    Carry(sunHat, beside);
    // Playing takes about 5.5 seconds: 0.3 to shrink, five passes of 0.99 and 0.3 to grow back.
    game.Play(6);
    EXPECT_EQ(sunHat.GetHolder(), Holder::Kitten);
    // The toy was given back and the crown made way for the sun hat. Both must hang under the
    // scene again, with nothing left of the scale they had on the kitten.
    for (const Draggable* thing : {&toy, &crown}) {
        EXPECT_EQ(thing->GetHolder(), Holder::Nobody);
        EXPECT_EQ(thing->object->Parent(), Loop().object);
        EXPECT_EQ(thing->object->scale, (Vector{1, 1}));
    }
}

TEST_F(Sandbox, AKittenOnItsHeadGetsUp) {
    // Not OpenQuiet, because getting up needs a Kitty that is switched on.
    Open("park");
    Object& kitten = At("kitty4");
    kitten.position.y += 1;
    kitten.rotation = 170;
    // The limit of 2 seconds is shorter than the 3 after which a tilted kitten gets up by itself,
    // so it has to be the touch of the floor that starts this.
    ASSERT_TRUE(game.PlayUntil([&] { return Playing("kitty4/Look/Face") == "Get_up"; }, 2));
    // Getting up takes 1.6 seconds, a wait of 1.2 and a turn of 0.4, which fits into the 3
    // allowed.
    ASSERT_TRUE(game.PlayUntil([&] { return kitten.Get<Kitty>().AllowedToEat(); }, 3));
    game.Play(1);
    EXPECT_NEAR(kitten.rotation, 0, 5);
}

TEST_F(Sandbox, AToyLetGoWhileTheClockStandsIsNotThrown) {
    OpenQuiet("park");
    Draggable& ball = Thing("Ball");
    Lift(ball, {-14, 7});
    // A last move of a whole unit, unlike the near standstill in which Lift leaves the finger; the
    // clock stops right after it.
    game.Move(OnScreen(Vector{-13, 7}));
    host->SetPaused(true);
    game.Frame();
    game.Release();
    EXPECT_EQ(ball.object->Get<Body>().velocity, Vector{});
}

TEST_F(Sandbox, TheWandKeepsFiveBubblesAndAPoppedOneDropsItsToy) {
    OpenQuiet("park");
    // Balloons are Drifters too and would spoil the count of bubbles.
    for (const Ref<Drifter>& balloon : game.FindAll<Drifter>()) balloon->object->Destroy();
    for (int tap = 0; tap < 7; ++tap) {
        Tap(At("BubbleStick"));
        game.Play(1.1f);
        // Shifts the bubbles made so far in each round, so that they do not pile up where the next
        // one appears.
        for (const Ref<Drifter>& bubble : game.FindAll<Drifter>()) bubble->object->position.x -= 4;
    }
    ASSERT_THAT(game.FindAll<Drifter>(), SizeIs(5));
    const Ref<Drifter> bubble = game.FindAll<Drifter>().back();
    bubble->object->position = {18, 7.5f};
    Draggable& toy = Thing("Top");
    Carry(toy, bubble->object->position);
    ASSERT_TRUE(toy.AttachedTo);
    // Aims a unit above the middle, since the toy was put at the middle and the tap is meant for
    // the bubble.
    game.Tap(OnScreen(bubble->object->position + Vector{0, 1}));
    game.Play(0.5f);
    EXPECT_FALSE(bubble);
    EXPECT_EQ(toy.GetHolder(), Holder::Nobody);
}

TEST_F(Sandbox, TheOldestLooseCopyGoesButNotOutOfAKittensPaws) {
    Draggable& kitten = OpenQuiet("beach");
    Spawner hats;
    hats.templates = {host->scope->LoadTemplate<Draggable>("sandbox1/things/Crown")};
    std::vector<Ref<Draggable>> made{hats.Spawn(Loop(), {-25, 5})};
    // The first copy is on the kitten's head before the rest are made, so it no longer counts as
    // loose.
    kitten.object->Get<CatAttachable>().Offer(*made[0]);
    for (int i = 0; i < 5; ++i) made.push_back(hats.Spawn(Loop(), {-25, 5}));
    EXPECT_TRUE(made[0]);
    // Six copies were made. The first is the oldest but is worn, so the second goes in its place
    // and the third stays.
    EXPECT_FALSE(made[1]);
    EXPECT_TRUE(made[2]);
}

TEST_F(Sandbox, TheGrillRoastsFoodAndThrowsToysOff) {
    OpenQuiet("beach");
    Draggable& sausage = Thing("Sausage");
    const auto picture = [&] { return sausage.look->Get<SpriteRenderer>().sprite.Name(); };
    Put(sausage, "Grill/Plate");
    // Taking the sausage away in time must call the roasting off: a second later it is still
    // active in the hand.
    Lift(sausage, {-12, 7}); // before the lid is down
    game.Play(1);
    EXPECT_TRUE(sausage.object->Active());
    game.Release();

    Attachable& plate = Put(sausage, "Grill/Plate");
    // The picture changes only after a while on the plate, not on contact.
    EXPECT_EQ(picture(), "sausage");
    game.Play(2);
    EXPECT_EQ(picture(), "sausage-grilled");
    // Held as a Ref because the basket destroys the sausage, after which the plain reference above
    // must not be used.
    const Ref<Draggable> swallowed = sausage;
    Put(sausage, "Basket/Inside");
    game.Play(1);
    EXPECT_FALSE(swallowed);

    Put(Thing("Scoop"), "Grill/Plate");
    // A toy is thrown off within 0.2 seconds, much sooner than food is done, and carries its smoke
    // with it as a child.
    game.Play(0.2f);
    EXPECT_FALSE(plate.attached);
    EXPECT_TRUE(Thing("Scoop").object->At("Smoke(Clone)"));
}

TEST_F(Sandbox, AKittenSleepsInTheTentUntilItIsWoken) {
    Draggable& kitten = OpenQuiet("beach");
    Attachable& bed = Put(kitten, "Tent/Bed");
    EXPECT_EQ(Playing("Tent"), "track-snore");
    const AudioSource& snoring = shared::Sounds::Of(Loop()).Play("snoring");
    host->SetPaused(true);
    // A pause does not cut the sound off at once, so the test waits up to 2 seconds for it to end.
    EXPECT_TRUE(game.PlayUntil([&] { return !snoring.IsPlaying(); }, 2)) << "it fades first";
    host->SetPaused(false);
    // A tap on the sleeper is what wakes it; the bed must then be free and the tent quiet.
    game.Tap(OnScreen(*kitten.object));
    EXPECT_FALSE(bed.attached);
    EXPECT_EQ(Playing("Tent"), "idle");
}

TEST_F(Sandbox, TheSeaCarriesKittensMeltsSandAndIsNeverShortOfFish) {
    Draggable& kitten = OpenQuiet("beach");
    Carry(kitten, {17, 6});
    game.Play(3);
    EXPECT_EQ(kitten.GetHolder(), Holder::Water);
    // The kitten swims although its Kitty is switched off, because the collision handlers stay
    // subscribed and CatAnim still updates.
    EXPECT_EQ(Playing("kitty1/Look/Face"), "Swims");

    Carry(Thing("CastleMould"), {1, 2.2f});
    EXPECT_THAT(Things("SandCastle"), IsEmpty());
    // At the same height but further left the mould does leave a castle, which the next line
    // carries into the sea.
    Carry(Thing("CastleMould"), {-8, 2.2f});
    Carry(Thing("SandCastle(Clone)"), {27, 4});
    game.Find<Fish>()->object->Destroy();
    game.Play(2.2f);
    EXPECT_THAT(Things("SandCastle"), IsEmpty());
    // One fish was destroyed above, so a count of two shows that it has been replaced.
    EXPECT_THAT(game.FindAll<Fish>(), SizeIs(2));
}

TEST_F(Sandbox, RodAndPalmGiveSomethingNewEachTime) {
    OpenQuiet("beach");
    for (const auto& [giver, path] : {std::pair("Dock/Rod", "Dock/Rod/Hook"), std::pair("Palm", "Palm/Branch")}) {
        const Attachable& point = At(path).Get<Attachable>();
        for (int round = 0; round < 2; ++round) {
            // May be empty in the first round. In the second it is the thing given before, which
            // has to make way and end up loose or gone.
            const Ref<Draggable> old = point.attached;
            Tap(At(giver));
            game.Play(3.2f);
            EXPECT_TRUE(point.attached && point.attached != old) << giver;
            EXPECT_TRUE(!old || old->Loose());
        }
    }
}

// The long form outlasts ./test: SOAK_MINUTES=10 build/address/bin/sandbox-tests --gtest_filter='*Soak*'
TEST_P(SandboxSoak, NothingIsLostOrStuckWhateverAChildDoes) {
    Open(GetParam());
    const char* minutes = std::getenv("SOAK_MINUTES");
    // One minute by default. A value that is not a number reads as 0, and then the loop does not
    // run at all.
    const double end = 60 * (minutes ? std::atof(minutes) : 1);
    // Measured in real time, since the loop itself pauses the game now and then.
    while (host->scope->GetClock().realTime < end) {
        const Vector from = Random(Loop().draggables.All())->object->WorldPosition();
        // Anything but 0 picks an attachment point, so dropping one thing on another is the rarer
        // case.
        const Vector to = RandomInteger(0, 3) ? Random(Loop().attachables.All())->object->WorldPosition()
                                              : Random(Loop().draggables.All())->object->WorldPosition();
        LookAt(from.x);
        game.Tap(game.screenSize * Vector{Random(0.15f, 1), Random(0, 1)});
        game.Press(OnScreen(from));
        LookAt(to.x);
        game.Move(OnScreen(to + Vector{0, 0.6f}));
        game.Move(OnScreen(to + Vector{Random(-0.5f, 0.5f), 0.5f}));
        // Now and then the finger is lifted while the game is paused, which must not leave a thing
        // stuck in the hand.
        host->SetPaused(RandomInteger(0, 8) == 0);
        game.Frame();
        game.Release();
        host->SetPaused(false);
        game.Play(Random(0, 0.6f));
    }
    // Lets meals, toys in paws and falls come to an end, so that the checks below see a settled
    // scene.
    game.Play(8);
    EXPECT_FALSE(Loop().dragged);
    for (const Ref<Draggable>& thing : Loop().draggables.All()) {
        SCOPED_TRACE(thing->object->name);
        EXPECT_TRUE((Box{{-30, 0}, {30, 15}}.Contains(thing->object->WorldPosition())));
        EXPECT_TRUE(thing->object->Active());
        // Both links have to agree: a thing is held by a point exactly when it names that point
        // and the point names it.
        EXPECT_EQ(thing->GetHolder() == Holder::Point, thing->AttachedTo && thing->AttachedTo->attached == thing);
        // By now food has been eaten and toys have been given back, so a hat is all that a kitten
        // may still hold.
        EXPECT_TRUE(thing->GetHolder() != Holder::Kitten || thing->objectType == DraggableObjectType::Hat);
    }
    EXPECT_FALSE(At("Basket/Inside").Get<Attachable>().attached);
}

INSTANTIATE_TEST_SUITE_P(Both, SandboxSoak, testing::Values("park", "beach"));

TEST_F(Sandbox, ThePinwheelTurnsAndFallsAsFastWithFewFramesAsWithMany) {
    std::vector<std::pair<float, float>> seen;
    // Measures the same turn and the same fall at 60 and at 20 frames a second.
    for (const int frames : {60, 20}) {
        host->scope->frameRate = frames;
        OpenQuiet("park");
        Object& stick = At("PinWheel");
        Tap(stick);
        const Object& paper = *stick.At("Look/Paper");
        const float before = paper.rotation;
        game.Play(1);
        // Lifts the stick 4 units, so that it has room to fall during the next half second.
        stick.position.y += 4;
        const float from = stick.position.y;
        game.Play(0.5f);
        seen.emplace_back(paper.rotation - before, from - stick.position.y);
        ComeAgain();
    }
    EXPECT_GT(seen[0].first, 90);
    // A tenth of the first result is allowed: if 60 frames turn the paper by 400 degrees, 20
    // frames may give 360 to 440.
    EXPECT_NEAR(seen[1].first, seen[0].first, seen[0].first * 0.1f);
    EXPECT_NEAR(seen[1].second, seen[0].second, 0.2f);
}
