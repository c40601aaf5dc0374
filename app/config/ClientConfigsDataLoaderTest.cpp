#include "app/config/ClientConfigsDataLoader.h"
#include "app/config/UrlData.h"
#include "app/content/ContentStore.h"
#include "app/data/testing/TestDataFolder.h"
#include "app/network/BaseNetworkingService.h"
#include "engine/TestScene.h"

using namespace app;
using namespace engine;

TEST(ClientConfigsDataLoader, WaitsOnceARunAndForThreeMinutesAtMost) {
    const TestDataFolder data;
    TestScene game;
    BaseNetworkingService network("http://127.0.0.1:1");
    ContentStore content;
    ClientConfigsDataLoader loader(content.configs);
    loader.InjectDependencies(network.ConnectionStatusManager());
    network.ConnectionStatusManager().ForceSetStatus(GameConnectionStatus::Online, "");
    const Completion<> wrapper;
    loader.LoadWrapperContent = [&] { return wrapper; };
    std::string phase;
    int complaints = 0;
    loader.LogEvent.Subscribe(loader, [&](auto, const common::EventParameters& event) { phase = event.at(0).second.AsText(); });
    loader.ShowNoInternetConnection.Subscribe(loader, [&] { ++complaints; });

    const Task<> first = loader.BeginLoad();
    EXPECT_TRUE(loader.BeginLoad().Done());
    ASSERT_TRUE(game.WaitUntil([&] { return phase == "ClientLatestData_Loaded"; }));
    EXPECT_EQ(UrlData::Urls->StaticDataUrls.at("math"), "json-storage://staticdatagamesurls/math2.json");
    EXPECT_FALSE(game.PlayUntil([&] { return first.Done(); }, 140));
    EXPECT_TRUE(game.PlayUntil([&] { return first.Done(); }, 41));
    EXPECT_EQ(complaints, 1);
    wrapper.Complete();
    EXPECT_EQ(phase, "End");

    loader.Restart();
    EXPECT_TRUE(game.Await(loader.BeginLoad()));
    EXPECT_EQ(complaints, 1);
}
