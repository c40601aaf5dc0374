/*
 * Plays the map against a test host and checks what is heard, sent and saved. MapVisit carries one
 * child's records through several visits: its helpers tap an island, read the launch message,
 * return with a win or a loss and start the map again. Events and ways out are those of the
 * current visit, while progress and gifts last from one to the next. The layout test plays nothing
 * and only measures the records.
 */
#include "common/log/LogRecorder.h"
#include "engine/scene/Settings.h"
#include "games/gamemap/Games.h"
#include "games/gamemap/scene/MapController.h"
#include "games/gamemap/scene/MapItem.h"
#include "games/giftroom/Games.h"
#include "games/shared/testing/GameTest.h"

using namespace engine;
using namespace gamemap;
using testing::ElementsAre;

namespace {

struct MapVisit : shared::GameTest {
    MapVisit() : GameTest(Games().front()) {}

    void Start() {
        host->Start();
        game.Play(3);
    }
    void TapIsland(int index) { game.Tap(At("Island" + std::to_string(index))); }
    // The launch is the last message once the visit is left, which takes a while because the cover
    // comes first.
    Json AwaitLaunch() {
        EXPECT_TRUE(game.PlayUntil([&] { return Left(); }, 15));
        return host->messages.back();
    }
    // The app ends, and the child opens the map from the catalog.
    void Restart() {
        ComeAgain();
        host->record = fromCatalog;
        Start();
    }
    // Taps twice yet expects one way out: the second tap must not launch the game again.
    void PlayIsland(int index, const char* gameId, int level, bool wins = true) {
        TapIsland(index);
        TapIsland(index);
        const Json launch = AwaitLaunch();
        EXPECT_EQ(host->WaysOut().size(), 1u);
        EXPECT_EQ(launch["gameId"], gameId);
        EXPECT_EQ(launch["gameParams"]["gameMapLevel"], level);
        ReturnToMap(wins);
        Start();
    }
    // Nothing is tapped on the map, as it launches the room itself once the gift is reached.
    // Opened or not, the child returns without success, so the gift records alone tell the two
    // apart.
    void VisitGiftRoom(bool opens) {
        AwaitLaunch();
        FollowLaunch(giftroom::Games().front());
        Start();
        if (opens) game.Tap(At("Room/Gift"));
        game.Play(opens ? 14 : 1);
        PressBack();
        ASSERT_THAT(host->WaysOut(), ElementsAre("game.bi.exit_in_map_from_game"));
        ReturnToMap(false);
    }

    // Copied before a test changes the record, so Restart can bring back a start without a game's
    // result.
    const Json fromCatalog = host->record;
};

}

TEST_F(MapVisit, AWholeRoundLosesNothingWhereverTheChildQuits) {
    Start();
    EXPECT_EQ(TimesPlayed("WelcomeFirstStart"), 1);
    PlayIsland(0, "ruzirirurevo", 1, false);
    EXPECT_EQ(TimesPlayed("ShipGoes"), 1); // after a loss the ship is there already
    PlayIsland(0, "ruzirirurevo", 1);
    // Checkpoint 200 went out with the first launch and is saved, so the first win brings 300
    // alone.
    EXPECT_THAT(host->Events(), ElementsAre("Achieved 300"));
    const Json layout = host->Progress()["layoutId"];
    Restart();
    PlayIsland(1, "animalpuzzle", 1);
    Restart();
    PlayIsland(2, "mosaic", 1);
    // The third win completes the iteration, and Settle has had the gift unlocked before the map
    // was shown.
    EXPECT_THAT(host->Events(), ElementsAre("GameEnd"));
    EXPECT_EQ(host->metaInfo.availableGift, "0");

    Restart(); // on the way to the gift
    // The saved Checkpoint500 keeps the end from being reported twice.
    EXPECT_THAT(host->Events(), testing::IsEmpty());
    VisitGiftRoom(false);
    Start();
    // An unopened gift leaves the iteration open, and so its layout.
    EXPECT_EQ(host->Progress()["layoutId"], layout);
    VisitGiftRoom(true);
    // Replaces the return from the room by a start from the catalog: the opened gift must be
    // recognised from the records.
    Restart();
    EXPECT_THAT(*host->metaInfo.collectedGifts, ElementsAre("0"));
    EXPECT_THAT(host->Events(), ElementsAre("GameStart"));
    EXPECT_EQ(host->properties["Iteration"], 2);
    EXPECT_EQ(host->properties["Islands"], 5);
    PlayIsland(0, "mosaic", 2);
}

TEST_F(MapVisit, OtherIslandsAndTheGiftOnlyAnswer) {
    // One game is done, so island 0 is passed, 1 is current and 2 is locked. The saved checkpoint
    // and play time keep the start and 300 out of the events.
    host->SetProgress(R"({ "gamesCompleted": 1, "firstStart": false, "checkpoint300": true, "mapIterationPlayTime": 30 })");
    Start();
    TapIsland(0);
    TapIsland(2);
    game.Tap(At("Gift"));
    game.Press(game.ScreenPointOf(At("Island1"))); // a resting finger
    game.Play(0.4f);
    game.Release();
    game.Play(2);
    EXPECT_FALSE(Left());
    EXPECT_EQ(TimesPlayed("TapIncorrect"), 3);
    EXPECT_EQ(TimesPlayed("TapPassed_1") + TimesPlayed("TapPassed_2"), 1);
    EXPECT_EQ(TimesPlayed("TapLocked_1") + TimesPlayed("TapLocked_2"), 1);

    PressBack();
    // The current island, but tapped after back: it must not launch any more.
    TapIsland(1);
    game.Play(3);
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.exit_game"));
    EXPECT_THAT(host->Events(), ElementsAre("Exit"));
    EXPECT_EQ(host->Progress()["giftTapsCount"], 1);
    // 30 were saved; 3 + 0.4 + 2 and the time of the taps come on top. The 3 played after back do
    // not count.
    EXPECT_NEAR(host->Progress()["mapIterationPlayTime"].AsNumber(), 36, 1);
}

TEST_F(MapVisit, WithoutAConfigurationItLeavesAndWithoutAWonLevelAGameBegins) {
    const common::LogRecorder log;
    host->SetProgress(R"({ "iterationsCompleted": 1 })"); // whose first game follows one that was never won
    Start();
    TapIsland(0);
    ASSERT_TRUE(game.PlayUntil([&] { return Left(); }));
    EXPECT_EQ(host->messages.back()["gameParams"]["gameMapLevel"], 1);

    ComeAgain();
    // Without game parameters there is no gameMapConfig, so Run gives up before a map is built.
    host->record.Set("webgame", Json::Members{});
    Start();
    EXPECT_EQ(log.Count("Missing game-map config!"), 1);
    EXPECT_THAT(host->WaysOut(), ElementsAre("game.bi.exit_game"));
}

TEST_F(MapVisit, EveryLayoutFitsTheNarrowestAndTheLowestScreen) {
    std::map<int, int> layoutsByCount;
    const auto layouts = LoadRecord<std::vector<MapLayout>>(*host->scope, "GameMap/Layouts");
    for (const MapLayout& layout : *layouts) {
        ++layoutsByCount[layout.SupportedCount()];
        std::set<std::string> views;
        for (const MapLayoutItemAttributes& item : layout.items) {
            // A view may appear once per layout. The empty one counts as well, so at most one item
            // has none.
            EXPECT_TRUE(views.insert(item.view).second) << layout.id;
            // At scale 1 an item with a view may lie up to 6.93 from the middle (6.93 + 2.1 =
            // 9.03), one without up to 7.63.
            EXPECT_LE(std::abs(item.at.x) + (item.view.empty() ? 1.4f : 2.1f) * layout.scale, 9.03f) << layout.id;
            EXPECT_LE(item.at.y + 3 * layout.scale, 5) << layout.id;
            EXPECT_GE(item.pathTo.to.y, -4.6f) << layout.id;
            EXPECT_GE(item.pathTo.to.x - 1.7f * layout.scale, -9.03f) << layout.id; // the sail
        }
    }
    // Two for each count, so that GetLayout can avoid the one completed last.
    for (int count = 1; count <= 6; ++count) EXPECT_EQ(layoutsByCount[count], 2) << count;
}

TEST_F(MapVisit, ATesterSkipsAndResets) {
    host->record.Set("dev", true);
    Start();
    const auto press = [&](const char* path) {
        game.Tap(At(path));
        game.Play(2);
    };
    press("QAButtons(Clone)/QA");
    press("QAButtons(Clone)/Panel/Row/Next");
    // Next arrives as Won, and Travel has saved the new count by now.
    EXPECT_EQ(host->Progress()["gamesCompleted"], 1);
    press("QAButtons(Clone)/Panel/Row/Reset");
    EXPECT_EQ(host->Progress()["gamesCompleted"], 0);
    // The button goes by the text it was added with.
    press("QAButtons(Clone)/Panel/Row/LVL100\noff");
    press("QAButtons(Clone)/QA");
    PlayIsland(0, "ruzirirurevo", 100);
}
