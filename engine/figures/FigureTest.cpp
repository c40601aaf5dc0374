/*
 * Plays the figure "gravik" in a test scene and checks what a game can notice of it: notices,
 * tasks, joints and pixels. The fixture writes notices into one string, so a single comparison
 * covers which came and in what order. Time passes through scene.Play and scene.Frame, or through
 * Advance when the figure is moved by hand. The last tests turn to small files of their own and to
 * the faults that wrong names cause.
 */
#include "engine/figures/Figure.h"
#include "engine/TestScene.h"
#include "engine/drawing/Screen.h"
#include "engine/storage/Files.h"
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct FigureTest : testing::Test {
    FigureTest() {
        gravik.SetFile(scene.scope->resources.Load<FigureFile>("figures/gravik"));
        // In the string "jump. " means ended, "jump/ " replaced and "!land " an event.
        gravik.ended.Subscribe(gravik, [this](const FigureNotice& one) { told += one.animation + ". "; });
        gravik.replaced.Subscribe(gravik, [this](const FigureNotice& one) { told += one.animation + "/ "; });
        gravik.eventReached.Subscribe(gravik, [this](const FigureNotice& one) { told += "!" + one.event + " "; });
    }

    TestScene scene;
    // Has to follow scene, which makes it.
    Figure& gravik = scene.Make<Figure>();
    std::string told;
};

}

TEST_F(FigureTest, GamesHearOfEachEndOnceAndInOrder) {
    gravik.Play("jump");
    const Task<> landed = gravik.Queue("land");
    // Stops 0.05 seconds before the end of the jump. The next stretch, as long as the landing,
    // therefore stops just as far before that one's end, and the 0.1 after it crosses it.
    scene.Play(gravik.Length("jump") - 0.05f);
    EXPECT_EQ(told, "");
    scene.Play(gravik.Length("land"));
    EXPECT_FALSE(landed.Done());
    scene.Play(0.1f);
    EXPECT_TRUE(landed.Succeeded());
    // The ended animation keeps its pose on the lowest track, and must not tell of its end again.
    scene.Play(2);
    EXPECT_EQ(told, "jump. !land land. ");
}

TEST_F(FigureTest, ALoopKeepsItsDelayAndSpeedAndGivesWayAtTheEndOfItsRound) {
    gravik.byHand = true;
    gravik.Play("walk", {.loop = true, .speed = 2, .delay = 1});
    // Moved by hand, the figure must ignore these seconds; otherwise the delay of 1 would be over
    // already.
    scene.Play(3);
    gravik.Advance(1.1f);
    EXPECT_EQ(told, "");
    gravik.Advance(0.3f);
    gravik.Queue("sit");
    gravik.Advance(0.38f);
    EXPECT_EQ(told, "!step !step walk. !step !step walk. ");
    EXPECT_EQ(gravik.Playing(), "sit");
    // After the delay 0.1 + 0.3 + 0.38 = 0.78 seconds are played. Two rounds at double speed take
    // 0.68 of them, and the remaining 0.1 goes to "sit" at normal speed. A delay repeated in each
    // round would leave nothing.
    EXPECT_NEAR(gravik.Track().Time(), 0.1f, 0.001f);
}

TEST_F(FigureTest, ItIsInItsFirstPoseAtOnce) {
    // No frame runs between this and the reading of the joint.
    gravik.Loop("walk");
    EXPECT_GT(std::abs(gravik.Joint("leg-near").WorldRotation()), 25);
}

TEST_F(FigureTest, NoSpeedHangsTheFrame) {
    // A round takes next to no time at this speed, so the frame ends only through the track's
    // limit on rounds.
    gravik.Play("walk", {.loop = true, .speed = 2e9});
    scene.Frame();
    EXPECT_THAT(told, HasSubstr("walk. "));
}

TEST_F(FigureTest, NobodyWaitsForEver) {
    const Task<> replaced = gravik.Play("jump");
    const Task<> dropped = gravik.Queue("land");
    const Task<> orphaned = gravik.Play("eat");
    // This one is over at once and leaves "eat" playing.
    EXPECT_TRUE(gravik.Play("fly away").Succeeded());
    scene.Frame();
    EXPECT_EQ(told, "jump/ land/ fly away. ");
    EXPECT_EQ(gravik.Playing(), "eat");
    gravik.object->Destroy();
    scene.Frame();
    // One was replaced, one dropped from the queue and one lost its object; each must end as not
    // succeeded, or code awaiting it would hang.
    for (const Task<>& task : {replaced, dropped, orphaned}) EXPECT_TRUE(task.Done() && !task.Succeeded());
}

TEST_F(FigureTest, LegsWalkOnWhileTheArmWavesAndAllStopsWithTime) {
    gravik.Loop("walk");
    scene.Play(0.5f);
    // On the higher track the wave takes over just what it mentions, so the legs must still swing
    // through their full range below.
    gravik.Play("wave", {.track = 1});
    std::vector<float> leg, arm;
    for (int frame = 0; frame < 60; ++frame) {
        scene.Frame();
        leg.push_back(gravik.Joint("leg-near").WorldRotation());
        arm.push_back(gravik.Joint("arm-far").WorldRotation());
    }
    EXPECT_LT(std::ranges::min(leg), -25);
    EXPECT_GT(std::ranges::max(leg), 25);
    EXPECT_GT(std::ranges::max(arm), 110);

    gravik.GetClock().scale = 0;
    scene.Play(0.3f);
    EXPECT_EQ(gravik.Joint("arm-far").WorldRotation(), arm.back());
}

TEST_F(FigureTest, JointsAreReadHeldAndRiddenInTheWorldsTerms) {
    gravik.object->position = {5, 1};
    gravik.object->scale = Vector::Both(2);
    gravik.flipX = true;
    FigureJoint leg = gravik.Joint("leg-near");
    // The hip lies 0.52 and 0.92 from the object, which at scale 2 is 0.26 and 0.46 in the
    // figure's own measure, with x flipped.
    EXPECT_LT(Distance(leg.WorldPosition(), {5.52f, 1.92f}), 0.001f);

    Object &boot = scene.top->Add("Boot"), &lure = scene.top->Add("Lure");
    leg.Carry(boot);
    leg.Follow(lure);
    leg.SetWorldRotation(30);
    gravik.Loop("walk");
    lure.MoveTo({-3, 2}, 1);
    scene.Play(0.5f);
    // The joint follows the lure and carries the boot, so the boot must arrive where the lure is,
    // while its rotation stays held at 30 in spite of the walk.
    EXPECT_LT(Distance(boot.position, lure.position), 0.001f);
    EXPECT_NEAR(boot.rotation, 30, 0.01f);

    leg.LetGo();
    scene.Frame();
    EXPECT_LT(Distance(boot.position, {5.52f, 1.92f}), 0.6f); // back at the walking hip
}

TEST_F(FigureTest, AJointThatOutlivesItsFileStandsAtTheObject) {
    FigureJoint head = gravik.Joint("head");
    gravik.SetFile(nullptr);
    ASSERT_FALSE(head);
    // Must have no effect: the joint then reads as the object's own place, here the origin.
    head.SetWorldPosition({1, 1});
    EXPECT_EQ(head.WorldPosition(), Vector{});
}

TEST_F(FigureTest, SkinsCombineAndMasksActOnIt) {
    scene.Load(R"({ "children": [
        { "name": "Camera", "Camera": { "background": "#000000" } },
        { "name": "Mask", "at": [0, 1], "scale": 0.5, "SpriteMask": { "sprite": "white" } } ] })");
    const auto colorAt = [&](Vector at) { return scene.Get<Screen>().ColorAt(Camera::Main()->WorldToScreen(at)); };
    const Vector helmet = gravik.Joint("hat").WorldPosition() + Vector{0.45f, 0.3f};
    // Shows that the colour found next comes from the skins.
    EXPECT_NE(colorAt(helmet), Color::Hex(0xFFD047));
    gravik.SetSkins({"miner", "plain"});
    EXPECT_EQ(colorAt(helmet), Color::Hex(0xFFD047));

    gravik.masked = Masked::Inside;
    // The helmet lies outside the mask, so the camera's black background shows there, while the
    // figure still appears at the mask's middle.
    EXPECT_EQ(colorAt(helmet), Color::Hex(0x000000));
    EXPECT_NE(colorAt({0, 1}), Color::Hex(0x000000));
}

TEST_F(FigureTest, AWholeFileKeepsTheLooksThatItsHeadGives) {
    const TemporaryFolder folder;
    ASSERT_TRUE(WriteFile(folder / "ball.json", R"({ "parts": { "ball.svg": {} } })"));
    // The circle covers the whole view and has no colour itself, so the pixel is right only if the
    // fill of the svg element reaches it.
    ASSERT_TRUE(WriteFile(folder / "ball.svg", R"(<svg id="ball" viewBox="0 0 9 9" fill="#FFD047"><circle r="90"/></svg>)"));
    scene.Make<Camera>();
    gravik.SetFile(scene.OpenScope(folder.Path()).resources.Load<FigureFile>("ball"));
    EXPECT_EQ(scene.Get<Screen>().ColorAt(scene.screenSize / 2), Color::Hex(0xFFD047));
}

TEST_F(FigureTest, WrongNamesAreFaultsThatNameTheFile) {
    const std::pair<std::string, std::string> cases[] = {
        {R"("pose": {})", "no setting 'pose'"},
        {R"("poses": { "up": { "wing": 3 } })", "'poses.up': no part 'wing'"},
        {R"("poses": { "up": { "body": { "twist": 3 } } })", "no 'twist'"},
        {R"("animations": { "hop": "stand, up 0.2" })", "'animations.hop': no pose 'up'"},
        {R"("animations": { "hop": "(stand 0.2) twice" })", "a repeat is written"},
        {R"("animations": { "hop": "(((((stand 0.2) x99) x99) x99) x99) x99" })", "too long"},
        {R"("skins": { "red": { "cap": "" } })", "shows 'cap'"},
        {R"("wobble": { "body": { "y": 2, "every": 0 } })", "above 0"},
    };
    for (const auto& [section, fault] : cases) {
        // Each section is the sole mistake in its file, and ElementsAre demands exactly one fault
        // for it.
        FigureData::Parse(*JsonFile::Parse("figures/frog", R"({ "parts": { "body": {} }, )" + section + "}"));
        EXPECT_THAT(scene.TakeFaults(), ElementsAre(AllOf(HasSubstr("figures/frog: "), HasSubstr(fault))));
    }
    scene.Load(R"({ "Figure": { "file": "figures/gravik", "animation": "fly", "skins": ["diver"] } })");
    EXPECT_THAT(scene.TakeFaults(), ElementsAre(HasSubstr("no skin 'diver'"), HasSubstr("no animation 'fly'")));
}
