#include "engine/base/Strings.h"
#include "games/constructor/GameLoop.h"
#include "games/constructor/Games.h"
#include "games/constructor/MapController.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/testing/FireflyTest.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace constructor;
using namespace shared;
using testing::ElementsAre;

namespace {

struct IslandVisit : FireflyTest {
    IslandVisit() : FireflyTest(Games().front()) {}

    void AwaitMap() {
        ASSERT_TRUE(game.PlayUntil([&] { return bool(game.Find<MapController>()); }, 15));
        game.Play(1);
    }
    void TapIsland(int level) { game.Tap(*game.FindAll<MapIsland>()[level]->object); }
    void Open(int level) {
        AwaitMap();
        TapIsland(level);
        ASSERT_TRUE(game.PlayUntil([&] { return bool(game.Find<GameLoop>()); }, 2));
        game.Play(0.7f);
    }
    void StartAt(int level) {
        host->SetProgress(Format(R"({{"LastLevelId":{0}}})", level));
        host->Start();
        Open(level);
    }
    Firefly& Fly(const std::string& color) {
        for (const Ref<Firefly>& fly : Wandering())
            if (fly->ColorName() == color) return *fly;
        throw std::runtime_error("no " + color + " firefly is out");
    }
    Vector SlotFor(const std::string& color) { return Board().FreeSlotsFor(color).at(0)->object->WorldPosition(); }
    Vector Mushroom() { return At("Mushroom/Middle").WorldPosition(); }
    // As a child who follows the hints.
    void Solve() {
        for (int move = 0; move < 80 && Board().UnlitParts() > 0; ++move) {
            Firefly& fly = *Wandering().at(0);
            Carry(fly, Board().FreeSlotsFor(fly.ColorName()).empty() ? Mushroom() : SlotFor(fly.ColorName()));
            if (Board().UnlitParts() > 0) game.Play(1.2f);
        }
        ASSERT_EQ(Board().UnlitParts(), 0);
    }
};

}

TEST_F(IslandVisit, AFirstVisitIsTaughtLitSavedAndCounted) {
    host->Start();
    AwaitMap();
    TapIsland(1);
    EXPECT_EQ(TimesPlayed("LevelTapDisable"), 1);
    Open(0);
    EXPECT_EQ(TimesPlayed("constr_tutor_01"), 1);
    EXPECT_TRUE(game.PlayUntil([&] { return game.Find<Hand>()->Shown(); }, 7));
    Solve();
    EXPECT_EQ(host->Progress().Compact(), R"({"LastLevelId":1,"progress":0})");
    game.Play(12);
    EXPECT_EQ(TimesPlayed("Applause"), 1);
    AwaitMap();
    EXPECT_TRUE(game.FindAll<MapIsland>()[1]->IsOpen());
    PressBack();

    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_without_catalog_btn"));
    EXPECT_THAT(host->Events(),
                ElementsAre("GameMetaScreenStart", "LevelTap", "LevelTap", "GameStart", "Achieved 200", "Achieved 300",
                            "Achieved 400", "GameEnd", "Victory", "Victory", "GameMetaScreenStart", "ExitToGameMetaScreen"));
    EXPECT_EQ(host->properties["Level"], "star");
    EXPECT_EQ(host->properties["GameLoopsFinished"], 1);
}

TEST_F(IslandVisit, EveryLevelCanBeWonAndBackDuringItsShowKeepsTheWin) {
    host->record.Set("language", "rus");
    host->Start();
    AwaitMap();
    const int count = int(game.FindAll<MapIsland>().size());
    for (int level = 0; level < count; ++level) {
        SCOPED_TRACE(level);
        ASSERT_NO_FATAL_FAILURE(Open(level));
        ASSERT_NO_FATAL_FAILURE(Solve());
        PressBack();
        ASSERT_EQ(host->Progress()["LastLevelId"], level + 1);
    }
    Open(count - 2);
    Solve();
    EXPECT_EQ(host->Count("game.bi.save_progress"), count); // an old level saves nothing
}

TEST_F(IslandVisit, AMixedSlotTakesEachOfItsColoursOnceInEitherOrder) {
    for (const auto& [first, second] : {std::pair{"red", "blue"}, {"blue", "red"}}) {
        StartAt(9);
        const Vector left = SlotFor(first);
        Carry(Fly("green"), left);
        EXPECT_EQ(Board().Flies().size() - Wandering().size(), 1u);
        game.Play(1.1f);
        EXPECT_EQ(Wandering().size(), 4u);

        Carry(Fly(first), left);
        EXPECT_THAT(Board().FreeSlotsFor(first), testing::IsEmpty());
        EXPECT_EQ(Board().LitParts(), 0);
        EXPECT_TRUE(At("Picture/Pair(Clone)").ActiveSelf());
        Carry(Fly(second), SlotFor(second));
        EXPECT_EQ(Board().LitParts(), 1);
        EXPECT_FALSE(At("Picture/Pair(Clone)").ActiveSelf()) << "its frame stays in the finished picture";
        EXPECT_EQ(host->properties["WrongSlot"], 1);
        ComeAgain();
    }
}

TEST_F(IslandVisit, TheMushroomTurnsOnlyItsOwnColoursAndASlotGoesBeforeIt) {
    StartAt(5); // red and yellow in turn; the green one is not of the circle
    Firefly &yellow = Fly("yellow"), &green = Fly("green");
    for (const char* next : {"red", "yellow"}) {
        Carry(yellow, Mushroom());
        game.Play(1.2f);
        EXPECT_EQ(yellow.ColorName(), next);
    }
    At("Mushroom").SetWorldPosition(SlotFor("red") - At("Mushroom/Middle").position);
    Carry(yellow, Mushroom());
    EXPECT_EQ(yellow.State(), FlyState::FailedConnection);
    EXPECT_EQ(yellow.ColorName(), "yellow");

    At("Mushroom").position = {0, -4};
    Carry(green, Mushroom());
    EXPECT_EQ(green.State(), FlyState::Neutral);
    Carry(green, {0, -4.9f});
    EXPECT_EQ(green.State(), FlyState::Locked); // half over the edge, it flies home
}

TEST_F(IslandVisit, FirefliesStayInReachAndAPauseKeepsFingersOff) {
    StartAt(17);
    const Vector back = Visit::Of(*host->scope).BackButtonPlace();
    Carry(*Wandering().at(0), back + Vector{1, -1});
    for (int second = 0; second < 90; ++second) {
        game.Play(1);
        for (const Ref<Firefly>& fly : Wandering()) {
            const Vector at = fly->object->WorldPosition();
            ASSERT_TRUE(Camera::Main()->WorldBounds().Contains(at));
            ASSERT_GT(Distance(at, back), 1.6f) << "a tap on its face leaves the picture";
        }
    }
    game.PlayUntil([&] { return Wandering().size() == 4; }, 1);
    host->SetPaused(true);
    game.Press(Camera::Main()->WorldToScreen(Wandering().at(0)->object->WorldPosition()));
    EXPECT_EQ(Wandering().size(), 4u);
}

TEST_F(IslandVisit, AFireflyIsPickedUpFromBesideItAlsoPastOneThatSits) {
    StartAt(17);
    Firefly &seated = *Wandering().at(0), &other = *Wandering().at(1);
    Carry(seated, SlotFor(seated.ColorName()));
    game.Play(0.6f);
    ASSERT_EQ(seated.State(), FlyState::InSlot);
    other.object->SetWorldPosition(seated.object->WorldPosition() + Vector{0.9f, 0});
    game.Frame();
    game.Press(OnScreen(*seated.object));
    EXPECT_EQ(other.State(), FlyState::Drag);
}

TEST_F(IslandVisit, OfTwoFirefliesSideBySideTheNearerIsPickedUp) {
    StartAt(17);
    Firefly &front = *Wandering().at(0), &behind = *Wandering().at(1);
    front.object->SetWorldPosition({0, 0});
    behind.object->SetWorldPosition({1.5f, 0});
    game.Frame();
    game.Press(OnScreen(Vector{0.85f, 0}));
    EXPECT_EQ(behind.State(), FlyState::Drag);
}

TEST_F(IslandVisit, TheEarlierBuildsProgressIsTakenOver) {
    host->SetProgress(R"({"LastLevelId":3,"progress":7})");
    host->Start();
    AwaitMap();
    EXPECT_EQ(host->Count("game.bi.migrate_progress"), 1);
    EXPECT_EQ(host->Progress().Compact(), R"({"LastLevelId":7,"progress":7})");
    EXPECT_NEAR(game.FindAll<MapIsland>()[7]->object->WorldPosition().x, 0, 0.1f);
}

TEST_F(IslandVisit, AfterAnOldPictureAClosedIslandLeadsToTheFirstUnfinishedOne) {
    constexpr int unfinished = 6, replayed = 5, last = 17;
    host->SetProgress(Format(R"({{"LastLevelId":{0}}})", unfinished));
    host->Start();
    Open(replayed);
    PressBack();
    AwaitMap();
    game.Drag(game.screenSize * Vector{0.95f, 0.1f}, game.screenSize * Vector{0.05f, 0.1f});
    game.Play(2);
    TapIsland(last);
    game.Play(2);
    EXPECT_NEAR(game.FindAll<MapIsland>()[unfinished]->object->WorldPosition().x, 0, 0.1f);
}

TEST_F(IslandVisit, ALevelThatCannotBeReadEndsTheGame) {
    ReplaceJson("Constructor/Configs/star", R"([{ "slot": "1,0,red" }])");
    host->Start();
    AwaitMap();
    TapIsland(0);
    game.Play(1);
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.exit_game"));
}
