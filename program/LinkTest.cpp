/*
 * Hands links to the app before it has started up and while it runs, and checks where it ends up.
 * A link that arrives early is kept through the start, and through sign-in and birth date where
 * these are due, and is then used once. An unknown game leads back to the catalog with a popup.
 */
#include "app/onboarding/testing/TestParent.h"
#include "app/onboarding/windows/BirthDateWindow.h"
#include "app/onboarding/windows/NoticeWindows.h"
#include "app/root/testing/TestApp.h"
#include "common/widgets/ErrorPopup.h"
#include "games/all/AllGames.h"

using namespace app;

namespace {

constexpr char gameLink[] = R"(gravik://open?run_game={"m":"catalog.w.launch_game","gameId":"animalpuzzle"})";

}

TEST(Link, OpensItsGameOnceAtTheStartAndWhileTheAppRuns) {
    TestApp app(games::All());
    app.SkipOnboarding();
    app.Launch().services->deepLinks.LinkArrived(gameLink);
    ASSERT_TRUE(app.Reaches<mvu::Model::BuildInGameSession>());

    // The restart must end in the catalog: the link has been used up and may not open the game
    // again.
    app.root().StartRestartGame();
    ASSERT_TRUE(app.ReachesCatalog());
    EXPECT_EQ(app->Scopes().size(), 1u);

    app.services().deepLinks.LinkArrived(gameLink);
    ASSERT_TRUE(app.Reaches<mvu::Model::BuildInGameSession>());
    app.services().deepLinks.LinkArrived(R"(gravik://open?run_game={"gameId":"no-such-game"})");
    EXPECT_TRUE(app.ReachesCatalog());
    EXPECT_TRUE(app.PlayUntil([&] { return bool(app.Find<common::SomeIssuePopup>()); }));
}

TEST(Link, StartsAnInAppGameOnAFirstRunOffline) {
    TestApp app(games::All());
    // Stopped before Launch, so that no request of the start is answered.
    app.server.Stop();
    app.SkipOnboarding();
    app.Launch().services->deepLinks.LinkArrived(R"(gravik://open?run_game={"gameId":"mg:Read"})");
    EXPECT_TRUE(app.Reaches<mvu::Model::GameSession>());
}

TEST(Link, GetsPastNeitherTheFunnelNorTheEndOfPlayTime) {
    TestApp app(games::All());
    app.Launch().services->deepLinks.LinkArrived(gameLink);
    ASSERT_TRUE(app.PlayUntil([&] { return bool(app.Find<StartWindow>()); }));
    TestParent::SignIn("11");
    ASSERT_TRUE(app.PlayUntil([&] { return bool(app.Find<BirthDateWindow>()); }));
    TestParent::EnterBirthDate();
    ASSERT_TRUE(app.Reaches<mvu::Model::BuildInGameSession>());

    app.Find<TimerController>()->Start(1);
    ASSERT_TRUE(app.PlayUntil([&] { return app.services().timer.IsBlocked(); }));
    app.services().deepLinks.LinkArrived(gameLink);
    ASSERT_TRUE(app.IsIn<AppModel::Restarting>());
    ASSERT_TRUE(app.Reaches<mvu::Model::BuildInGameSession>());
    app.Play(1);
    // The game is open, but its clock stands still, so the link wins no play time after the timer
    // has blocked.
    EXPECT_EQ(app->Scopes().back()->GetClock().scale, 0);
}
