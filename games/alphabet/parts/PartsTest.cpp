/*
 * Plays the game with simulated keys and fingers, mainly to check that a second finger, palm or
 * thumb does not spoil what the first one does. In these tests the extra touch has id 1, and the
 * playing finger goes without an id. Places are mostly given in world units and pass through
 * OnScreen; the stirring hand and the resting fingers are moved in pixels. Several tests subscribe
 * to the input, so that the second touch acts in the midst of a gesture that a helper performs.
 * Success is read from the state of the stage and from its count of omissions.
 */
#include "engine/scene/Engine.h"
#include "engine/touch/Input.h"
#include "games/alphabet/map/StandaloneMapController.h"
#include "games/alphabet/parts/Developer.h"
#include "games/alphabet/testing/Child.h"

using namespace engine;
using namespace alphabet;

namespace {

struct AlphabetParts : Child {
    void Type(const char* key) {
        // A little time passes after the key, so that its effect can be checked at once.
        Engine::Current().Get<Input>().Type(key);
        game.Play(0.1f);
    }
};

}

// The ride is checked both ways: after two seconds the cart must be past 3 without `dev`, and back
// before 3 with it. The loop ends with `dev` on, which the keys of the quiz below rely on.
TEST_F(AlphabetParts, KeysAnswerOnlyADeveloper) {
    for (const bool dev : {false, true}) {
        host->record.Set("dev", dev);
        Start("wagon");
        game.Play(2);
        Type("c");
        EXPECT_EQ(Await<MinecartController>().GetRide().Position().x < 3, dev) << "the ride begins anew";
        ComeAgain();
    }
    Start("quiz");
    game.Press(OnScreen({5, 0}));
    game.Move(OnScreen({4.5f, 0}));
    const Object& card = *game.Find<shared::LevelStrip>()->content->object->Children().front();
    // Taken after the drag and with the finger still down, so that the key's own shift is all that
    // is measured.
    const float before = card.WorldPosition().x;
    Type("x");
    EXPECT_NEAR(card.WorldPosition().x, before - 4.5f, 0.1);
    game.Release();
    game.Play(2);

    game.Tap(game.screenSize / 2);
    Gap();
    Type("f");
    Await<StandaloneMapController>();
    EXPECT_EQ(TimesPlayed("reading_quiz_final_2"), 1);
}

// The palm comes down at four moments: before the map, during the rubbing of leaves, in the middle
// of a traced stroke, and before a whole letter is traced.
TEST_F(AlphabetParts, APalmOnTheScreenKeepsNoChildFromWriting) {
    constexpr int palm = 1;
    Start();
    game.Press(OnScreen({-6, -4}), palm);
    game.Move(OnScreen({-5, -4}), palm);
    Await<MapController>();
    game.Play(1);
    const Vector letter = Item(0).object->position;
    Drag(letter, letter - Vector{0, 0.7f}); // a small child's tap
    const Ref<Surface> leaves = Await<LeavesController>().object->FindBelow<Surface>();
    game.Release(palm);

    game.Press(OnScreen({-3, 0}));
    game.Move(OnScreen({0, 0}));
    game.Press(OnScreen({4, -4}), palm);
    game.Release(palm);
    // Lifting the palm must not end the touch of the finger that is still down.
    EXPECT_FALSE(leaves->Fingers().empty()) << "it rubs on";
    game.Release();
    ComeAgain();

    AskForMapLevel(2);
    Start("tracing");
    const shared::Path stroke(AwaitLetter().Stroke());
    int strokes = 0;
    const Subscription listening = game.Find<Surface>()->pressed.Subscribe([&](Vector) { ++strokes; });
    // Each move on the surface puts the palm down, so it lands while the stroke is being drawn.
    // The count must stay at 1: the palm may neither start a stroke nor make the finger begin
    // again.
    const Subscription coming = game.Find<Surface>()->moved.Subscribe([&](Vector) { game.Get<Input>().Press(palm, {900, 80}); });
    Follow(stroke);
    game.Release(palm);
    EXPECT_EQ(strokes, 1) << "it broke none off";

    game.Press(OnScreen({6, -4}), palm);
    game.Move(OnScreen({5, -4}), palm); // it settles
    TraceAll();
    game.Release(palm);
    Await([&] { return Left(); });
    EXPECT_EQ(host->properties["Omissions_Tracing"], 0);
}

// The first pass finds out where the letter begins. The second puts a wand on that very place and
// touches it; the touch must choose the wand without counting as a failed attempt at tracing.
TEST_F(AlphabetParts, WhoPicksAWandOverTheLettersBeginningDoesNotWriteYet) {
    Vector beginning;
    for (const bool knows : {false, true}) {
        AskForMapLevel(2);
        Start("tracing");
        Await([&] { return game.FindAll<Wand>().size() == 3; });
        game.Play(3);
        if (knows) {
            game.FindAll<Wand>().front()->object->position = beginning;
            Touch(beginning);
        }
        beginning = AwaitLetter().Stroke().At(0);
        game.Play(0.5f);
        EXPECT_EQ(host->properties["Omissions_Tracing"], 0);
        ComeAgain();
    }
}

TEST_F(AlphabetParts, WhoIsAtWorkKeepsItsPlaceWhileThePalmMovesAlong) {
    constexpr int palm = 1;
    Input& input = game.Get<Input>();
    Vector at;
    // The palm copies each movement of the other finger. Its own moves are filtered out by id, or
    // each would set off the next without end.
    const Subscription movingAlong = input.fingerChanged.Subscribe([&](const Finger& finger) {
        if (finger.id != palm) input.Move(palm, at += finger.moved);
    });
    const std::pair<const char*, void (Child::*)()> stages[] = {
        {"tracing", &Child::TraceAll}, {"puzzle", &Child::OpenDoors}, {"quiz", &Child::CompleteWords}};
    for (const auto& [stage, play] : stages) {
        SCOPED_TRACE(stage);
        AskForMapLevel(2);
        Start(stage);
        Await<Surface>();
        // `at` is set here to where the palm lands, and the subscription above adds to it from
        // then on.
        game.Press(at = OnScreen({6, -4}), palm);
        (this->*play)();
        Await([&] { return Left(); });
        game.Release(palm);
        ComeAgain();
    }
}

// The puzzle passes when the stage is left, the quiz when its words are completed without an
// omission.
TEST_F(AlphabetParts, AThumbThatComesJustBeforeTheFingerHoldsNothingUp) {
    AskForMapLevel(2);
    Start("puzzle");
    thumb = {3, 2}; // on the upper row
    OpenDoors();
    Await([&] { return Left(); });
    ComeAgain();

    AskForMapLevel(2);
    Start("quiz");
    thumb = {0.9f, -3.8f}; // on a stone
    CompleteWords();
    EXPECT_EQ(host->properties["Omissions_Quiz"], 0);
}

// Finger and thumb hold one stone and tremble in opposite directions, so that the gap between them
// varies from step to step. They are about 1.44 apart; a stone that changed from one to the other
// would show up as a move of more than 0.5. The first ten steps are not judged.
TEST_F(AlphabetParts, AStoneBetweenFingerAndThumbDoesNotFlicker) {
    AskForMapLevel(2);
    Start("quiz");
    QuizSymbol& stone = Stone(true);
    const Vector from = stone.object->position, to = Gap().object->position + Vector{0.5f, -0.5f}, thumb{-1.2f, -0.8f};
    game.Press(OnScreen(from + thumb), 1);
    game.Press(OnScreen(from));
    for (int step = 1; step <= 40; ++step) {
        const Vector at = Between(from, to, float(step) / 40), tremble{step % 2 ? 0.03f : -0.03f, 0};
        const Vector before = stone.object->position;
        game.Get<Input>().Move(1, OnScreen(at + thumb + tremble));
        game.Move(OnScreen(at - tremble));
        if (step > 10) EXPECT_LT(Distance(before, stone.object->position), 0.5f) << step;
    }
    game.Release();
    game.Release(1);
    EXPECT_EQ(stone.state, QuizSymbolState::Constant);
}

// The right stone must reach its gap whatever the second finger does with another stone. The tap
// and the short drag end before the right stone is dropped, while the finger in the air stays down
// until the result has been checked.
TEST_F(AlphabetParts, WhoPlaysWithAnotherStoneTakesNobodysAway) {
    for (const Vector way : {Vector{}, {0, -1.5f}, {0, 9}}) { // of the other finger: a tap, a short one, and into the air
        SCOPED_TRACE(way.y);
        AskForMapLevel(2);
        Start("quiz");
        QuizSymbol& right = Stone(true);
        const Vector from = right.object->position, other = Stone(false).object->position;
        game.Press(OnScreen(from));
        game.Press(OnScreen(other), 1);
        if (way != Vector{}) {
            game.Move(OnScreen(from + Vector{0, 1}));
            game.Move(OnScreen(other + way), 1);
        }
        // True for the tap and the short drag, whose y is 0 and -1.5, but not for the 9.
        if (way.y <= 0) game.Release(1);
        game.Move(OnScreen(Gap().object->position + Vector{0.5f, -0.5f}));
        game.Release();
        EXPECT_EQ(right.state, QuizSymbolState::Constant);
        EXPECT_EQ(host->properties["Omissions_Quiz"], 0);
        game.Release(1);
        ComeAgain();
    }
}

TEST_F(AlphabetParts, AHandThatStirsHoldsUpNeitherTapsNorTheLeaves) {
    const Vector corner{100, 80};
    float step = 0;
    const Subscription stirring = game.Get<Input>().fingerChanged.Subscribe([&](const Finger& finger) {
        // The offset flips between 50 and 0, so the hand jumps whenever finger 0 changes. Without
        // the test of the id its own moves would call this again.
        if (finger.id == 0) game.Get<Input>().Move(1, corner + Vector{step = 50 - step, 0});
    });
    // Run after a stage has appeared, so that each one meets a hand that is newly put down and has
    // already moved.
    const auto rest = [&] {
        game.Release(1);
        game.Press(corner, 1);
        game.Move(corner + Vector{50, 0}, 1);
    };
    Start();
    Await<MapController>();
    rest();
    ChooseOnMap(0);
    Await<LeavesController>();
    rest();
    RubLeaves();
    TouchKey(true);
    Await<TracingController>();
    ComeAgain();

    Start("wagon");
    Await<MinecartController>();
    rest();
    RideWell();
}

TEST_F(AlphabetParts, TwoFingersAtRestLeaveAStoneInPeace) {
    AskForMapLevel(2);
    Start("quiz");
    QuizSymbol& stone = Stone(true);
    const Vector finger = OnScreen(stone.object->position), thumb = finger + Vector{70, -40};
    game.Press(thumb, 1);
    game.Press(finger);
    int leaps = 0;
    // The thumb's offsets go 0, 0, 1, 1 and the finger's 0, 1, 0, 1, so four steps go through all
    // the ways in which the two can stand.
    for (int step = 0; step < 40; ++step) { // each now and then by one pixel, and back
        const Vector before = stone.object->position;
        game.Get<Input>().Move(1, thumb + Vector{float(step / 2 % 2), 0});
        game.Move(finger + Vector{float(step % 2), 0});
        leaps += Distance(before, stone.object->position) > 0.5f;
    }
    // Some settling is allowed at the start, but not a stone that springs at each pixel.
    EXPECT_LE(leaps, 2);
}

// The second finger rests on the right stone and moves in parallel with the one that carries the
// wrong stone. Only the wrong one may be judged: it is gone after 1.2 seconds, one omission is
// counted, and the right one lies where it was.
TEST_F(AlphabetParts, AWrongStoneInTheGapIsTheOneThatGoes) {
    AskForMapLevel(2);
    Start("quiz");
    const Vector to = Gap().object->position + Vector{0.5f, -0.5f};
    // Held as Ref, since the wrong stone no longer exists when it is tested below.
    const Ref<QuizSymbol> wrong = Stone(false), right = Stone(true);
    const Vector from = wrong->object->position, palm = right->object->position;
    game.Press(OnScreen(palm), 1);
    game.Press(OnScreen(from));
    game.Move(OnScreen(palm + (to - from)), 1); // along with the finger
    game.Move(OnScreen(to));
    game.Release();
    game.Release(1);
    game.Play(1.2f);
    EXPECT_FALSE(wrong);
    EXPECT_EQ(right->object->position, palm);
    EXPECT_EQ(host->properties["Omissions_Quiz"], 1);
}

// Both offsets run through 0, 0.03 and 0.06, the finger one step ahead. A row that followed the
// larger of the two moves would go 0.09 to the left in three steps, about 1.8 in all sixty; it
// must stay within 0.1.
TEST_F(AlphabetParts, ARowStaysWhereTremblingHandsOrAPauseHaveLeftIt) {
    AskForMapLevel(2);
    Start("puzzle");
    PuzzlePhase& door = Await<PuzzlePhase>();
    Await([&] { return !door.HintPath().empty(); });
    const Vector band = door.HintPath()[0], thumb = band - Vector{2, 0};
    game.Press(OnScreen(band));
    game.Press(OnScreen(thumb), 1);
    for (int step = 0; step < 60; ++step) { // each leaps to the right, and creeps back while the other leaps
        game.Get<Input>().Move(1, OnScreen(thumb + Vector{0.03f * float(step % 3), 0}));
        game.Move(OnScreen(band + Vector{0.03f * float((step + 1) % 3), 0}));
    }
    EXPECT_NEAR(door.HintPath()[0].x, band.x, 0.1f);

    const Vector left = door.HintPath()[0];
    // The finger is moved and lifted during the pause, and the row must be found exactly where it
    // was, without catching up on the movement.
    host->SetPaused(true);
    game.Move(OnScreen(band - Vector{3, 0}));
    game.Release();
    host->SetPaused(false);
    game.Play(0.1f);
    EXPECT_EQ(door.HintPath()[0], left);
}

// After half a second the brush is on its way from (3, 0) to the origin; after 1.6 seconds the
// wand is the one child left, and it is switched off.
TEST_F(AlphabetParts, EffectsLeaveNothingBehind) {
    Start();
    Object& place = Await<MapController>().object->Add("Place");
    Wand& wand = place.Add(host->scope->LoadTemplate<Wand>("parts/WandFire"), Vector{3, 0});
    wand.AnimateBrushInstanceTo({}, 1, 2, 1, 1);
    wand.AnimateFadeOut(0.5f);
    game.Play(0.5f);
    EXPECT_NEAR(place.Children().back()->position.y, 1.5f, 0.2) << "a quarter turn, and half as far";
    game.Play(1.1f);
    EXPECT_EQ(place.Children().size(), 1u);
    EXPECT_FALSE(wand.object->ActiveSelf());
}

// The last case is 1023999 bytes: 999.999 KB would be written as 1000, so it goes on to 0.98 MB
// and is shown as 1. The negative one shows that the size without its sign picks the unit.
TEST(AlphabetDeveloper, SizesAreRoundedIntoTheNextUnit) {
    EXPECT_EQ(SizeSuffix(0, 1), "0.0 bytes");
    EXPECT_EQ(SizeSuffix(-1536, 1), "-1.5 KB");
    EXPECT_EQ(SizeSuffix(1023 * 1000 + 999, 0), "1 MB");
}
