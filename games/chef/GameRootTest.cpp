#include "engine/canvas/Slider.h"
#include "games/chef/Games.h"
#include "games/chef/level/BurgerHero.h"
#include "games/chef/level/GameLoop.h"
#include "games/chef/map/MapController.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/testing/GameTest.h"

using namespace engine;
using namespace chef;
using testing::ElementsAre;

namespace {

enum class Wants { Food, Fillings, Spider };

struct KitchenVisit : shared::GameTest {
    KitchenVisit() : GameTest(Games().front()) {}

    void TapOn(const std::string& name) { game.Tap(OnScreen(At(name))); }
    void AwaitMap() {
        ASSERT_TRUE(game.PlayUntil([&] { return bool(game.Find<MapController>()); }, 10));
        game.Play(0.5f);
    }
    void Open(const std::string& dish) {
        AwaitMap();
        game.Play(0.5f);
        TapOn(dish);
        ASSERT_TRUE(game.PlayUntil([&] { return bool(game.Find<GameLoop>()); }, 2));
        game.Play(0.5f);
    }
    // Taps below the lowest piece that it wants, a few times a second.
    bool CatchUntil(const std::function<bool()>& done, Wants wants = Wants::Food) {
        for (int turn = 0; turn < 2000 && !done(); ++turn) {
            std::optional<Vector> lowest;
            for (const Ref<Ingredient>& piece : game.FindAll<Ingredient>()) {
                const bool unwanted = bool(piece->object->Find<Spider>()) != (wants == Wants::Spider);
                if (piece->resolved || unwanted || (wants == Wants::Fillings && piece->isTopBun)) continue;
                if (!lowest || piece->object->position.y < lowest->y) lowest = piece->object->position;
            }
            if (lowest) game.Tap(OnScreen({lowest->x, -3}));
            game.PlayUntil(done, 0.3f);
        }
        return done();
    }
    void FinishLevel() {
        const auto before = host->Progress()["metaScreenIterations"].AsInteger();
        ASSERT_TRUE(CatchUntil([&] { return host->properties["Status"] == "Finished"; }));
        EXPECT_EQ(host->Progress()["metaScreenIterations"], before + 1);
    }
    LevelConfig& Config() { return game.Find<GameLoop>()->Config(); }
};

}

TEST_F(KitchenVisit, AFirstVisitIsExplainedCookedAndCounted) {
    AskForMapLevel(2); // which the chef ignores
    host->Start();
    game.Play(6.5f);
    EXPECT_EQ(host->Progress()["metaTutorialPlayed"], true);
    for (int i = 0; i < 3; ++i) TapOn("Gravik");
    EXPECT_EQ(TimesPlayed("gravikTap1"), 2);
    Open("Cake");
    EXPECT_TRUE(game.PlayUntil([&] { return game.Find<shared::Hand>()->Shown(); }, 2));
    FinishLevel();
    AwaitMap();
    PressBack();

    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_without_catalog_btn"));
    EXPECT_THAT(host->Events(), ElementsAre("GameMetaScreenStart", "LevelTap", "GameStart", "Achieved 200", "Achieved 300",
                                            "GameEnd", "Victory", "GameMetaScreenStart"));
    EXPECT_EQ(host->Progress()["cakeCompleted"], 1);
    EXPECT_EQ(host->Progress()["cakesTap"], 1);
    EXPECT_EQ(host->properties["TapCake"], 1);
    for (const char* clip : {"chefgravik_first_start", "chefgravik_freemode", "burgerDance"})
        EXPECT_EQ(TimesPlayed(clip), 1) << clip;
}

TEST_F(KitchenVisit, EveryLevelCanBeFinishedAndCountsDespiteBackDuringTheDance) {
    game.screenSize = {1024, 768};
    host->record.Set("language", "rus");
    host->Start();
    for (const char* dish : {"Burger", "Cake", "Waffle"})
        for (int level = 0; level < 4; ++level) {
            SCOPED_TRACE(dish + std::to_string(level));
            Open(dish);
            FinishLevel();
            PressBack();
        }
    for (const char* count : {"burgersCompleted", "cakeCompleted", "wafflesCompleted"}) EXPECT_EQ(host->Progress()[count], 4);
    EXPECT_EQ(std::ranges::count(host->Events(), "Achieved 400"), 3); // the levels of five
    EXPECT_EQ(TimesPlayed("chefgravik_level_start_2"), 3);
    EXPECT_EQ(TimesPlayed("chefgravik_level_start_1"), 2);
}

TEST_F(KitchenVisit, TheSpiderTakesTheTopPieceAndTenPiecesGetTheirTopByThemselves) {
    host->Start();
    Open("Burger");
    const Ref<BurgerHero> burger = game.Find<BurgerHero>();
    Config().topBunThreshold = 99;
    ASSERT_TRUE(CatchUntil([&] { return burger->Stacked() == 2; }));

    Config().spiderChance = 1;
    ASSERT_TRUE(CatchUntil([&] { return TimesPlayed("spiderSteal") == 1; }, Wants::Spider));
    EXPECT_EQ(burger->Stacked(), 1);
    const Ref<Spider> thief = game.Find<Spider>();
    game.Play(3);
    EXPECT_EQ(game.FindAll<Spider>().size(), 1u);
    EXPECT_TRUE(game.PlayUntil([&] { return !thief; }, 0.5f));

    Config().spiderChance = 0;
    ASSERT_TRUE(CatchUntil([&] { return burger->IsCovered(); }, Wants::Fillings));
    EXPECT_EQ(burger->Stacked(), 11);
}

TEST_F(KitchenVisit, TheTableFollowsTheWindowAlsoInTheMiddleOfABurger) {
    game.screenSize = {1024, 768};
    host->Start();
    Open("Burger");
    game.screenSize = {1680, 720};
    ASSERT_TRUE(CatchUntil([&] { return game.Find<GameLoop>()->BurgerIndex() == 1; }));
    game.Play(3);
    const Object& finished = *game.FindAll<BurgerHero>().front()->object;
    const Object& next = *game.FindAll<BurgerHero>().back()->object;
    for (const Vector size : {Vector{1024, 768}, {1680, 720}}) {
        EXPECT_GT(OnScreen(finished).y, 0);
        game.Tap(game.screenSize * Vector{0.75f, 0.4f});
        game.Play(1);
        const float place = OnScreen(next).x / game.screenSize.x;
        game.screenSize = size;
        game.Play(1);
        EXPECT_GT(OnScreen(finished).y, 0);
        EXPECT_NEAR(OnScreen(next).x / size.x, place, 0.01f);
    }
}

TEST_F(KitchenVisit, BackJustAfterChoosingOpensNoLevel) {
    host->Start();
    AwaitMap();
    TapOn("Waffle");
    PressBack();
    game.Play(8);
    EXPECT_TRUE(Left());
    EXPECT_FALSE(game.Find<GameLoop>());
    EXPECT_EQ(TimesPlayed("chefgravik_first_start"), 0);
}

TEST_F(KitchenVisit, OnlyADeveloperCanTuneAndWhatIsAppliedLasts) {
    host->Start();
    Open("Burger");
    EXPECT_FALSE(game.Find<Slider>(Search::All));

    ComeAgain();
    host->record.Set("dev", true);
    host->Start();
    Open("Burger");
    const Ref<GameLoop> first = game.Find<GameLoop>();
    game.Tap(At("Tuning/Open"));
    At("Tuning/Values/levelsAmount/Slider").Get<Slider>().SetValue(99);
    At("Tuning/Values/platesCount/Slider").Get<Slider>().SetValue(5);
    game.Tap(At("Tuning/Values/Apply"));
    game.Play(1);
    EXPECT_FALSE(first);
    EXPECT_EQ(Config().platesCount, 5);
    FinishLevel();
}
