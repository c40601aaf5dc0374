#include "app/root/testing/TestApp.h"

using namespace app;

TEST(StartUp, ReachesTheCatalogAgainAndAgainWithAndWithoutNetwork) {
    TestApp app;
    ASSERT_TRUE(app.StartsToCatalog());
    EXPECT_TRUE(app.root().global().FirstLaunch);

    ASSERT_TRUE(app.StartsToCatalog());
    EXPECT_FALSE(app.root().global().FirstLaunch);

    app.server.Stop();
    ASSERT_TRUE(app.StartsToCatalog());

    app.root().StartRestartGame();
    ASSERT_TRUE(app.ReachesCatalog());
}
