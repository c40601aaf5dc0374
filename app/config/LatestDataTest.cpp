/*
 * Checks how the client's bundles and the list of packaged games are loaded, and how WebBundleInfo
 * treats bad values. The fixture directs the package to a temporary folder and the cluster host to
 * a local server; a test then writes the files it wants and awaits Load. The results are static
 * and outlast a test, so each check needs a reset or a new Load before it.
 */
#include "app/config/ClientLatestData.h"
#include "app/config/StreamingAssetsGamesLatestData.h"
#include "app/content/ContentStore.h"
#include "common/log/LogRecorder.h"
#include "common/settings/AdminData.h"
#include "devserver/DevServer.h"
#include "engine/TestScene.h"
#include "engine/storage/Files.h"

using namespace engine;
using namespace common;
using namespace app;

namespace {

struct LatestData : testing::Test {
    // The members are built before this body runs, so the folder and the server's address exist by
    // now.
    LatestData() {
        ApplicationUtils::SetVersion("1.2.3");
        ApplicationUtils::SetStreamingAssetsPath(package.Path());
        UseHost(server.Url("/"));
    }

    static void UseHost(std::string host) { AdminData::Instance().connectionsData.ClusterHost = host; }
    // The path below "cluster" is the path of the address below the cluster host, so
    // "latest/config/1.2.3" answers for /latest/config/1.2.3.
    void Package(const std::string& path, std::string_view text) { ASSERT_TRUE(WriteFile(package / "cluster" / path, text)); }

    TestScene scene;
    LogRecorder log;
    TemporaryFolder package;
    devserver::DevServer server;
    ContentStore store;
};

}

TEST_F(LatestData, TheClientsBundlesComeFromThePackageOrAreTheDefault) {
    // A host that is no address, and a good one with nothing in the package, must both end in the
    // default bundle.
    for (const std::string& host : {std::string("no address"), server.Url("/")}) {
        UseHost(host);
        // Without this the instance from the round before would satisfy the check below.
        ClientLatestData::Instance = nullptr;
        scene.Await(ClientLatestData::Load(store.configs));
        ASSERT_TRUE(ClientLatestData::Instance);
        EXPECT_EQ(ToJsonText(ClientLatestData::Instance->Config->Supported),
                  R"([{"name":"game-wrapper","version":null,"zip":null,"zipSize":0}])");
        EXPECT_EQ(ClientLatestData::Instance->Version, "1.2.3");
    }

    // The size is above 4,294,967,295, so it would not fit into 32 bits. The address has ".zip"
    // twice, and only the one at its end may go.
    Package("latest/config/1.2.3", R"({"config":{"gameWrapper":{"zip":"http://cdn/a.zip/quiz.zip","zipSize":5000000000}}})");
    scene.Await(ClientLatestData::Load(store.configs));
    const WebBundleInfo wrapper = ClientLatestData::Instance->Config.value().Wrapper.value();
    EXPECT_EQ(wrapper.Manifest(), "http://cdn/a.zip/quiz/manifest.json");
    EXPECT_EQ(wrapper.ZipSizeBytes, 5'000'000'000);
}

TEST_F(LatestData, TheListOfPackagedGamesIsAbsentWhenItCannotBeRead) {
    Package("latest/web-games/1.2.3", R"({"v":"1.2.3","games":[{"gameId":"quiz","protocol-url":"games-storage://quiz.zip"}]})");
    scene.Await(StreamingAssetsGamesLatestData::Load());
    ASSERT_TRUE(StreamingAssetsGamesLatestData::Config);
    EXPECT_EQ(StreamingAssetsGamesLatestData::Config->GamesData.at(0).ProtocolUrl, "games-storage://quiz.zip");

    // Overwrites the good file. The list from the first Load must not survive the failed one.
    Package("latest/web-games/1.2.3", "{");
    scene.Await(StreamingAssetsGamesLatestData::Load());
    EXPECT_FALSE(StreamingAssetsGamesLatestData::Config);
    EXPECT_EQ(log.Count("Config from streaming assets is null! url: " + server.Url("/latest/web-games/1.2.3")), 1);
}

TEST(WebBundleInfo, ReportsBadValuesAndKeepsThem) {
    LogRecorder log;
    // Only the size is bad, so one message is due and none about empty texts. An address that does
    // not end in ".zip" is its own folder.
    const WebBundleInfo bundle("quiz", "1.0", "http://cdn/quiz", 0, true);
    EXPECT_EQ(log.Count("quiz  zipSizeBytes <= 0 "), 1);
    EXPECT_EQ(log.Count("null or empty"), 0);
    EXPECT_EQ(bundle.Url(), "http://cdn/quiz");
}
