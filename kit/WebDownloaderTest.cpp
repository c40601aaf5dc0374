/*
 * Runs the downloader with the real network client against a local server, which the scheme
 * "content" points to. The cases cover decoding by type, the byte order mark, failures as against
 * mistakes, and the end of the downloader.
 */
#include "kit/WebDownloader.h"
#include "devserver/DevServer.h"
#include "engine/TestScene.h"
#include "engine/flow/Threads.h"
#include "engine/storage/Folders.h"

using namespace engine;
using namespace kit;

namespace {

// Members are destroyed in reverse, so the downloader goes before the scene and the server. It is
// optional so that a test can end it early.
struct Downloads : testing::Test {
    Downloads() { downloader->Configure({{"content", server.Url()}}); }
    devserver::DevServer server{PackagedRoot() / "kit/test-resources"};
    TestScene game;
    std::optional<WebDownloader> downloader{std::make_shared<WebDownloadClient>()};
};

}

TEST_F(Downloads, ResolveSchemesAndDeliverTheirType) {
    server.Serve("/gifts", R"({"availableGift": "ball"})");
    EXPECT_EQ(game.Await(downloader->DownloadJsonAsync<MetaInfo>("content://gifts//"))->availableGift, "ball");
    EXPECT_EQ(server.Requests().back().headers.Find("decode_content"), "false");
    EXPECT_EQ(game.Await(downloader->DownloadAsync<Sprite>(server.Url("/ball.svg")))->Size(), (Vector{2, 2}));
    EXPECT_GT(game.Await(downloader->DownloadAsync<AudioClip>("content://sound.ogg"))->Length(), 0.2f);
}

TEST_F(Downloads, ATextLosesItsByteOrderMarkAndBytesKeepIt) {
    server.Serve("/text", "\xEF\xBB\xBFпривет");
    EXPECT_EQ(game.Await(downloader->DownloadAsync<std::string>("content://text")), "привет");
    EXPECT_EQ(game.Await(downloader->DownloadBytesAsync("content://text")), "\xEF\xBB\xBFпривет");
}

TEST_F(Downloads, FailuresGiveNothingAndMistakesThrow) {
    EXPECT_FALSE(game.Await(downloader->DownloadJsonAsync<MetaInfo>("content://missing")));
    EXPECT_EQ(game.Logged("Failed WebRequest " + server.Url("/missing")), 1);
    // The picture arrives but is not JSON, so this failure comes from decoding and not from the
    // request.
    EXPECT_FALSE(game.Await(downloader->DownloadJsonAsync<MetaInfo>("content://ball.svg")));
    // The empty address fails in ValidateUrl, the relative one when its scheme is looked for.
    for (const char* url : {"", "relative/path"}) EXPECT_THROW(downloader->DownloadText(url, {}), common::ArgumentException);
    // A fresh client has no protocols map, which throws even for a good address.
    EXPECT_THROW(WebDownloadClient().Download(server.Url()), common::Exception);
}

TEST_F(Downloads, NothingArrivesAfterTheGamesEnd) {
    downloader->DownloadText("content://ball.svg", [](auto) { ADD_FAILURE(); });
    downloader.reset();
    // Waiting until no work is left gives a late delivery its chance to fail the test.
    EXPECT_TRUE(game.WaitUntil([] { return !WorkPending(); }));
}
