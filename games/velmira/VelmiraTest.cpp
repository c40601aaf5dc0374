/*
 * Plays the building map as a child would, by taps and waiting, and checks what reaches the host:
 * saved progress, events and launch parameters. A launch ends the visit, so the tests that go on
 * after a level return to the map with a result and start again.
 */
#include "games/shared/maps/Velmira.h"
#include "engine/base/Strings.h"
#include "engine/drawing/SpriteRenderer.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/testing/GameTest.h"
#include "games/velmira/BuildAnchor.h"
#include "games/velmira/GameManager.h"
#include "games/velmira/Games.h"

using namespace engine;
using namespace velmira;
using testing::ElementsAre;

namespace {

struct BuildingMap : shared::GameTest {
    BuildingMap() : GameTest(Games().front()) {}

    void Start() {
        host->Start();
        // Gives the map time to load, and a building just won time to appear.
        game.Play(2);
    }
    BuildAnchor& Place(int index) const { return *game.Find<GameManager>()->places[index]; }
    std::string StandsOn(int index) const {
        return Place(index).object->At("Ground/Building")->Get<SpriteRenderer>().sprite.Name();
    }
    void Tap(const Object& object) {
        game.Tap(object);
        // A second is longer than the window's fade of 0.45, during which taps are locked.
        game.Play(1);
    }
    // Answers the launch's parameters.
    Json Choose(int place) {
        Tap(*Place(place).object);
        Tap(At("Window/Option1"));
        EXPECT_TRUE(game.PlayUntil([&] { return Left(); }, 3));
        return host->messages.back()["gameParams"];
    }
    // "PointStart 200": each with its checkpoint, if it has one.
    std::vector<std::string> Events() const {
        std::vector<std::string> events;
        for (const Json& message : host->messages)
            if (message.Find("eventName"))
                events.push_back(Trim(message["eventName"].AsText() + " " +
                                      (*Json::Parse(message["parameters"].AsText()))["CheckPoint"].Plain()));
        return events;
    }
    Json Owned() const { return host->Progress()["mapState"]["OwnedBuildings"]; }
};

}

// Follows one place through a lost level and two won ones. The win after the loss builds for the
// first time, the next replaces that building.
TEST_F(BuildingMap, FromTheIntroToABuildingAndAnotherInItsPlace) {
    Start();
    // The exact list of events further down has a single PointStart, so this tap must not count as
    // one.
    Tap(*Place(0).object); // the comic lies over it
    EXPECT_EQ(host->properties["Screen"], "Intro");
    ASSERT_TRUE(game.PlayUntil([&] { return host->Progress()["introPlayed"].AsBool(); }, 30));
    // The fourth line is the comic's last, so the story was told to its end.
    EXPECT_EQ(TimesPlayed("comix_4"), 1);
    game.Play(1);
    EXPECT_EQ(TimesPlayed("tutorial"), 1);
    EXPECT_TRUE(game.Find<shared::Hand>()->Shown());

    const Json launch = Choose(0);
    const std::string first = host->Progress()["expectedGameCompletion"]["building"].AsText();
    EXPECT_EQ(launch.Compact(),
              R"({"difficulty":"easy","gamer":"Child","gameMapLevel":1,"params":[{"velmira":true},{"building":")" + first +
                  R"("},{"zone":"green"}]})");
    EXPECT_THAT(Events(), ElementsAre("GameStart 100", "PointStart 200", "ObjectSelected", "LevelStart 300"));

    ReturnToMap(false);
    Start();
    // A lost level builds nothing and does not move the level on, hence level 1 again.
    EXPECT_EQ(StandsOn(0), "");
    EXPECT_EQ(Choose(0)["gameMapLevel"], 1);
    // The session goes on without a new GameStart: its second PointStart carries 500, and
    // checkpoint 300 has been used up.
    EXPECT_THAT(Events(), ElementsAre("PointStart 500", "ObjectSelected", "LevelStart"));

    // The number is the level expected after the win: winning 1 leads to 2, winning 2 leads to 3.
    for (const int level : {2, 3}) {
        const std::string building = host->Progress()["expectedGameCompletion"]["building"].AsText();
        ReturnToMap(true);
        Start();
        // Exactly one name, also after the second win, as the new building takes the old one's
        // entry.
        EXPECT_EQ(Owned(), Json(Json::List{building}));
        EXPECT_EQ(StandsOn(0), building + "_main");
        EXPECT_THAT(Events(), ElementsAre(level == 2 ? "PointEnd 400" : "PointEnd"));
        EXPECT_THAT(Place(0).Offers(), testing::Not(testing::Contains(building)));
        EXPECT_EQ(Choose(0)["gameMapLevel"], level);
    }
    // Two wins with three blows each.
    EXPECT_EQ(TimesPlayed("hit"), 6);
}

TEST_F(BuildingMap, AWinWithoutASavedLaunchOrWithAStrangeNameBuildsNothing) {
    // With null there is no launch to take the building from; the other name is on no place's
    // list.
    for (const std::string launch : {"null", R"({ "building": "../../sounds/x", "level": 4, "zone": "../x" })"}) {
        host->SetProgress(
            R"({ "introPlayed": true, "mapState": { "OwnedBuildings": ["GREEN_MILL"] }, "expectedGameCompletion": )" + launch +
            "}");
        ReturnToMap(true);
        Start();
        EXPECT_EQ(Owned(), Json(Json::List{"GREEN_MILL"}));
        // The state keeps the capitals it was saved with, while the picture is loaded by the
        // place's own spelling.
        EXPECT_EQ(StandsOn(0), "green_mill_main");
    }
}

TEST_F(BuildingMap, TheWindowOffersWhatThereIsAndClosesWithoutAChoice) {
    // One completed level switches the onboarding off, so the hand seen below comes from the idle
    // hint.
    host->SetProgress(R"({ "introPlayed": true, "levelsCompleted": 1, "mapState": { "OwnedBuildings": ["green_mill"] } })");
    Start();
    // The sole building already stands there, so there is nothing to offer and the window stays
    // closed.
    Place(0).buildings = {"green_mill"};
    Tap(*Place(0).object);
    EXPECT_FALSE(At("Window").Active());

    Place(0).buildings.push_back("green_tower");
    // Tapped through the game itself, without the second that the helper waits, so the next tap
    // falls into the fade.
    game.Tap(*Place(0).object);
    Tap(At("Window/Option1")); // too soon
    EXPECT_FALSE(At("Window/Option2").Active());
    EXPECT_TRUE(game.PlayUntil([&] { return game.Find<shared::Hand>()->Shown(); }, 4.1f));
    const Vector close = game.ScreenPointOf(At("Window/Close"));
    // The taps after the first must not open a place: the events at the end hold just the two
    // PointStarts of the taps on place 0.
    for (const float gap : {0.5f, 0.5f, 1.f}) { // places lie below
        game.Tap(close);
        game.Play(gap);
    }
    EXPECT_FALSE(At("Window").Active());
    EXPECT_EQ(host->properties["Screen"], "Map");

    PressBack();
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.exit_game"));
    EXPECT_THAT(Events(), ElementsAre("GameStart 100", "PointStart 200", "PointStart 500", "GameEnd 600", "Exit 600"));
}

TEST_F(BuildingMap, EveryPlaceHasThreeBuildingsOfItsOwnAndAHeroWhoSpeaks) {
    host->SetProgress(R"({ "introPlayed": true })");
    Start();
    std::set<std::string> names;
    for (const Ref<BuildAnchor>& place : game.Find<GameManager>()->places) {
        // Three are needed for two offers once one of them stands.
        EXPECT_GE(place->buildings.size(), 3u);
        for (const std::string& name : place->buildings) {
            // A name listed by two places would be built on both, since a win goes to each place
            // that can build it.
            EXPECT_TRUE(names.insert(name).second) << name;
            EXPECT_TRUE(shared::LoadBuildingMain(host->scope->resources, name, place->zone)) << name;
        }
        Tap(*place->object);
        game.Play(0.5f);
        ASSERT_TRUE(At("Window").Active()) << place->object->name;
        Tap(At("Window/Close"));
    }
}

TEST_F(BuildingMap, ATesterSkipsTheIntro) {
    host->record.Set("dev", true);
    Start();
    Tap(At("QAButtons(Clone)/QA"));
    Tap(At("QAButtons(Clone)/Panel/Row/Skip intro"));
    // Skipping ends the wait for the story, after which the intro is saved as played, just as if
    // it had been watched.
    EXPECT_TRUE(host->Progress()["introPlayed"].AsBool());
    Tap(At("QAButtons(Clone)/Panel/Row/Reset"));
    EXPECT_FALSE(host->Progress()["introPlayed"].AsBool());
    // Reset also builds the map anew, so the intro starts again within the same visit.
    EXPECT_TRUE(At("Intro").Active());
}

TEST(BuildingLevels, GoRoundFromTheSecond) {
    // Covers a fresh start, the last step forward, the jump back to 2 and a negative number.
    for (const auto [last, next] : {std::pair(0, 1), {60, 61}, {61, 2}, {-5, 1}})
        EXPECT_EQ(MapProgressData{.LastCompletedLevel = last}.NextLevel(63), next);
}
