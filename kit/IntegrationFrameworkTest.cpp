/*
 * Links a full set of modules and runs them against a TestHost, or against their mocks when the
 * context denies that there is a bridge. The fixture's Link builds a new framework each time, so a
 * second call shows what outlasts the first. Further tests need no host: they read start records
 * from text and walk through the mock gifts.
 */
#include "kit/IntegrationFramework.h"
#include "engine/TestScene.h"
#include "engine/storage/Files.h"
#include "kit/Analytics.h"
#include "kit/GameProgress.h"
#include "kit/LocalJsonLoader.h"
#include "kit/MockMetaProgressClient.h"
#include "kit/WebDownloader.h"
#include "kit/testing/TestHost.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace kit;
using testing::ElementsAre;

namespace {

// The default of 1 differs from the mock's 5 and the file's 3, so a test can tell where its
// progress came from.
struct Stars {
    void Describe(JsonMembers& members) { members("stars", stars); }
    int stars = 1;
};

struct NoHost : RuntimeContext {
    bool IsCindralBridgeAvailable() const override { return false; }
};

struct Framework : testing::Test {
    // The bridge is linked last and the downloader first, the reverse of the order in which the
    // strategy starts them: linking order must not matter.
    void Link(const IRuntimeContext& context = RuntimeContext(), std::shared_ptr<IGameProgressClient> realProgress = nullptr) {
        IntegrationModulesLinker linker(context);
        linker.Link<WebDownloader>(std::make_shared<WebDownloadClient>());
        linker.Link<MetaProgress>(std::make_shared<MockMetaProgressClient>(MockText("")));
        linker.Link<GameProgress<Stars>>(std::make_shared<MockProgressClient>(MockText(R"({"stars": 5})")), realProgress);
        linker.Link<Analytics<Stars>>(std::make_shared<MockAnalyticsClient>());
        linker.Link<BridgeInitialzier>(std::make_shared<MockBridgeInitializerClient>(MockText(*host.scope, "mock_dto")));
        integration.emplace(linker.GetModules());
        // The framework is in place before it is initialised, because this callback uses it and
        // may run inside the call.
        integration->Initialize([this] { integration->HideHTMLSplashScreen(); });
    }
    GameProgress<Stars>& Progress() { return integration->GetModule<GameProgress<Stars>>(); }

    TestScene game;
    TestHost host{{"probe", {"kit/test-resources"}, "Root", "mock_dto"}};
    std::optional<IntegrationFramework> integration;
};

}

TEST_F(Framework, StartsItsModulesInOrderInsideTheHandshake) {
    host.metaInfo.availableGift = "ball";
    Link();
    // Too early, as the host has not started: game_initialized must still come once, and after the
    // loads.
    integration->HideHTMLSplashScreen();
    host.Start();
    EXPECT_THAT(host.Ids(), ElementsAre("lc.w.js_ready", "game.bi.load_progress", "game.bi.get_meta_info", "game.bi.game_started",
                                        "game.bi.game_initialized"));
    EXPECT_EQ(integration->GetModule<MetaProgress>().Data.availableGift, "ball");
    EXPECT_EQ(integration->GetLanguage(), Language::Eng);
    EXPECT_TRUE(integration->GetLaunchType().FromMap());
    EXPECT_EQ(integration->GetDifficulty(), Difficulty::Hard);
    // Modules are found by their exact type, so Analytics<int> is not Analytics<Stars>.
    EXPECT_THROW(integration->GetModule<Analytics<int>>(), common::ArgumentException);
}

TEST_F(Framework, MocksServeWhereThereIsNoHost) {
    host.Start();
    Link(NoHost());
    EXPECT_EQ(Progress().Data.stars++, 5);
    Progress().Save();
    // The new mock client again holds the text with 5, yet 6 comes back: what was saved goes
    // before the mock's text.
    Link(NoHost());
    EXPECT_EQ(Progress().Data.stars, 6);
    EXPECT_TRUE(host.messages.empty());
}

TEST_F(Framework, ProgressComesBackOrStartsAnew) {
    ASSERT_TRUE(WriteFile(host.ProgressFile("old"), R"({"stars": 3})"));
    host.Start();
    Link(RuntimeContext(), std::make_shared<MigrationProgressClient>("old"));
    EXPECT_EQ(Progress().Data.stars++, 3);
    Progress().Save();
    Progress().ResetData();
    // The saved 4 replaces what ResetData left, so the reset did not reach the store. An empty
    // callback is accepted.
    Progress().Load({});
    EXPECT_EQ(Progress().Data.stars, 4);

    // A list is not a progress record, so the default of 1 is used instead of an error.
    ASSERT_TRUE(WriteFile(host.ProgressFile("probe"), "[4]"));
    Progress().Load({});
    EXPECT_EQ(Progress().Data.stars, 1);
}

TEST_F(Framework, AnalyticsReportTheFunnelWithItsTimes) {
    host.Start();
    Link();
    auto& analytics = integration->GetModule<Analytics<Stars>>();
    analytics.GameStart(true);
    analytics.Achieved(300, true);
    analytics.Achieved(300, true);
    game.Engine::Frame(2.5f);
    analytics.GameStart(false);
    EXPECT_EQ(host.properties["Status"], "NotFinished ");
    analytics.Achieved(300, true);
    analytics.Achieved(300, false);
    game.Engine::Frame(3.5f);
    analytics.Properties.stars = 9;
    analytics.GameFinished("Finished");
    EXPECT_THAT(host.Events(), ElementsAre("GameStart", "Achieved 300", "Achieved 300", "Achieved 300", "GameEnd"));
    EXPECT_EQ(host.messages.back()["parameters"], R"({"GameEndType":"Finished"})");
    // GamePlayTime runs from the second GameStart: 3.5 seconds, reported as 4. The total is 2.5 +
    // 3.5 = 6. Two GameStart calls left one event, and four of Achieved left three.
    EXPECT_EQ(host.properties, *Json::Parse(R"({"Screen": "Game", "Checkpoint": "500", "Status": "Finished ", "stars": 9,
                                                "GamePlayTime": 4, "TotalGamePlayTime": 6})"));
}

// A level of -1 means the catalog, while no parameters at all give "undefined". The text "2"
// passes for a level, "Auto" matches whatever its case, and an unknown difficulty is no error. In
// the last row the first success found, false, beats the later true.
TEST(StartRecord, TellsHowTheGameWasLaunched) {
    const struct {
        const char *params, *launch, *difficulty;
        bool hasSuccess, success;
    } cases[] = {
        {"null", "undefined", "undefined", false, false},
        {R"({"gameMapLevel": -1, "difficulty": "odd", "params": [{"success": true}]})", "catalog", "undefined", true, true},
        {R"({"gameMapLevel": "2", "difficulty": "Auto", "params": [{}, {"success": false}, {"success": true}]})", "map", "auto",
         true, false},
    };
    for (const auto& one : cases) {
        const auto dto = LocalJsonLoader::LoadFromAsset<InitializeDto>(R"({"timer": null, "webgame": {"gameParams": )" +
                                                                       std::string(one.params) + "}}");
        EXPECT_EQ(LaunchType::FromDto(&dto), one.launch) << one.params;
        EXPECT_EQ(Difficulty::FromDto(&dto), one.difficulty) << one.params;
        EXPECT_EQ(dto.webgame->ContainsSuccessParam(), one.hasSuccess) << one.params;
        EXPECT_EQ(dto.webgame->GetGameSuccess(), one.success) << one.params;
    }
    // The constructor takes the short code, but a text to compare with is not translated: "ru"
    // does not equal a Language made from "rus".
    EXPECT_TRUE(Language("ru") == "RUS" && Language("rus") != "ru");
    EXPECT_THROW(Language("de"), common::ArgumentException);
}

TEST(MockGifts, ComeInOrderAndThenRoundAgain) {
    // Every call makes a new client, so the place in the list has to be kept outside it. "-"
    // stands for no gift on offer.
    const auto offered = [](std::string gifts, int loop) {
        MockMetaProgressClient client(MockText(""),
                                      MockText(R"({"Gifts": )" + gifts + R"(, "LoopLastGifts": )" + std::to_string(loop) + "}"));
        std::string id;
        client.UnlockNextGift();
        client.Load([&](const MetaInfo& info) { id = info.availableGift.value_or("-"); });
        client.TakeGift();
        return id;
    };
    std::string story = offered("[]", 0);
    // Loops 0, 0, 0 give a, b, c in turn; once the list is used up, 2, 2, 1, 5 give b, b, c, a. A
    // loop longer than the list is accepted.
    for (const int loop : {0, 0, 0, 2, 2, 1, 5}) story += offered(R"([{"GiftId": "a"}, {"GiftId": "b"}, {"GiftId": "c"}])", loop);
    story += offered(R"([{"GiftId": "a"}, {"GiftId": "b"}])", 0);
    EXPECT_EQ(story, "-abcbbcaa");
}
