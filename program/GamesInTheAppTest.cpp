#include "app/root/testing/TestApp.h"
#include "app/webview/services/CommonServices.h"
#include "games/all/AllGames.h"

using namespace app;
using State = mvu::Model;

TEST(GamesInTheApp, EachStartsByItsIdAndGivesTheChildBack) {
    std::vector<kit::Game> all = games::All();
    all.push_back(all.front());
    all.back().id = "newcomer"; // no other list names it
    TestApp app(all);
    TestApp::SignIn(7);
    ASSERT_TRUE(app.StartsToCatalog());
    const auto runs = [&] {
        return app.IsIn<State::BuildInGameSession>() || app.IsIn<State::MapGameSession>() || app.IsIn<State::GameSession>();
    };
    for (const kit::Game& game : all) {
        SCOPED_TRACE(game.id);
        TileCatalogService::HandleLaunchGame({.gameId = game.id}, nullptr);
        EXPECT_TRUE(app.PlayUntil(runs, 30));
        app.Play(1);
        app.services().session.msgs.backButtonPressed();
        ASSERT_TRUE(app.ReachesCatalog());
        app.Play(0.1f);
        EXPECT_EQ(app->Scopes().size(), 1u);
    }
}
