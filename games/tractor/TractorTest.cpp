#include "engine/drawing/Camera.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/testing/Eyes.h"
#include "games/shared/testing/GameTest.h"
#include "games/tractor/Games.h"
#include "games/tractor/MusicController.h"
#include "games/tractor/road/LevelGenerator.h"
#include "games/tractor/stations/ColoringBucket.h"
#include "games/tractor/stations/FarmMiniGame.h"
#include "games/tractor/stations/FuelMiniGame.h"
#include "games/tractor/stations/WashingMiniGame.h"

using namespace engine;
using namespace tractor;
using testing::ElementsAre;

namespace {

struct TractorVisit : shared::GameTest {
    TractorVisit() : GameTest(Games().front()) {}

    void Start(const std::string& progress) {
        host->SetProgress(progress);
        host->Start();
        game.Play(1);
    }
    TractorController& Tractor() const { return *game.Find<TractorController>(); }
    Vector ToolAt(std::size_t index) const { return OnScreen(game.FindAll<Tool>().at(index)->object->WorldPosition()); }
    void Hold(std::size_t tool, Vector at, float seconds) {
        game.Press(ToolAt(tool));
        game.Move(OnScreen(at));
        game.Play(seconds);
        game.Release();
        game.Play(0.7f);
    }
    void Continue() {
        ASSERT_TRUE(game.PlayUntil([&] { return bool(game.Find<ContinueButton>()); }, 2));
        game.Play(0.6f);
        game.Tap(*game.Find<ContinueButton>()->object);
        game.Play(1);
    }
    Station& AwaitStation() {
        EXPECT_TRUE(game.PlayUntil([&] { return bool(game.Find<Tool>()); }, 60));
        game.Play(1);
        return *game.Find<Tool>()->object->FindAbove<Station>();
    }
    // Takes the last of all that is offered, and tries every fuel before the right one.
    void Work(Station& station) {
        const std::size_t last = game.FindAll<Tool>().size() - 1;
        if (dynamic_cast<FarmMiniGame*>(&station)) {
            Hold(last, Tractor().feedPoint->WorldPosition(), 0.1f);
            Continue();
            game.Tap(*game.FindAll<ColoringBucket>().back()->object);
        } else if (dynamic_cast<WashingMiniGame*>(&station)) {
            game.Press(ToolAt(0));
            for (int i = 0; i < 16; ++i) game.Move(OnScreen(Tractor().Middle() + Vector{i % 2 ? 1.f : -1.f, 0}));
            game.Release();
            game.Play(1);
            Hold(1, Tractor().Middle(), 4);
        } else if (dynamic_cast<FuelMiniGame*>(&station)) {
            for (std::size_t hose = 0; hose <= last; ++hose) {
                EXPECT_FALSE(game.Find<ContinueButton>());
                Hold(hose, Tractor().Middle(), 4.5f);
            }
        } else {
            for (const Side side : {Side::Front, Side::Front, Side::Back}) {
                EXPECT_FALSE(game.Find<ContinueButton>());
                Hold(last, Tractor().visuals->WheelPosition(side), 0.1f);
            }
        }
        Continue();
    }
    void DriveUntilLevel(int level) {
        for (int stop = 0; stop < 8 && !HasFailure(); ++stop) {
            Station& station = AwaitStation();
            if (host->Progress()["LastLevelId"] == level) return;
            Work(station);
        }
        FAIL() << "level " << level << " was not reached";
    }
};

}

TEST_F(TractorVisit, AFirstLevelTeachesEveryStationAndTheNextOneIsAppended) {
    Start("{}");
    AwaitStation();
    EXPECT_TRUE(game.Find<shared::Hand>()->Shown());
    EXPECT_EQ(game.FindAll<Tool>().size(), 2u);
    const float finish = game.Find<LevelGenerator>()->LevelEnd();
    DriveUntilLevel(1);

    EXPECT_EQ(host->Progress().Compact(), R"({"LastLevelId":1,"StartTutorial":false,"Tutorials":{"Farm":false,"Washer":false,)"
                                          R"("Fuel":false,"Runner":true,"Color":true,"Wheels":false}})");
    EXPECT_THAT(host->Events(), ElementsAre("Start", "GameStart", "Achieved 1100", "Achieved 1200", "Achieved 2100",
                                            "Achieved 2500", "Achieved 3100", "Achieved 3500", "Achieved 4100", "Achieved 4500",
                                            "GameEnd", "Victory", "GameStart"));
    EXPECT_EQ(host->properties["GameLoop"], 2);
    EXPECT_EQ(game.FindAll<Tool>().size(), 3u);
    EXPECT_GT(TimesPlayed("eat"), 3);
    EXPECT_GT(TimesPlayed("hwmusic_animal_pig"), 0);

    EXPECT_EQ(game.Find<LevelGenerator>()->LevelStart(), finish);
    EXPECT_GT(game.Find<TiledObject>()->object->position.x, finish - 40) << "what is far behind is gone";
    const float firstItem = LevelConfig::Load(host->scope->resources, 1).Lines[0].front().X;
    EXPECT_TRUE(
        std::ranges::any_of(At("Lane0").Children(), [&](Object* item) { return item->position.x == finish + firstItem; }));
    PressBack();
    EXPECT_EQ(host->Events().back(), "Exit");
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_without_catalog_btn"));
}

TEST_F(TractorVisit, EveryFurtherLevelCanBeDrivenAndThenTheFirstLayoutComesAgain) {
    Start(R"({ "LastLevelId": 1, "Tutorials": { "Farm": false } })");
    AwaitStation();
    EXPECT_FALSE(game.Find<shared::Hand>()->Shown());
    for (int level = 2; level <= 9 && !HasFailure(); ++level) DriveUntilLevel(level);
}

TEST_F(TractorVisit, TheLaneLessonFindsItAtSpeedAndLetsTheCameraGoOnWhenTheChildSteers) {
    Start("{}");
    Work(AwaitStation());
    const Ref<shared::Hand> hand = game.Find<shared::Hand>();
    ASSERT_TRUE(game.PlayUntil([&] { return hand->Shown(); }, 3));
    const float before = Tractor().Front().x;
    game.Play(1);
    EXPECT_GT(Tractor().Front().x - before, 2.5f);
    game.Tap({game.screenSize.x / 2, 20});
    game.Play(8);
    EXPECT_FALSE(hand->Shown());
    EXPECT_EQ(Tractor().collected.puddles, 0);
    EXPECT_TRUE(Camera::Main()->WorldBounds().Contains(Tractor().Front()));
}

TEST_F(TractorVisit, ItsOwnFuelIsOfferedWhateverItsPaint) {
    Start(R"({ "LastLevelId": 1 })");
    Work(AwaitStation());
    Tractor().SetColor(std::end(paints)[-1].id);
    Station& station = AwaitStation();
    ASSERT_TRUE(dynamic_cast<FuelMiniGame*>(&station));
    Work(station);
    EXPECT_EQ(host->Progress()["Tutorials"]["Fuel"], false);
}

TEST_F(TractorVisit, AnAnimalThatIsReplacedInTheTrailerStandsInThePenAgain) {
    Start("{}");
    AwaitStation();
    const Vector cowsPlace = ToolAt(0), trailer = Tractor().feedPoint->WorldPosition();
    Hold(0, trailer + Vector{6, 0}, 0.1f);
    EXPECT_EQ(Tractor().AnimalId(), "");
    Hold(0, trailer, 0.1f);
    Hold(0, trailer, 0.1f);
    EXPECT_EQ(Tractor().AnimalId(), "pig");
    EXPECT_LT(Distance(ToolAt(0), cowsPlace), 1);
}

TEST_F(TractorVisit, SwipesAndTapsMoveOneLaneAndWaitOnlyBrieflyForTheirTurn) {
    Start("{}");
    Work(AwaitStation());
    game.Play(0.5f);
    const Vector middle = Camera::Main()->TargetSize() / 2;
    const auto tapLowestLane = [&] { game.Tap({middle.x, 20}); };
    const auto swipe = [&](Vector by) { game.Drag(middle, middle + by, 0.05f); };
    const auto laneAfterwards = [&] { return game.Play(0.9f), Tractor().Lane(); };

    swipe({0, 100});
    EXPECT_EQ(laneAfterwards(), 0) << "no lane above the first";
    swipe({300, -40});
    EXPECT_EQ(laneAfterwards(), 0) << "sideways";
    tapLowestLane();
    tapLowestLane();
    EXPECT_EQ(laneAfterwards(), 1) << "the second tap came too early";
    swipe({0, 100});
    game.Play(0.15f);
    swipe({0, -100});
    EXPECT_EQ(Tractor().Lane(), 0);
    EXPECT_EQ(laneAfterwards(), 1) << "the second swipe was kept";
    game.Press({middle.x, 20});
    game.Play(0.7f);
    game.Release();
    EXPECT_EQ(laneAfterwards(), 1) << "a long press";
}

TEST_F(TractorVisit, PuddlesSlowItAndAMagnetDrawsFruitFromOtherLanes) {
    Start("{}");
    Work(AwaitStation());
    At("Lane0").DestroyChildren();
    const float ahead = Tractor().Front().x - game.Find<LevelGenerator>()->LevelEnd();
    LevelConfig extra{{"farm"}, {}};
    extra.Lines[0] = {{"magnet", ahead + 2}, {"puddle", ahead + 16}};
    extra.Lines[2] = {{"apple", ahead + 12}};
    At("Lane1").DestroyChildren();
    At("Lane2").DestroyChildren();
    game.Find<LevelGenerator>()->SpawnLevel(extra);

    ASSERT_TRUE(game.PlayUntil([&] { return Tractor().collected.puddles == 1; }, 10));
    const float before = Tractor().Front().x;
    game.Play(0.5f);
    EXPECT_NEAR(Tractor().Front().x - before, 1.1f, 0.1f);
    EXPECT_EQ(Tractor().collected.bonuses, 1);
    EXPECT_EQ(Tractor().collected.fruits, 1);
}

TEST(Paints, CanBeToldApartByEveryChild) {
    std::vector<Color> colors;
    for (const Paint& paint : paints) colors.push_back(Color::Hex(paint.rgb));
    shared::ExpectAllToldApart(colors);
}

TEST(OfferedCount, GrowsWithTheLevelAndThenStaysWithinWhatThereIs) {
    EXPECT_EQ(OfferedCount(0, 2, 6, Beyond::ByChance), 2);
    EXPECT_EQ(OfferedCount(4, 2, 6, Beyond::ByChance), 6);
    std::set<int> seen;
    for (int level = 3; level < 60; ++level) {
        seen.insert(OfferedCount(level, 3, 5, Beyond::ByLevel));
        EXPECT_EQ(OfferedCount(level, 3, 5, Beyond::ByLevel), OfferedCount(level, 3, 5, Beyond::ByLevel));
    }
    EXPECT_THAT(seen, ElementsAre(3, 4, 5));
}

TEST(MusicChain, ThemesTakeTurnsUntilTheLevelEnds) {
    MusicChain chain;
    std::string heard;
    const auto listen = [&](int clips) {
        while (clips-- > 0) heard += chain.Next() + " ";
    };
    listen(3);
    chain.EnterLoop({"red", "cow"});
    listen(3);
    chain.FinishLoop();
    listen(3);
    EXPECT_EQ(heard, "intro cycle cycle red cow red end intro cycle ");
}
