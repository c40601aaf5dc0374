/*
 * Checks where a deep link ends up, first through the whole start-up and then with a session loop
 * whose commands the test answers itself. The first test looks at the final state and at the log,
 * the second at how often the launch is tried. In both, the link has to be used up whatever
 * becomes of the game.
 */
#include "app/content/UrlProtocols.h"
#include "app/loop/testing/TestRun.h"

using namespace app;

TEST(ForcedRun, ALinkLeadsToItsGameOrElseToTheCatalog) {
    // The warnings tell two refusals apart: a text that cannot be read as a launch message logs
    // one, while an unknown game or a foreign address logs none of this kind.
    const struct {
        const char *text, *state;
        int warnings = 0;
    } links[] = {
        {R"({"m": "catalog.w.launch_game", "gameId": "cs:Memory", "single": true, "queue": null})", "GameSession"},
        {R"({"gameId":"maze"})", "WebGlGameSession"},
        {"{%22gameId%22:%20%22colouring%22}", "BuildInGameSession"},
        {R"({"gameId": "map", "gameParams": {"island": 2}})", "MapGameSession"},
        {R"({"gameId": "no-such-game"})", "OnCatalog"},
        {R"({"gameId": "maze", "configUrl": "/cache/main-cdn/maze.json"})", "WebGlGameSession"},
        {R"({"gameId": "maze", "configUrl": "main-cdn://maze.json", "gameParams": {"a": "main-cdn://a"}})", "WebGlGameSession"},
        {R"({"gameId": "maze", "configUrl": "https://foreign.test/maze.json"})", "OnCatalog"},
        {R"({"gameId": "maze", "configUrl": "/cache/https/foreign.test/maze.json"})", "OnCatalog"},
        {R"({"gameId": "maze", "configUrl": "/etc/passwd"})", "OnCatalog"},
        {R"({"gameId": "maze", "gameParams": {"params": [{"text": "https://foreign.test/a.png"}]}})", "OnCatalog"},
        {R"({"gameId": "maze", "queue": ["start_minigame&maze&https%3A%2F%2Fforeign.test%2Fa"]})", "OnCatalog"},
        {R"({"m": "lc.w.initialized", "gameId": "maze"})", "OnCatalog", 1},
        {R"({"gameId": "maze", "queue": 5})", "OnCatalog", 1},
        {R"({"gameId": "maze", "gameParams": []})", "OnCatalog", 1},
        {R"({"gameId": "ma)", "OnCatalog", 1},
        {"{}", "OnCatalog", 1},
        {"[]", "OnCatalog", 1},
        {"", "OnCatalog", 1},
    };
    for (const auto& link : links) {
        SCOPED_TRACE(link.text);
        TestRun run;
        UrlProtocols::SetProtocols(ProtocolMap{{"main-cdn", "https://cdn.test"}});
        run.msgs.updateDeepLinkData({{"run_game", link.text}});
        ASSERT_TRUE(run.StartsUpTo(AppModel::Case::GameIteratorStarted));
        // The table names states after loading, GameSession and not LoadingGame, so the engine has
        // to play on before they are read.
        run.engine.Play(0.2f);

        EXPECT_EQ(run.app.session.Model().Name(), link.state);
        EXPECT_EQ(run.log.Count("cannot deserialize!"), link.warnings);
        // Catches a catalog shown twice, or shown before a game.
        EXPECT_EQ(run.log.Count("mvu.Cmd+ShowCatalog"), run.app.ShowsCatalog() ? 1 : 0);
        EXPECT_TRUE(run.global.DeepLinkData.empty());
    }
}

TEST(ForcedRun, ALaunchThatFailsEndsInTheCatalog) {
    for (const bool throws : {true, false}) {
        TestRun run;
        GameIterator session(run.global);
        int launches = 0;
        const ForcedRun forced{run.msgs, session, [&](const CatalogLaunchGameMessage&) {
                                   // The count goes up before throws is looked at, so a failing
                                   // launch is counted too. A second launch throws in both runs,
                                   // which keeps a link that was not used up from looping for
                                   // ever.
                                   if (++launches > 1 || throws) throw std::runtime_error("no such game");
                                   session.msgs.miniGameChosen(MiniGameType::Cats, {});
                               }};
        const engine::Subscription runner = session.OnCommand.Subscribe([&](const mvu::Cmd& command, const mvu::Msgs& msgs) {
            if (command.Is<mvu::Cmd::RotateToCatalog>()) msgs.rotatingForCatalogCompleted(GameConnectionStatus::Online);
            // The game fails at once, while the launch is still on the stack.
            if (command.Is<mvu::Cmd::LoadMiniGame>()) msgs.returnedToCatalog();
            if (const auto* force = command.As<mvu::Cmd::HandleForceRunGameCommand>())
                forced.HandleForceRunGameCommand(force->command, GameConnectionStatus::Online);
        });
        run.msgs.updateDeepLinkData({{"run_game", R"({"gameId": "mg:Cats"})"}});
        session.msgs.start();

        EXPECT_EQ(session.Model().Name(), "OnCatalog");
        EXPECT_EQ(launches, 1);
        EXPECT_EQ(run.log.Count("Unhandled"), 0);
        EXPECT_EQ(run.engine.TakeFaults().size(), throws ? 1u : 0u);
    }
}
