#include "tools/programs/data/DataTool.h"
#include "app/data/testing/TestDataFolder.h"
#include "devserver/DevServer.h"

TEST(DataTool, PutsGetsListsAndWipesOverSeveralRuns) {
    const app::TestDataFolder folder;
    const auto run = [&](data::Words words) {
        words.insert(words.begin(), {"--data", folder / "chosen"});
        std::ostringstream out;
        const engine::Result<> done = data::Run(words, out);
        app::RealmDatabase::Dispose();
        return done ? out.str() : "failed: " + done.Why();
    };
    EXPECT_EQ(run({"put", "text", "name", "Мила"}), "");
    EXPECT_EQ(run({"put", "flag", "seen", "false"}), "");
    EXPECT_EQ(run({"put", "text", app::RealmDatabase::ACCESS_TOKEN_KEY, "token"}), "");
    EXPECT_THAT(run({"put", "int", "runs", "many"}), testing::StartsWith("failed"));
    EXPECT_THAT(run({"put", "text"}), testing::HasSubstr("Usage"));

    EXPECT_EQ(run({"get", "text", "name"}), "Мила\n");
    EXPECT_EQ(run({"list"}), "text  hkqjdx_xjaai_oju = (secret)\ntext  name = Мила\nflag  seen = false\n");
    EXPECT_EQ(run({"wipe"}), "");
    EXPECT_EQ(run({"get", "text", "name"}), "failed: There is no text name.");
}

TEST(DataTool, FetchesOnceAndFindsTheCopyAtTheNextStartWithoutAServer) {
    const app::TestDataFolder folder;
    devserver::DevServer server;
    server.Serve("/a.txt", "hello");
    const data::Words words{"--data", folder / "chosen", "fetch", server.Url("/a.txt"), server.Url("/a.txt")};
    std::ostringstream first, second;
    EXPECT_TRUE(data::Run(words, first));
    EXPECT_EQ(server.Count(), 1);
    server.Stop();
    EXPECT_TRUE(data::Run(words, second));
    EXPECT_THAT(second.str(), testing::EndsWith("/content/http-127-0-0-1/a.txt (5 bytes)\ntransfers: 0\n"));
}
