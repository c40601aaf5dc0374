/*
 * Loads small scenes written as JSON and checks the scenery components by what they leave behind:
 * colours, positions, orders, texts and sounds played. The fixture registers the types first,
 * since the scenes name them. A test then calls methods or lets time pass with Play, PlayUntil or
 * Frame, and compares. Several waits rest on default times of the components, so a changed default
 * can shift a result.
 */
#include "engine/figures/Figure.h"
#include "engine/text/Text.h"
#include "games/shared/lessons/SpriteHighlight.h"
#include "games/shared/scenery/Decorations.h"
#include "games/shared/scenery/Garland.h"
#include "games/shared/scenery/InteractiveEffects.h"
#include "games/shared/scenery/Landscape.h"
#include "games/shared/scenery/RenderSorting.h"
#include "games/shared/scenery/SceneryComponents.h"
#include "games/shared/scenery/Surfaces.h"
#include "games/shared/scenery/Timing.h"
#include "games/shared/scenery/TintController.h"
#include "games/shared/testing/SharedScene.h"

using namespace engine;
using namespace shared;

namespace {

struct Scenery : SharedScene {
    Scenery() { AddSceneryComponents(game.components); }
    // Gives a reference to the drawable's own colour, not a copy.
    Color& ColorOf(std::string_view path) const { return Get<Drawable>(path).color; }
};

}

TEST_F(Scenery, ATintAndAGlowComeBackToTheirOwnColours) {
    Load(R"({ "name": "Hill", "SpriteRenderer": { "color": [1, 0.5, 0, 0.5] }, "TintController": { "targets": ["."] } },
            { "name": "Glow", "SpriteRenderer": {}, "SpriteHighlight": { "fadeOutColor": [1, 1, 1, 0.25], "tweenTime": 1 } })");
    auto& tint = Get<TintController>("Hill");
    // The share is clamped to 1, so the factor is the full tint, (0.5, 0.5, 0.5, 1): red goes from
    // 1 to 0.5, green from 0.5 to 0.25, and alpha stays at 0.5.
    tint.Tint(7);
    // The drawable is tinted by now. Were it noted a second time, its darkened colour would pass
    // for its own, and the last check would find (0.5, 0.25, 0, 0.5).
    tint.ParseMaterials();
    EXPECT_EQ(ColorOf("Hill"), (Color{0.5f, 0.25f, 0, 0.5f}));
    tint.Highlight();

    auto& glow = Get<SpriteHighlight>("Glow");
    glow.SetHighlightColor({1, 0, 0});
    EXPECT_EQ(ColorOf("Glow"), (Color{1, 0, 0, 0.25f}));
    glow.Highlight();
    game.Play(3.05f);
    EXPECT_GT(ColorOf("Glow").a, 0.9f);
    glow.StopHighlight();
    game.Play(3);
    EXPECT_EQ(ColorOf("Glow"), (Color{1, 0, 0, 0}));
    // The highlight takes 1 second by default and has long ended, so the factor is back at white.
    EXPECT_EQ(ColorOf("Hill"), (Color{1, 0.5f, 0, 0.5f}));
}

TEST_F(Scenery, AFlockSendsOnlyFreeBirdsAlongItsShiftedBand) {
    Load(R"({ "name": "Flock", "InteractiveEffectController": { "infos": [["."]] },
              "InteractiveEffectSequencer": { "delay": 1, "speed": 20, "maxSpawnObjects": 1, "startX": 0, "endX": 10 },
              "children": [{ "name": "A", "SequencerObject": {} }, { "name": "B", "SequencerObject": {} }] })");
    auto& flock = Get<InteractiveEffectSequencer>("Flock");
    for (int level = 0; level < 2; ++level) flock.SetBoundOffset(20);
    game.Play(3);
    EXPECT_EQ(flock.GetFreeObjectCount(), 0);
    EXPECT_NEAR(At("Flock/A").position.x, 6, 0.1);
    EXPECT_NEAR(At("Flock/B").position.x, 44, 0.1);
}

TEST_F(Scenery, AGarlandsBulbsDifferUntilATouchMakesThemOne) {
    Load(R"({ "name": "Garland", "GarlandSystem": { "BulbInfos": [{}, {}, {}] }, "TouchArea": { "radius": 1 },
              "InteractiveGarland": { "garlandSystem": "." }, "InteractiveSound": { "sounds": ["click"] },
              "children": [{ "name": "A", "GarlandBulb": {} }, { "name": "B", "GarlandBulb": {} }] })");
    // References, so that each later read sees the bulbs' present schemes, while `before` below
    // holds copies.
    const int &a = Get<GarlandBulb>("Garland/A").scheme, &b = Get<GarlandBulb>("Garland/B").scheme;
    for (int change = 0; change < 20; ++change) {
        const std::pair before{a, b};
        ASSERT_TRUE(game.PlayUntil([&] { return a != before.first; }, 1.1f));
        // Both bulbs must have changed by the time the first one has, and they must still differ
        // from each other.
        EXPECT_TRUE(b != before.second && b != a);
    }
    // Two taps in a row, yet the click may be heard only once.
    for (int tap = 0; tap < 2; ++tap) game.Tap(At("Garland"));
    game.Play(3);
    EXPECT_EQ(a, b);
    EXPECT_EQ(TimesPlayed("click"), 1);
}

TEST_F(Scenery, ShadowsFollowTheSunThroughTheDayAndOutliveASecondOne) {
    Load(R"({ "name": "Sun", "Sun": {} }, { "name": "Second", "Sun": {} }, { "name": "Shadow", "Shadow2D": {} },
            { "name": "Sky", "SpriteRenderer": {}, "DayTimeViewer": { "sky": ["."], "sun": "../Sun", "states": [
                { "sunPosition": [0, 4] }, { "sunPosition": [-20, 0], "skyColor": "#000000" }] } })");
    // Moves the mesh's first corner half a unit to the right, to compare one point instead of a
    // whole outline.
    const auto farEnd = [&] { return Get<Shadow2D>("Shadow").mesh.corners[0].at + Vector{0.5f, 0}; };
    auto& day = Get<DayTimeViewer>("Sky");
    day.SetTime(1);
    game.Play(2.5f);
    // White turns to black, so 0.5 means that the change is half done after 2.5 seconds.
    EXPECT_NEAR(ColorOf("Sky").r, 0.5, 0.02);
    day.SetTimeInstantly(0.5f);
    game.Play(1);
    EXPECT_LT(Distance(farEnd(), {0, -1}), 0.01f);
    // The shadow has to go on following the first sun when the other is gone.
    At("Second").Destroy();
    day.SetTime(1);
    game.Play(6);
    EXPECT_LT(Distance(farEnd(), Vector{1.4f, -1}.Direction() / 0.75f), 0.01f);
}

TEST_F(Scenery, SortingFollowsItsParentAndNeverDrifts) {
    Load(R"({ "name": "Alone", "SpriteRenderer": { "order": 4 }, "RenderSorting": { "sortingOrderOffset": 1 } },
            { "name": "Top", "RenderSortingValues": { "sortingOrder": 10, "sortingOrderOffset": 5 }, "children": [
                { "name": "A", "SpriteRenderer": {}, "RenderSorting": { "sortingOrderOffset": 2 }, "children": [
                    { "name": "B", "SpriteRenderer": {}, "RenderSorting": { "sortingOrderOffset": -1 } }] }] })");
    // Switching off and on must not add the offset again: the order is 4 + 1 = 5 however often
    // this happens.
    for (const bool on : {false, true, false, true}) At("Alone").SetActive(on);
    // Top now gives 20 + 5 = 25, A adds 2 and has 27, B takes 1 away and has 26. One frame is
    // enough for both, since each RenderSorting brings the one above it up to date first.
    Get<RenderSortingValues>("Top").sortingOrder = 20;
    game.Frame();
    for (const auto& [path, order] : {std::pair{"Alone", 5}, {"Top/A", 27}, {"Top/A/B", 26}})
        EXPECT_EQ(Get<Drawable>(path).order, order) << path;
}

TEST_F(Scenery, WaterScrollsForItsTimeAndAMeshWavesWithinItsHeight) {
    Load(R"({ "name": "Water", "SpriteRenderer": {}, "WaterManager": {} },
            { "name": "Waves", "MeshRenderer": { "mesh": { "corners": [{ "at": [0.3, 5] }] } }, "PerlinAnimateMesh": {} })");
    // A speed of 2 for 1 second, divided by -10, scrolls by -0.2. As it stops at the end, the
    // frames that follow change nothing.
    Get<WaterManager>("Water").ChangeWaterValues({{{.value = 2}}}, 1, true);
    // Starts at the corner's height at rest and grows with each place it reaches. Only the heights
    // are checked.
    Box reached{{0, 5}, {0, 5}};
    for (int frame = 0; frame < 600; ++frame) {
        game.Frame();
        reached = reached.With(Get<MeshRenderer>("Waves").mesh.corners[0].at);
    }
    EXPECT_NEAR(Get<Drawable>("Water").material->values.Find("_Offset")->x, -0.2, 0.01);
    // Noise from 0 to 1, less 0.5 and times the height of 2, moves the corner by at most 1 around
    // 5. The last condition makes sure that it moves at all.
    EXPECT_TRUE(reached.min.y >= 4 && reached.max.y <= 6 && reached.Size().y > 0.4f);
}

TEST_F(Scenery, CountdownsFadesAndCutScenesEndOnce) {
    Load(R"({ "name": "Clock", "Text": {}, "TextTimer": {}, "Fader": {} }, { "name": "Brief", "DestroyAfterTime": {} },
            { "name": "End", "DisableChecker": {} }, { "name": "Film", "CutSceneManager": { "cutSceneEndChecker": "../End" },
              "Animator": { "graph": { "clips": { "TestCameraFlight": { "tracks": { ".:at.x": [[0, 0], [2, 8]] } } } } } })");
    Get<TextTimer>("Clock").Init(62);
    Get<TextTimer>("Clock").Run();
    // Show follows at once and stops the tween of Hide, so that the text must end up visible.
    Get<Fader>("Clock").Hide();
    Get<Fader>("Clock").Show();
    auto& film = Get<CutSceneManager>("Film");
    std::string ended;
    // The next call takes over before this one ends, so "replaced" must not turn up in the result.
    film.PlayCutScene(CutSceneType::TestCameraFlight, [&] { ended += "replaced"; });
    film.PlayCutScene(CutSceneType::TestCameraFlight, [&] { ended += "whole"; });
    // Long enough for three whole seconds of the countdown, 62 to 59, for the 2 second clip and
    // for Brief, whose timer is set to 1 second.
    game.Play(3.2f);
    EXPECT_EQ(Get<Text>("Clock").text, "00:59");
    EXPECT_EQ(ColorOf("Clock").a, 1);
    EXPECT_FALSE(scene->At("Brief"));
    EXPECT_EQ(At("Film").position.x, 8);
    film.PlayCutScene(CutSceneType::TestCameraFlight, [&] { ended += " stopped"; });
    game.Play(1);
    // The second stop finds nothing playing and must not run the callback again.
    for (int times = 0; times < 2; ++times) film.StopCurrentCutScene();
    game.Play(3);
    EXPECT_EQ(ended, "whole stopped");
    // Stopped after 1 of 2 seconds, halfway to 8, and the film stays there while 3 more seconds
    // pass.
    EXPECT_NEAR(At("Film").position.x, 4, 0.5);
    film.PlayCutScene(CutSceneType::TestCameraFlight, [&] { ended = "early"; });
    // Switching the checker off ends the film after about a frame, well before its 2 seconds are
    // over.
    At("End").SetActive(false);
    game.Play(0.2f);
    EXPECT_EQ(ended, "early");
}

TEST_F(Scenery, AnAnimatorsStatesDriveAFigureAndEndTheirObject) {
    Load(R"({ "name": "Host", "AnimatorCalls": {}, "Animator": { "graph": { "start": "wave", "floats": { "Mood": 0 },
                "clips": { "wave": { "length": 4 } },
                "states": { "wave": { "enter": [["PlayFigure", { "path": "Guest", "delay": [0.5, 0.5], "disableWhenFinished": true }],
                                                ["RandomizeParameter", { "name": "Mood", "min": 1.6, "max": 2.4, "whole": true }]],
                                      "transitions": [{ "to": "Over" }] },
                            "Over": { "enter": [["PlaySfx", "click"], "DestroyObject"] } } } },
              "children": [{ "name": "Guest", "active": false, "Figure": { "file": "figures/gravik" } }] })");
    game.Play(1.9f);
    EXPECT_EQ(Get<Figure>("Host/Guest").Playing(), "wave");
    // The value is drawn between 1.6 and 2.4 but has to be whole, which leaves 2 whatever chance
    // says.
    EXPECT_EQ(Get<Animator>("Host").GetFloat("Mood"), 2);
    game.Play(1);
    // 2.9 seconds in, the guest has finished and is switched off, while its host is still in its
    // state of 4 seconds.
    EXPECT_FALSE(At("Host/Guest").Active());
    game.Play(2);
    // After 4.9 seconds that state is over, and entering the next one has played the click and
    // removed the host.
    EXPECT_FALSE(scene->At("Host"));
    EXPECT_EQ(TimesPlayed("click"), 1);
}
