/*
 * Runs the controller against in-memory stores for two children, and checks both the answers and
 * the texts that are written. The count of saves shows when a record was held back or went to the
 * wrong account. The last test leaves the controller out and follows the order of gifts directly.
 */
#include "app/gifts/MetaGameController.h"
#include "app/gifts/MetaGameRecords.h"
#include "app/gifts/testing/TestProgressStore.h"
#include "engine/TestScene.h"

using namespace engine;
using namespace app;
using testing::ElementsAre;

namespace {

constexpr int annsId = 1, bobsId = 2;
constexpr char twoGifts[] = R"({"GamePoints": {"PointsForGame": 10, "ExcludeGames": ["room"]},
                               "Gifts": [{"GiftId": "a", "Points": 30}, {"GiftId": "b", "Points": 50}]})";

struct Gifts : testing::Test {
    TestScene game;
    std::shared_ptr<TestProgressStore> ann = std::make_shared<TestProgressStore>(), bob = std::make_shared<TestProgressStore>();
    MetaGameController gifts{[this](std::int64_t child) { return child == annsId ? ann : bob; }, twoGifts};
};

}

TEST_F(Gifts, LaunchesEarnAGiftAndPointsRestWhileItWaits) {
    gifts.Init(annsId, MetaType::Catalog);
    gifts.GameLaunched("room");
    // An excluded game returns before the save, so not even an unchanged record is written.
    EXPECT_EQ(ann->saves, 0);
    for (int launch = 0; launch < 4; ++launch) {
        // Three launches bring the 30 points for "a"; the fourth finds the gift waiting and adds
        // nothing.
        EXPECT_EQ(gifts.AvailableGift().has_value(), launch == 3);
        gifts.GameLaunched("memory");
    }
    EXPECT_EQ(gifts.GetPoints(), 30);
    gifts.TakeGift();
    // With "a" collected, the next gift is "b", which needs 50.
    EXPECT_EQ(gifts.GetMaxPoints(), 50);
    EXPECT_EQ(ann->texts["META_GLOBAL"], R"({"Points":0,"LastCollectedGift":"a","CollectedGifts":["a"]})");
}

TEST_F(Gifts, TheMapTakesOverTheCatalogsGiftsOnce) {
    ann->texts["META_GLOBAL"] = R"({"CollectedGifts":["a"]})";
    gifts.Init(annsId, MetaType::Map);
    EXPECT_EQ(ann->texts["META_GLOBAL_MAP"],
              R"({"AvailableGift":null,"LastCollectedGift":null,"CollectedGifts":["a"],"MigrationPerformed":true})");
    // No gift is unlocked yet, so this collects nothing.
    gifts.TakeGift();
    gifts.UnlockNextGift();
    // Unlocking twice without taking names the same gift again and does not skip one.
    gifts.UnlockNextGift();
    EXPECT_EQ(gifts.AvailableGift(), "b");
    gifts.TakeGift();
    gifts.Init(annsId, MetaType::Map);
    // A second takeover would have put the list back to "a" alone.
    EXPECT_THAT(gifts.GetCollectedGifts(), ElementsAre("a", "b"));
    EXPECT_EQ(gifts.AvailableGift(), std::nullopt);
}

TEST_F(Gifts, WhileTheServerIsSilentOnlyRealChangesAreWritten) {
    ann->silent = true;
    gifts.Init(annsId, MetaType::Map);
    // The record does not change by this, so it still equals the guess and is held back.
    gifts.ResetAvailableGift();
    EXPECT_EQ(ann->saves, 0);
    gifts.UnlockNextGift();
    EXPECT_EQ(ann->saves, 1);
}

TEST_F(Gifts, OneChildsGiftsNeverReachAnother) {
    ann->texts["META_GLOBAL"] = R"({"Points":20})";
    gifts.Init(annsId, MetaType::Catalog);
    common::RestartContainer::RestartAll();
    // After the restart the mock takes the launch; Ann's loaded mode would now have 30 points.
    gifts.GameLaunched("memory");
    EXPECT_EQ(gifts.GetPoints(), 0);

    ann->held.emplace();
    gifts.Init(annsId, MetaType::Catalog);
    gifts.Init(bobsId, MetaType::Catalog);
    // Ann's load ends after Bob's Init called it off, so her 20 points must not show up in his 10.
    ann->held->Complete(R"({"Points":20})");
    gifts.GameLaunched("memory");
    EXPECT_EQ(gifts.GetPoints(), 10);
    EXPECT_EQ(ann->saves, 0);
    EXPECT_EQ(bob->saves, 1);
}

TEST(NextGift, RepeatsTheLastOnesOnceAllAreCollected) {
    // With 3, the gifts c, d and e come round again. 0 acts like 1 and repeats e, and 9, more than
    // the five gifts, starts again from a.
    for (const auto& [loop, expected] : {std::pair{3, "abcdecdec"}, {1, "abcdeeeee"}, {0, "abcdeeeee"}, {9, "abcdeabcd"}}) {
        const kit::MetaGameConfig config{.LoopLastGifts = loop, .Gifts = {{"a"}, {"b"}, {"c"}, {"d"}, {"e"}}};
        GiftCollection collection;
        std::string given;
        while (given.size() < 9) {
            collection.Collect(collection.NextOf(config)->GiftId);
            given += *collection.LastCollectedGift;
        }
        EXPECT_EQ(given, expected);
    }
}
