/*
 * Plays whole visits through simulated taps and drags, and checks the saved progress, the host's
 * events and the objects in the scene. The fixture acts as a patient player: Attend does the next
 * useful thing at one table, and WaitTablesUntilMenu repeats it for all tables until the menu
 * opens. Every fixture test begins with Start or OpenMenu, because the scene and the visit's
 * DinerRoot are looked up only after that. The last two tests need no scene and check the streak
 * and the dish service alone.
 */
#include "games/diner/DinerRoot.h"
#include "games/diner/Games.h"
#include "games/diner/MoneyPig.h"
#include "games/diner/menu/MapController.h"
#include "games/diner/restaurant/GameLoop.h"
#include "games/shared/hint/Hand.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/testing/GameTest.h"

using namespace engine;
using namespace diner;
using testing::ElementsAre;
using testing::IsSupersetOf;

namespace {

struct DinerVisit : shared::GameTest {
    DinerVisit() : GameTest(Games().front()) {}

    // The drop point is half a unit off the target on both axes, so a target must accept drops at
    // that distance.
    void Carry(const Object& what, Vector to) { game.Drag(OnScreen(what), OnScreen(to + Vector{0.5f, 0.5f}), 0.2f); }
    void Start(const std::string& progress) {
        host->SetProgress(progress);
        host->Start();
        game.Play(5);
    }
    // True means that somebody in the queue was dragged, not that the table took them; false means
    // that nobody is queueing.
    bool Seat(Table& table) {
        for (const Ref<Customer>& customer : game.FindAll<Customer>())
            if (customer->InQueue()) return Carry(*customer->object, table.PositionForCustomer()), true;
        return false;
    }
    // Null when no dish of that name has a place on the counter within 4 units of the middle.
    // Attend then does nothing, and the next round looks again.
    Ref<Dish> Offered(const std::string& name) const {
        for (const Ref<Dish>& dish : game.FindAll<Dish>())
            if (dish->HasPlaceOnCounter() && dish->Name() == name && std::abs(dish->object->position.x) < 4) return dish;
        return nullptr;
    }
    void Attend(Table& table) {
        // The coin goes first: a table in CoinWait may have lost its customer already, and the
        // next branch would seat a new one with the coin still lying there.
        if (table.State() == TableState::CoinWait) game.Tap(OnScreen(table.PositionForDish()));
        else if (!table.customer) Seat(table);
        else if (const Ref<Dish> dish = Offered(table.request)) Carry(*dish->object, table.PositionForDish());
    }
    bool WaitTablesUntilMenu() {
        // Gives up after 600 rounds of 0.4 seconds, which is 240 seconds of play.
        for (int round = 0; round < 600 && !game.Find<MapController>(); ++round, game.Play(0.4f))
            for (const Ref<Table>& table : game.FindAll<Table>())
                if (table) Attend(*table);
        return bool(game.Find<MapController>());
    }
    void OpenMenu(const std::string& progress) {
        Start(progress);
        // Jumps to the menu without playing the level, so the savings stay as the given progress
        // has them.
        game.Find<GameLoop>()->object->Call("SkipToShop");
        game.Play(2);
    }
    // The cheapest stands first.
    void SpendSavings() {
        game.Play(5);
        // A bought sign disappears, so the first one left is looked up anew each time. The loop
        // ends when none is left or the first is too dear.
        for (Ref<MapItem> sign; (sign = game.Find<MapItem>()) && sign->Affordable(); game.Play(2.5f)) {
            game.Tap(*sign->object);
            // A failed ASSERT returns from this helper only, which is why the caller wraps it in
            // ASSERT_NO_FATAL_FAILURE.
            ASSERT_TRUE(game.PlayUntil([&] { return !sign; }, 3));
        }
    }
    void NextLevel() {
        // Back in the menu closes it, and the visit's loop then shows the restaurant again.
        PressBack();
        game.Play(5);
    }
    int Saved(std::string_view key) const { return int(host->Progress()[key].AsInteger()); }
};

}

TEST_F(DinerVisit, AFirstLevelIsTaughtWonAndPaidOnceAndItsCoinsBuyTheNextWish) {
    Start("{}");
    EXPECT_TRUE(game.PlayUntil([&] { return game.Find<shared::Hand>()->Shown(); }, 8));
    ASSERT_TRUE(WaitTablesUntilMenu());
    // The progress began empty and nothing is spent yet, so the savings, the level's coins and the
    // total ever earned must be the same number.
    const int earned = Saved("money");
    EXPECT_GE(earned, 10);
    EXPECT_EQ(earned, host->properties["CoinsGame"].AsInteger());
    EXPECT_EQ(earned, Saved("analyticsCoinsAll"));
    EXPECT_EQ(host->Progress()["levelTutorialPlayed"], true);
    EXPECT_THAT(host->Events(), IsSupersetOf({"GameStart", "Achieved 200", "Achieved 220", "Achieved 300", "Achieved 320",
                                              "Achieved 350", "Achieved 400", "GameEnd", "Victory", "GameMetaScreenStart"}));
    game.Play(5);
    const DishConfig bought = game.Find<MapItem>()->dishConfig;
    game.Tap(*game.Find<MapItem>()->object);
    EXPECT_EQ(Saved("money"), earned - bought.price);

    PressBack();
    // This press follows straight after the one that closes the menu. It must neither leave the
    // visit nor bring up a second restaurant, as the checks below show.
    PressBack();
    game.Play(6);
    ASSERT_EQ(game.FindAll<GameLoop>().size(), 1u);
    EXPECT_FALSE(Left());
    ASSERT_TRUE(Seat(*game.Find<Table>()));
    game.Play(3);
    EXPECT_EQ(game.Find<Table>()->request, bought.name);
    PressBack();
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.show_recommend_without_catalog_btn"));

    const Ref<GameLoop> left = game.Find<GameLoop>();
    host->bridge->CONTINUE_GAME(R"({ "type": "restart" })");
    game.Play(6);
    // The reference turns null once its object is destroyed, which proves that the restart
    // replaced the old level.
    EXPECT_FALSE(left);
    ASSERT_TRUE(Seat(*game.Find<Table>()));
    EXPECT_TRUE(game.Find<Table>()->customer);
}

TEST_F(DinerVisit, EveryLevelIsWonUpToTheHardestTuningAndTheShopSellsOut) {
    Start("{}");
    DinerRoot& root = DinerRoot::Of(*host->scope);
    for (int level = 1; !root.Dishes.AllDishesPurchased(); ++level) {
        // Bounds the loop, so that a tuning which pays too little fails here and does not run on
        // without end.
        ASSERT_LE(level, 15) << "the savings grow too slowly";
        if (level > 1) NextLevel();
        ASSERT_TRUE(WaitTablesUntilMenu()) << "level " << level;
        ASSERT_NO_FATAL_FAILURE(SpendSavings());
    }
    EXPECT_FALSE(game.Find<MapItem>());
    // The levels share one tuning that is never reset, so the wins add up until the clamp holds
    // the values at their bounds.
    EXPECT_EQ(root.Level().dishSpeed.value, root.Level().dishSpeed.max);
    EXPECT_EQ(root.Level().menuLenght.value, root.Level().menuLenght.max);
    std::set<std::string> wished;
    // Draws with the shortest menu that the tuning allows. All dishes can turn up only if that
    // minimum is no smaller than the catalogue.
    for (int wish = 0; wish < 500; ++wish) wished.insert(root.Dishes.GetRandomDish(int(root.Level().menuLenght.min)));
    EXPECT_EQ(wished.size(), root.Config.dishes.size()) << "somebody wishes for every dish that was bought";
    int spent = 0;
    for (const DishConfig& dish : root.Config.dishes) spent += dish.price;
    EXPECT_EQ(Saved("money"), Saved("analyticsCoinsAll") - spent);

    NextLevel();
    ASSERT_TRUE(WaitTablesUntilMenu());
    game.Play(2);
    EXPECT_EQ(host->properties["AllLevelsCompleted"], true);
    EXPECT_EQ(host->Progress()["soldOut"], true);
    // With everything sold, a tap on a sign may only speak. Comparing the whole progress as text
    // catches a change to any saved key.
    const Json before = host->Progress();
    const auto sold = std::ranges::count(host->Events(), "FoodCount");
    game.Tap(*game.FindAll<MapItem>().at(2)->object);
    EXPECT_TRUE(shared::Voice::Of(*host->scope).Speaking());
    game.Play(3);
    EXPECT_EQ(game.FindAll<MapItem>().size(), root.Config.dishes.size());
    EXPECT_EQ(host->Progress().Compact(), before.Compact());
    EXPECT_EQ(std::ranges::count(host->Events(), "FoodCount"), sold);
}

TEST_F(DinerVisit, ALevelInWhichNobodyIsServedEndsWithoutCoinsAndGetsEasier) {
    Start(R"({ "levelTutorialPlayed": true, "money": 3 })");
    // Guests are seated but never fed, so they leave unserved and each long enough run of failures
    // steps the tuning down.
    for (int second = 0; second < 240 && !game.Find<MapController>(); ++second, game.Play(1))
        for (const Ref<Table>& table : game.FindAll<Table>())
            if (table && !table->customer) Seat(*table);
    ASSERT_TRUE(game.Find<MapController>());
    EXPECT_EQ(Saved("money"), 3);
    const Adaptive speed = DinerRoot::Of(*host->scope).Level().dishSpeed;
    EXPECT_EQ(speed.value, speed.min);
}

TEST_F(DinerVisit, TheLevelWaitsForCustomersWhoHaveYetToWalkIn) {
    Start(R"({ "levelTutorialPlayed": true })");
    LevelConfig& level = DinerRoot::Of(*host->scope).Level();
    // The next guest is now far off and patience runs out within seconds. The restaurant thus
    // stands empty when the level's time is over, and the level must still not end.
    level.customerSpawnInterval = 200;
    level.phaseDurations = {1, 1, 1};
    game.Play(3);
    while (Seat(*game.Find<Table>())) game.Play(5);
    game.Play(level.levelDuration + 10);
    EXPECT_FALSE(game.Find<Customer>());
    EXPECT_THAT(host->Events(), testing::Not(testing::Contains("GameEnd")));
    EXPECT_GE(DinerRoot::Of(*host->scope).Analytics.Properties.PenguinOmissions, 3);
}

TEST_F(DinerVisit, TheNextGuestPaysInTheCoinThatWasLeftOnTheTable) {
    Start(R"({ "levelTutorialPlayed": true })");
    Table& table = *game.Find<Table>();
    // Stops as soon as the coin lies on the table, before Attend could tap it.
    for (int round = 0; round < 40 && table.State() != TableState::CoinWait; ++round, game.Play(0.4f)) Attend(table);
    ASSERT_TRUE(game.PlayUntil([&] { return !table.customer; }, 5));
    ASSERT_TRUE(Seat(table));
    // The coin is saved at once, while the pig counts it only after its flight; the check of the
    // pig therefore plays 1.5 seconds first.
    EXPECT_EQ(Saved("money"), 1) << "it flies, and the window may be closed";
    game.Play(1.5f);
    EXPECT_EQ(game.Find<MoneyPig>()->Amount(), 1);
    PressBack();
    EXPECT_EQ(Saved("money"), 1) << "who leaves early keeps them";
}

TEST_F(DinerVisit, WhoeverLeavesAfterTheTutorialIsNotTaughtAgain) {
    Start("{}");
    // Leaves at the first saved coin, in the middle of the level, so the tutorial flag must be
    // saved by then and not at the level's end.
    for (int round = 0; round < 40 && Saved("money") == 0; ++round, game.Play(0.4f)) Attend(*game.Find<Table>());
    PressBack();
    EXPECT_EQ(Saved("money"), 1);
    EXPECT_EQ(host->Progress()["levelTutorialPlayed"], true);
}

TEST_F(DinerVisit, WhoeverHasLearntAllIsStillShownWhatTheLevelWaitsFor) {
    Start(R"({ "levelTutorialPlayed": true })");
    const auto hint = [&] { return game.Find<shared::Hand>()->Shown(); };
    EXPECT_TRUE(game.PlayUntil(hint, 10));
    Seat(*game.Find<Table>());
    game.Play(1);
    EXPECT_FALSE(hint());
}

TEST_F(DinerVisit, WhoeverOnlyTapsIsShownTheHandAgainAndAgainButToldEverMoreSeldom) {
    Start("{}");
    for (int second = 0; second < 170; ++second, game.Play(1)) game.Tap(*game.Find<Customer>()->object);
    // In 170 seconds of useless taps the voice line plays just five times, yet the hand must still
    // appear within the next 7.
    EXPECT_EQ(TimesPlayed("diner_tutorial_1"), 5);
    EXPECT_TRUE(game.PlayUntil([&] { return game.Find<shared::Hand>()->Shown(); }, 7));
}

TEST_F(DinerVisit, WhoeverWaitsComesIntoANarrowerWindow) {
    Start(R"({ "levelTutorialPlayed": true })");
    game.Play(3);
    for (const Vector size : {Vector{1024, 768}, Vector{960, 1040}}) {
        game.screenSize = size;
        game.Play(1);
        const std::vector<Ref<Customer>> waiting = game.FindAll<Customer>();
        EXPECT_EQ(waiting.size(), 4u);
        for (const Ref<Customer>& customer : waiting) {
            // The extra parentheses are needed because the macro would split its argument at the
            // comma inside the braces.
            EXPECT_TRUE((Box{{}, size}.Contains(OnScreen(*customer->object))));
            for (const Ref<Customer>& other : waiting)
                EXPECT_TRUE(other == customer || Distance(other->object->position, customer->object->position) > 1.7f)
                    << "one hides the other";
        }
    }
}

TEST_F(DinerVisit, AWrongDishComesBackAndTheMascotEatsAnything) {
    Start(R"({ "levelTutorialPlayed": true })");
    Table& table = *game.Find<Table>();
    Seat(table);
    game.Play(3);
    // No dish has this name, so whichever one is carried over is wrong.
    table.request = "something else";
    const Ref<Dish> dish = game.Find<Dish>();
    Carry(*dish->object, table.PositionForDish());
    game.Play(1);
    EXPECT_EQ(DinerRoot::Of(*host->scope).Analytics.Properties.FoodOmissions, 1);
    Carry(*dish->object, At("Gravik").ToWorld({0, 2.4f}));
    game.Play(1.5f);
    // Null means that the dish was eaten; after the wrong table it was still there to be carried
    // again.
    EXPECT_FALSE(dish);
    EXPECT_EQ(Saved("GravikFed"), 1);
}

TEST_F(DinerVisit, TheExactPriceBuysAndLessChangesNothing) {
    OpenMenu(R"({ "metaTutorialPlayed": true, "money": 5 })");
    const auto signs = game.FindAll<MapItem>();
    game.Tap(*signs[1]->object);
    EXPECT_EQ(Saved("money"), 5);
    game.Tap(*signs[0]->object);
    // The second tap hits a sign that is already sold. The single FoodCount event below shows that
    // it buys nothing.
    game.Tap(*signs[0]->object);
    game.Play(2.5f);
    EXPECT_EQ(Saved("money"), 0);
    EXPECT_EQ(host->Progress()["dishes"].Compact(), R"([{"idx":2,"purchased":true}])");
    EXPECT_EQ(std::ranges::count(host->Events(), "FoodCount"), 1);
    EXPECT_EQ(game.FindAll<MapItem>().size(), signs.size() - 1);
}

TEST(Streak, OnlyAnUnbrokenRunChangesTheTuningAndOnlyWithinItsBounds) {
    LevelConfig level{.customerFailCount = 2, .customerSuccessCount = 3, .dishSpeed = {2, 1.5f, 4, 1, -2}};
    Streak streak;
    // Two served, one lost, two served: neither the run of 3 nor the run of 2 is reached, so the
    // speed stays 2.
    for (const bool served : {true, true, false, true, true}) streak.Count(served, level);
    EXPECT_EQ(level.dishSpeed.value, 2);
    streak.Count(true, level);
    EXPECT_EQ(level.dishSpeed.value, 3);
    for (const bool served : {false, false}) streak.Count(served, level);
    // Two failures take 3 down by 2 to 1, and the lower bound lifts it to 1.5.
    EXPECT_EQ(level.dishSpeed.value, 1.5f);
}

TEST(DishService, TheCounterBringsWhatIsMissingElseOneOfTheNewest) {
    const GameConfig config{.dishes = {{0, 0, "a"}, {1, 0, "b"}, {2, 0, "c"}, {3, 9, "dear"}}};
    const DinerProgressData progress;
    const DishService dishes(config, progress);
    EXPECT_EQ(dishes.GetNextDishForRotation({"b", "a"}, {"b"}, 1), "a");
    std::set<std::string> drawn;
    // Nothing is missing now, and 2.5 rounds to the even 2, so only the two newest bought dishes
    // can come; "dear" costs 9 and is not bought.
    for (int i = 0; i < 50; ++i) drawn.insert(dishes.GetNextDishForRotation({"a"}, {"a"}, 2.5f));
    EXPECT_THAT(drawn, ElementsAre("b", "c"));
}
