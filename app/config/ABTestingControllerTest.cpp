#include "app/config/ABTestingController.h"
#include "app/data/testing/TestDataFolder.h"
#include "devserver/DevServer.h"
#include "engine/TestScene.h"

using namespace engine;
using namespace app::ABTesting;

static std::string Document(std::string_view weightOfA, std::string_view more = "") {
    return R"({"tests": [null, {"name": "empty"}, {"name": "login", "groups": [
        {"name": "A", "weight": )" +
           std::string(weightOfA) + R"(, "tags": ["enable_passcode", "enable_client_funnel"]},
        {"name": "B", "weight": 3}])" +
           std::string(more) + "}]}";
}

TEST(ABTesting, KeepsTheGroupUntilTheTestIsCancelledOrGone) {
    const app::TestDataFolder folder;
    TestScene game;
    devserver::DevServer server;
    Tags unsupported;
    const auto run = [&](const std::string& document) {
        server.Serve("/v1.json", document);
        ABTestingController tests(server.Url() + "/v1.json");
        tests.UnsupportedTagsDetected.Subscribe(tests, [&](const Tags& tags) { unsupported = tags; });
        tests.LoadConfigAndUpdateUser();
        game.Await(tests.LoadConfigAndUpdateUser());
        return ToJsonText(tests.User());
    };
    const std::string inB = R"({"Tests":[{"Name":"login","Group":"B"}],"Tags":[]})";
    EXPECT_EQ(run(Document("0")), inB);
    EXPECT_EQ(server.Count("/v1.json"), 1);
    EXPECT_EQ(run(Document("1000000")), inB);
    EXPECT_EQ(run("no JSON"), inB);
    run(Document("1", R"(, "cancelled": {"group": "A"})"));
    EXPECT_EQ(UserTestsInfo::LoadFromPrefs().GetCurrentTag(SupportedTags::AppleIdLogin), "enable_passcode");
    EXPECT_EQ(unsupported, Tags{"enable_client_funnel"});
    EXPECT_EQ(run("{}"), R"({"Tests":[],"Tags":[]})");
}

TEST(ABTesting, DrawsByWeight) {
    const Config config = *FromJsonText<Config>(Document("1"));
    int inA = 0;
    for (int i = 0; i < 4000; ++i) inA += config.Tests.back()->GetRandomGroup()->Name == "A";
    EXPECT_NEAR(inA, 1000, 150);
}
