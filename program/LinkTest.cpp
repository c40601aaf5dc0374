#include "app/root/testing/TestApp.h"
#include "games/all/AllGames.h"

using namespace app;

TEST(Link, OpensItsGameOnceAtTheStartAndWhileTheAppRuns) {
    const std::string link = R"(gravik://open?run_game={"m":"catalog.w.launch_game","gameId":"animalpuzzle"})";
    TestApp app(games::All());
    app.SkipOnboarding();
    app.Launch().services->deepLinks.LinkArrived(link);
    ASSERT_TRUE(app.Reaches<mvu::Model::BuildInGameSession>());

    app.root().StartRestartGame();
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_EQ(app->Scopes().size(), 1u);

    app.services().deepLinks.LinkArrived(link);
    ASSERT_TRUE(app.Reaches<mvu::Model::BuildInGameSession>());
    app.services().deepLinks.LinkArrived(R"(gravik://open?run_game={"gameId":"no-such-game"})");
    EXPECT_TRUE(app.ReachesCatalog());
}
