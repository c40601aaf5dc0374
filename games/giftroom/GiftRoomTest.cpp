#include "engine/figures/Figure.h"
#include "engine/text/Text.h"
#include "games/giftroom/Games.h"
#include "games/giftroom/fridge/FoodView.h"
#include "games/giftroom/fridge/FridgeController.h"
#include "games/giftroom/fridge/FridgeGravikView.h"
#include "games/giftroom/hive/HiveCell.h"
#include "games/shared/testing/GameTest.h"
#include "games/shared/touch/Draggable.h"

using namespace engine;
using namespace giftroom;
using testing::ElementsAre;

namespace {

struct GiftRoom : shared::GameTest {
    GiftRoom() : GameTest(Games().front()) {}

    void Start(std::optional<std::string> gift) {
        host->metaInfo.availableGift = std::move(gift);
        host->Start();
        game.Play(1);
    }
    void Tap(std::string_view path, float thenPlay = 1) {
        game.Tap(At(path));
        game.Play(thenPlay);
    }
    void Back() {
        PressBack();
        game.Play(1);
    }
    bool Shows(std::string_view path) const { return At(path).Active(); }
    // "S" for the selected one, "u" for the unlocked ones; the locked ones at the end are left out.
    std::string Cells() const {
        std::string states;
        for (const Ref<HiveCell>& cell : game.FindAll<HiveCell>()) states += "-uS"[int(cell->state)];
        return states.substr(0, states.find_last_not_of('-') + 1);
    }
    void TapCell(int index) {
        game.Tap(*game.FindAll<HiveCell>()[index]->object);
        game.Play(0.7f);
    }
    std::string CardName() const { return At("Hive/Card/Name").Get<Text>().text; }

    // Says what the mascot does with it.
    std::string Feed(int food, float beside = 0) {
        const Vector mouth = game.Find<FridgeGravikView>()->MouthPosition();
        game.Drag(OnScreen(*game.Find<FridgeController>()->views[food]->object), OnScreen(mouth - Vector{beside, 0}));
        game.Frame();
        return At("Fridge/Gravik/Figure").Get<Figure>().Playing();
    }
    int Count(int food) const {
        const Collection& collection = Collection::Of(*host->scope);
        return collection.Count(collection.foods[food]);
    }
};

}

TEST_F(GiftRoom, AGiftStaysIfTheChildLeavesEarlyAndCountsOnceWhenUnboxed) {
    AskForMapLevel(1);
    Start("0");
    Tap("Room/Hive");
    EXPECT_FALSE(Shows("Hive")); // the first gift comes first
    Tap("Room/Gift/Box", 12);
    Back();
    game.Play(5);
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.exit_in_map_from_game"));
    EXPECT_EQ(host->metaInfo.availableGift, "0");
    EXPECT_TRUE(host->Progress().IsNull());

    ComeAgain();
    Start("0");
    Tap("Room/Gift/Box", 0.2f);
    Tap("Room/Gift/Box", 14);
    EXPECT_EQ(host->Count("game.bi.on_take_gift"), 1);
    EXPECT_EQ(host->Progress()["hiveData"], "fly_0,fly_1,fly_2,");
    EXPECT_THAT(host->Progress()["freezerData"].AsText(), testing::StartsWith("food_0=2,food_1=0,"));
    EXPECT_TRUE(Shows("Room/Gift/Duck"));

    Tap("Room/Hive", 0.9f);
    EXPECT_EQ(Cells(), "S");
    game.Play(2);
    EXPECT_EQ(Cells(), "Suu");
}

TEST_F(GiftRoom, AGiftThatTheRoomDoesNotKnowIsTakenAsEmpty) {
    for (const char* id : {"99", "-1", "../x"}) {
        Start(id);
        Tap("Room/Gift/Box", 11);
        EXPECT_FALSE(host->metaInfo.availableGift) << id;
        EXPECT_EQ(host->Progress()["hiveData"], "fly_0,");
        ComeAgain();
    }
}

TEST_F(GiftRoom, TheGiftsHoldEveryFireflyOnceAndEveryFood) {
    Start({});
    const Collection& collection = Collection::Of(*host->scope);
    std::multiset<const ScriptableFly*> flies{&collection.flies.front()};
    std::set<const ScriptableFood*> foods;
    for (int id = 0; id < 10; ++id) {
        const Gift gift = collection.GiftAt(std::to_string(id));
        flies.insert(gift.flies.begin(), gift.flies.end());
        foods.insert(gift.food.begin(), gift.food.end());
    }
    EXPECT_EQ(flies.size(), 15u);
    for (const ScriptableFly& fly : collection.flies) EXPECT_EQ(flies.count(&fly), 1u) << fly.name;
    EXPECT_EQ(foods.size(), 15u);
}

TEST_F(GiftRoom, TheHiveChoosesTheRoomsFireflyAndBackGoesOutStepByStep) {
    host->SetProgress(R"({ "hiveData": "fly_0,fly_2,../fly_1,fly_0,", "currentFly": "../Flies", "lastID": 7 })");
    Start("3");
    Tap("Room/Hive", 0.1f);
    Tap("Room/Gift/Box", 0.1f); // neither counts while the hive opens
    Tap("Room/Fridge");
    EXPECT_EQ(Cells(), "S-u");
    EXPECT_EQ(TimesPlayed("Final_1part"), 0);
    TapCell(1);
    TapCell(2);
    EXPECT_EQ(Cells(), "u-S");
    EXPECT_EQ(game.FindAll<HiveCell>()[0]->object->At("Fly")->Get<Figure>().speed, 0);
    EXPECT_EQ(host->Progress()["currentFly"], "fly_2");
    EXPECT_EQ(host->Progress()["lastID"], 7);

    TapCell(2);
    for (const char* name : {"Droplet", "Sparky", "Droplet"}) {
        EXPECT_EQ(CardName(), name);
        Tap("Hive/Card/Switch/Next");
    }
    Back();
    EXPECT_TRUE(Shows("Hive/Strip"));
    Back();
    EXPECT_THAT(At("Room/Fly").Get<Figure>().Skins(), ElementsAre("fly_2"));

    Tap("Room/Fly");
    EXPECT_EQ(CardName(), "Droplet");
    Back();
    EXPECT_TRUE(Shows("Room"));
    Back();
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.exit_game"));
}

// A missing phrase is a fault.
TEST_F(GiftRoom, EveryCardIsToldToItsEndInBothLanguages) {
    std::string all;
    for (int i = 0; i < 15; ++i) all += "fly_" + std::to_string(i) + ",";
    host->SetProgress(R"({ "hiveData": ")" + all + "\" }");
    for (const std::string language : {"rus", "eng"}) {
        host->record.Set("language", language);
        Start({});
        Tap("Room/Fly");
        for (const ScriptableFly& fly : Collection::Of(*host->scope).flies) {
            const int before = TimesPlayed(NameOf(fly.element)), place = TimesPlayed(NameOf(fly.location));
            const int introductions = TimesPlayed("room_habitat");
            ASSERT_TRUE(game.PlayUntil([&] { return TimesPlayed(NameOf(fly.location)) > place; }, 20)) << fly.name;
            EXPECT_EQ(TimesPlayed("room_habitat"), introductions + (language == "rus")); // in English the place comes first
            ASSERT_TRUE(game.PlayUntil([&] { return TimesPlayed(NameOf(fly.element)) > before; }, 20)) << fly.name;
            EXPECT_TRUE(At("Hive/Card/Breed/Icon").FindBelow<Drawable>()->Bounds().Size().x > 0);
            Tap("Hive/Card/Switch/Next", 0);
        }
        ComeAgain();
    }
}

TEST_F(GiftRoom, TheMascotEatsEachKindInItsWayButNoThirdHelping) {
    host->SetProgress(
        R"({ "freezerData": "food_0=5,food_7=1,nonsense,food_1=x,food_0=9,../a=1,food_12=1,food_13=1,food_14=1,food_5=1" })");
    Start({});
    Tap("Room/Fridge", 2);
    game.Find<FridgeGravikView>()->favourite = &Collection::Of(*host->scope).foods[5];

    EXPECT_EQ(Feed(0, 2.1f), "1-idle");
    game.Play(1);
    EXPECT_EQ(Feed(0, 1.9f), "3-2-eat-closed");
    Feed(7); // his mouth is full
    EXPECT_EQ(Count(7), 1);
    const std::pair<int, const char*> meals[] = {{0, "3-2-eat-closed"}, {0, "6-no-more-pls"}, {0, "3-2-eat-closed"},
                                                 {7, "3-3-eat-closed"}, {12, "5-1-ice"},      {13, "5-3-tapok"},
                                                 {14, "5-2-ball"},      {5, "4-mirvel"},      {5, "1-idle"}};
    for (const auto& [food, animation] : meals) {
        game.Play(3);
        EXPECT_EQ(Feed(food), animation) << food;
    }
    EXPECT_EQ(TimesPlayed("room_fridge_food_over_1"), 0);
    Feed(0);
    EXPECT_EQ(TimesPlayed("room_fridge_food_over_1"), 1);
    EXPECT_THAT(host->Progress()["freezerData"].AsText(), testing::StartsWith("food_0=0,food_7=0,food_12=0,"));
}

TEST_F(GiftRoom, FoodInTheHandOrInTheMouthDoesNotOutlastTheFridge) {
    host->SetProgress(R"({ "freezerData": "food_0=2,food_1=1" })");
    Start({});
    Tap("Room/Fridge", 2);
    Feed(0);
    const Ref<FoodView> pear = game.Find<FridgeController>()->views[1];
    game.Press(OnScreen(*pear->object), 1);
    game.Move(OnScreen(game.Find<FridgeGravikView>()->MouthPosition()), 1);
    Back();
    game.Release(1);
    Tap("Room/Fridge", 1);
    EXPECT_EQ(pear->item->object->position, Vector{});
    EXPECT_EQ(Count(1), 1);
    Feed(0);
    EXPECT_EQ(Count(0), 0);
}
