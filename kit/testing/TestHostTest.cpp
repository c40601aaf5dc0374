/*
 * Checks, by the calls a game makes through GameProtocol, that the test host serves a game's own
 * files at the address put for "{content}" and offers gifts in the order of the list. A test
 * changes the host's fields first and then calls Start, which starts the host before it asks for
 * the record.
 */
#include "kit/testing/TestHost.h"
#include "engine/TestScene.h"
#include "kit/WebDownloadClient.h"

using namespace engine;
using namespace kit;

namespace {

struct TestHosts : testing::Test {
    void Start() {
        host.Start();
        GameProtocol::Initialize([this](const InitializeDto& dto, auto) { record = dto; });
    }

    TestScene game;
    TestHost host{{"probe", {"kit/test-resources"}, "Root", "mock_dto"}};
    InitializeDto record;
};

}

TEST_F(TestHosts, ServeTheGamesOwnResources) {
    host.record.Merge(*Json::Parse(R"({ "remoteConfig": { "protocols": { "own": "{content}" } } })"));
    Start();
    WebDownloadClient client;
    client.ConfigureProtocols(record.remoteConfig->protocols);
    EXPECT_TRUE(game.Await(client.Download("own://ball.svg")).value_or("").starts_with("<svg"));
}

TEST_F(TestHosts, HandGiftsOutInTheirOrder) {
    host.gifts.Gifts = {{"ball"}, {"kite"}};
    Start();
    // Offers ball; TakeGift moves it to the collected ones, so the next unlock passes on to kite.
    GameProtocol::UnlockNextGift();
    GameProtocol::TakeGift();
    GameProtocol::UnlockNextGift();
    EXPECT_EQ(host.metaInfo.collectedGifts, std::vector<std::string>{"ball"});
    EXPECT_EQ(host.metaInfo.availableGift, "kite");
    GameProtocol::ResetAvailableGift();
    EXPECT_FALSE(host.metaInfo.availableGift);
}
