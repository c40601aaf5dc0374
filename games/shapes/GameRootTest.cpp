/*
 * Plays whole visits through a test host: taps, drags and back presses go in, and scenes, sounds,
 * reported events and stored progress are checked. The fixture finds ropes and houses in the
 * running scenes, and BuildHouse solves a level phase by phase. AwaitScene has to come before such
 * actions, since they look up objects that exist once the scene is loaded.
 */
#include "common/widgets/Iris.h"
#include "engine/sound/Mixer.h"
#include "games/shapes/Games.h"
#include "games/shapes/level/LevelForm.h"
#include "games/shapes/level/RopeShape.h"
#include "games/shapes/map/MapItem.h"
#include "games/shapes/map/MapWalker.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/testing/GameTest.h"
#include "games/shared/tuning/DeveloperButtons.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shapes;
using testing::ElementsAre;

namespace {

struct VillageVisit : shared::GameTest {
    VillageVisit() : GameTest(Games().front()) {}

    void StartFromGameMap(int level) {
        AskForMapLevel(level);
        host->Start();
    }
    void AwaitScene(bool map) {
        // A scene counts as the map if it holds a MapItem; the iris must be open as well, or a
        // covered scene would pass.
        ASSERT_TRUE(
            game.PlayUntil([&] { return !game.Find<common::Iris>()->Closed() && bool(game.Find<MapItem>()) == map; }, 15));
        game.Play(2);
    }
    Ref<RopeShape> Rope(bool fitting) {
        // A rope without a shape is passed over; a shape whose rope has no slot fits no outline.
        for (const Ref<RopeShape>& rope : game.FindAll<RopeShape>())
            if (rope->shape && bool(rope->slot) == fitting) return rope;
        return nullptr;
    }
    // The back button and the houses that count.
    void ExpectFreeCorners() {
        // Both limits are world x positions: shapes keep more than 0.7 right of the button and 0.6
        // left of the mark.
        const float back = shared::Visit::Of(*host->scope).BackButtonPlace().x, houses = At("Mark").position.x;
        for (const Ref<RopeShape>& rope : game.FindAll<RopeShape>()) {
            if (!rope->shape) continue;
            const Box shape = rope->shape->Bounds();
            EXPECT_GT(rope->shape->object->ToWorld(shape.min).x, back + 0.7f);
            EXPECT_LT(rope->shape->object->ToWorld(shape.max).x, houses - 0.6f);
        }
    }
    void TapAllThatFit() {
        // The rope is looked up anew after a tap, since a shape that has gone to its place no
        // longer hangs there. Six taps without clearing the row fail the test instead of looping
        // for ever.
        for (int taps = 0; Rope(true); ++taps) {
            ASSERT_LT(taps, 6) << "a shape cannot be reached";
            game.Tap(*Rope(true)->shape->object);
        }
    }
    // Until the moment when the last shape sits.
    void BuildHouse() {
        const auto phases = game.Find<LevelForm>()->Phases();
        for (const Ref<PhaseContainer>& phase : phases) {
            ExpectFreeCorners();
            TapAllThatFit();
            ASSERT_TRUE(game.PlayUntil([&] { return phase->Completed(); }, 3));
            // Time for the next row, left out after the last phase so that the caller can act at
            // once.
            if (phase != phases.back()) game.Play(2.5f);
        }
    }
    MapItemStatus Status(int house) { return At("Houses/House_" + std::to_string(house)).Get<MapItem>().Status(); }
    std::string ToldGameMap() {
        game.PlayUntil([&] { return Left(); }, 10);
        return host->messages.back()["success"].Plain();
    }
};

}

TEST_F(VillageVisit, TheFirstVisitBeginsInAHouseAndEndsOnTheMap) {
    host->Start();
    AwaitScene(false);
    game.Tap(*Rope(false)->shape->object);
    EXPECT_FALSE(Rope(false));
    // The hand waits 7 seconds by default, so 7.5 leaves a small margin.
    EXPECT_TRUE(game.PlayUntil([&] { return game.Find<shared::Hand>()->Shown(); }, 7.5f));
    BuildHouse();
    EXPECT_EQ(host->Progress()["levels"].Compact(), R"([{"idx":1,"plays":1}])");

    AwaitScene(true);
    EXPECT_EQ(Status(1), MapItemStatus::JustPlayed);
    EXPECT_EQ(TimesPlayed("ruzirirurevo_first_start"), 1);
    EXPECT_EQ(host->Progress()["firstGameLaunch"], false);
    PressBack();
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_without_catalog_btn"));
    // The first map start comes from the map that is loaded before the first house and skipped,
    // the last from the one shown after the win.
    EXPECT_THAT(host->Events(), ElementsAre("GameMetaScreenStart", "GameStart", "Achieved 200", "Achieved 300", "Achieved 400",
                                            "GameEnd", "Victory", "GameMetaScreenStart"));
    EXPECT_EQ(host->properties["LaunchedFrom"], "catalog");
    EXPECT_EQ(host->properties["GameMetaScreenIterationNum"], 1);
}

TEST_F(VillageVisit, EveryHouseCanBeBuiltAndWalkersReachTheNext) {
    game.screenSize = {1024, 768};
    host->record.Set("language", "rus");
    host->Start();
    for (int house = 1; house <= 12; ++house) {
        SCOPED_TRACE(house);
        AwaitScene(false);
        BuildHouse();
        AwaitScene(true);
        game.Play(1.2f);
        if (house == 12) break;
        const Object& next = At("Houses/House_" + std::to_string(house + 1));
        const auto walkers = game.FindAll<MapWalker>();
        ASSERT_EQ(walkers.size(), 3u);
        ASSERT_TRUE(
            game.PlayUntil([&] { return Distance(walkers[0]->object->WorldPosition(), next.ToWorld({0, -2.5f})) < 0.2f; }));
        game.Tap(next);
        game.Tap(next);
    }
    EXPECT_EQ(host->Progress()["levels"].Items().size(), 12u);
    EXPECT_EQ(host->Progress()["fullCycles"], 1);
    EXPECT_EQ(host->Progress()["lastUnlockedSector"], 2);
    EXPECT_EQ(host->properties["GameLoop"], 11);
    EXPECT_EQ(host->properties["AllLevelsCompleted"], true);
    // Sectors 1 and 2 open once each; the sum leaves it free which recording is heard.
    EXPECT_EQ(TimesPlayed("ruzirirurevo_open_new_1") + TimesPlayed("ruzirirurevo_open_new_3"), 2);

    // Clears the count, so that the 6 below covers the return visits alone.
    game.Get<Mixer>().ForgetPlayed();
    for (int visit = 0; visit < 6; ++visit) {
        ComeAgain();
        host->Start();
        AwaitScene(true);
    }
    EXPECT_EQ(TimesPlayed("ruzirirurevo_start_map_1"), 6) << "nobody waits for a new house any more";
}

TEST_F(VillageVisit, ADragOpensNothingNorDoesAHouseInTheFogNorOneTappedJustBeforeBack) {
    // Houses 1 and 2 are built, so 3 can be opened and 4 is still locked.
    host->SetProgress(R"({ "lastPlayedLevelIdx": 2, "levels": [{ "idx": 1 }, { "idx": 2 }] })");
    host->Start();
    AwaitScene(true);
    const Vector third = game.ScreenPointOf(At("Houses/House_3"));
    game.Drag(third, third - Vector{500, 0});
    game.Tap(At("Houses/House_4"));
    game.Play(1);
    game.Tap(At("Houses/House_3"));
    // Back follows the tap at once and wins: LevelTap is reported, yet no GameStart.
    PressBack();
    game.Play(2);
    EXPECT_EQ(TimesPlayed("mapItemTapDisabled"), 1);
    EXPECT_THAT(host->Events(), ElementsAre("GameMetaScreenStart", "LevelTap"));
    EXPECT_TRUE(Left());
}

TEST_F(VillageVisit, ARowThatIsPulledUpTakesNoTap) {
    host->Start();
    AwaitScene(false);
    TapAllThatFit();
    // The row is finished but its unneeded shape still hangs; a tap on it must leave it on the
    // rope.
    game.Play(1.1f);
    const Ref<RopeShape> leaving = Rope(false);
    game.Tap(*leaving->shape->object);
    EXPECT_TRUE(leaving->shape);
}

TEST_F(VillageVisit, TheGameMapHearsOfAWinAlsoAfterBackDuringTheCelebration) {
    StartFromGameMap(5);
    AwaitScene(false);
    PressBack();
    EXPECT_EQ(ToldGameMap(), "false");
    EXPECT_EQ(host->Events().back(), "ExitToGameMetaScreen");

    ComeAgain();
    // The request for level 5 stays from the first start, as the stored progress shows.
    host->Start();
    AwaitScene(false);
    BuildHouse();
    PressBack();
    EXPECT_EQ(ToldGameMap(), "true");
    EXPECT_EQ(host->Progress()["lastPlayedLevelIdx"], 5);

    // Neither number is a house, so a random one is played, and it still counts as a win.
    for (const int noSuchLevel : {0, 40}) {
        ComeAgain();
        StartFromGameMap(noSuchLevel);
        AwaitScene(false);
        BuildHouse();
        EXPECT_EQ(ToldGameMap(), "true");
    }
}

TEST_F(VillageVisit, ADeveloperUnlocksTheNextHouseOrBeginsAnew) {
    host->record.Set("dev", true);
    host->SetProgress(R"({ "lastPlayedLevelIdx": 1, "levels": [{ "idx": 1 }] })");
    host->Start();
    AwaitScene(true);
    game.Tap(*game.Find<shared::DeveloperButtons>()->object->At("UnlockNext"));
    AwaitScene(true);
    EXPECT_EQ(Status(2), MapItemStatus::JustPlayed);
    game.Tap(*game.Find<shared::DeveloperButtons>()->object->At("ResetProgress"));
    // The reset sets the last played level back to -1, which leads into a house without showing
    // the map.
    AwaitScene(false);
    EXPECT_EQ(host->Progress()["levels"].Compact(), "[]");
}
