/*
 * Lets a LocalServer find its port served by another, then ends that other and expects StartIfGone
 * to start its own.
 */
#include "program/LocalServer.h"
#include "app/root/testing/LocalHosts.h"
#include "engine/TestScene.h"
#include "engine/network/Http.h"
#include "engine/storage/Files.h"

using namespace engine;

TEST(LocalServer, StandsInForThatOfAnotherUserWhenItHasEnded) {
    const TemporaryFolder folder;
    TestScene game;
    std::optional<app::LocalHosts> ofAnotherUser(std::in_place);
    // The URL is copied, as the server it comes from is gone later.
    const auto answers = [url = ofAnotherUser->server.Url()] { return SendHttp({.url = url + "/connection"}).Arrived(); };
    program::LocalServer server(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "devserver", folder.Path());
    EXPECT_FALSE(exists(folder.Path() / "requests.log")) << "one is enough";
    ofAnotherUser.reset();
    EXPECT_FALSE(answers());
    server.StartIfGone();
    // StartIfGone returns before the server listens, so the answer is waited for.
    EXPECT_TRUE(game.WaitUntil(answers));
}
