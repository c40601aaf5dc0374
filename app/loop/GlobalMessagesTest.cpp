/*
 * Drives a complete app loop by messages and checks the rules that hold in every state. The first
 * test works through a table of messages in a stopped loop and compares the commands, the model
 * and the state after each one. The other two follow the messages that do change the state: the
 * version screen, and the token drop with its limit.
 */
#include "app/loop/testing/TestRun.h"

using namespace app;

TEST(GlobalMessages, ActEvenWhereStartUpHasStopped) {
    TestRun run;
    // Sent before any start-up step, so whatever is handled from here on is handled by the rules
    // for every state.
    run.msgs.assertFail();
    IGlobalModel& global = run.global;
    const auto config = std::make_shared<const RemoteConfig>();
    // The rows run in order on one loop and build on each other. The user is first sent without an
    // account and then with account 42, which turns "notAuthorized" into "authorized", and
    // dropping the user must unsubscribe that same 42. Likewise the row for the unknown game has
    // no check of its own: the next one shows that the map still holds nothing but "maze".
    const struct {
        Msg msg;
        std::string_view commands;
        // Rows without a check of their own rely on this default; their commands are still
        // compared.
        std::function<bool()> thenHolds = [] { return true; };
    } cases[] = {
        {Msg::messengerOpened(), "", [&] { return global.IsMessengerOpened; }},
        {Msg::updateLanguage(Language::Eng), "HandleLanguageChanged", [&] { return global.Language() == Language::Eng; }},
        {Msg::setOnboardingCompleted(), "SaveFunnelCompleteFlag", [&] { return global.IsOnboardingFinishedAlready; }},
        {Msg::remoteConfigUpdated(config), "HandleRemoteConfigUpdated, HandleDailyStatus",
         [&] { return global.RemoteConfig == config; }},
        {Msg::runCountChanged(7), "", [&] { return global.RunCount == 7; }},

        {Msg::updateCurrentMiroskVentrel({}), "HandleVentrelChanged, SetVentrelCache, AnalyticsUpdateMiroskId",
         [&] { return !run.Last<Cmd::SetVentrelCache>().exists; }},
        {Msg::updateUser({}), "HandleUserUpdated, AnalyticsUpdateMiroskId, SendMiroskAuthStatus",
         [&] { return run.Last<Cmd::SendMiroskAuthStatus>().authStatus == "notAuthorized"; }},
        {Msg::updateCurrentMiroskVentrel(Script::ParentAccount()),
         "HandleVentrelChanged, AnalyticsUpdateMiroskId, SetCrashlyticsUserId, SetVentrelCache, PelnorSubscribe",
         [&] { return run.Last<Cmd::SetCrashlyticsUserId>().userId == "42" && run.Last<Cmd::SetVentrelCache>().exists; }},
        {Msg::updateUser(Script::ParentUser()), "HandleUserUpdated, AnalyticsUpdateMiroskId, SendMiroskAuthStatus",
         [&] { return run.Last<Cmd::SendMiroskAuthStatus>().authStatus == "authorized" && global.User.Auth.Puid == 42; }},
        {Msg::dropUserToDefault(), "HandleVentrelChanged, AnalyticsUpdateMiroskId, PelnorUnsubscribe, CancelAllCommands",
         [&] { return run.Last<Cmd::PelnorUnsubscribe>().ventrel.Uid == 42 && !global.CurrentVentrel.Exists; }},

        {Msg::updateDeepLinkData({{"old", "1"}}), ""},
        {Msg::updateDeepLinkData({{"run_game", "{}"}, {"source", "event"}}), ""},
        {Msg::runningGameDeepLinkHandled(), "", [&] { return global.DeepLinkData == TextMap{{"source", "event"}}; }},

        {Msg::updateGamesDifficulty(TextMap{{"maze", "easy"}}, DifficultyByAge()), ""},
        {Msg::updateGameDifficulty("unknown", "hard"), ""},
        {Msg::updateGameDifficulty("maze", "hard"), "", [&] { return global.DifficultyOfGames == TextMap{{"maze", "hard"}}; }},
        {Msg::setAllGamesDifficulty({{"cats", "easy"}}, "easy"), "UpdateTotalGameDifficultyInChild",
         [&] { return global.DifficultyOfGames == TextMap{{"cats", "easy"}}; }},
        {Msg::allGamesDifficultyInited(), ""},

        {Msg::setWebGameInfo(WebGameInfo{.id = "maze"}), "", [&] { return global.WebGameInfo->id == "maze"; }},
        {Msg::exitFromGame(true), "SaveLaunchedGameLevelCompletedFlag",
         [&] { return run.Last<Cmd::SaveLaunchedGameLevelCompletedFlag>().flag; }},
        {Msg::reinitializeMeta(), "InitializeMeta"},
        {Msg::setFeatureFlags({}), "SetFeatureFlags"},
        {Msg::showTimerWidget(nullptr), "ShowTimerWidget"},
        {Msg::hideTimerWidget(), "HideTimerWidget"},
    };
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.msg.Name());
        // Leaves just the commands of this row for the comparison, which also covers their order.
        run.commands.clear();
        run.msgs.Send(expected.msg);
        EXPECT_EQ(run.CommandNames(), expected.commands);
        EXPECT_TRUE(expected.thenHolds());
        // None of the rows may lead out of the stopped state.
        EXPECT_TRUE(run.app.loop.Model().Is<AppModel::AssertionFailed>());
    }
    // Messages without commands, too, must have met a rule and not merely been ignored.
    EXPECT_EQ(run.log.Count("Unhandled"), 0);
}

TEST(GlobalMessages, TheUpdateScreenIsAskedForOnce) {
    TestRun run;
    run.msgs.versionNotSupported();
    run.msgs.versionNotSupported();
    EXPECT_TRUE(run.app.loop.Model().Is<AppModel::VersionNotSupported>());
    // One name for two messages: the second one issued nothing.
    EXPECT_EQ(run.CommandNames(), "ShowVersionNotSupported");
    EXPECT_EQ(run.log.Count("Unhandled"), 0);
}

TEST(GlobalMessages, TheTokenIsDroppedThreeTimesAtMost) {
    TestRun run;
    ASSERT_TRUE(run.StartsUp());
    for (int drop = 0; drop < 3; drop++) {
        // Every request in flight is refused; together they are one drop.
        run.msgs.forceDropMiroskTokenAndRestart();
        // Arrives while the token is being dropped, and the one further down while the app
        // restarts. Neither may count: with three requests a round, the three drops would
        // otherwise be gone after the first round.
        run.msgs.forceDropMiroskTokenAndRestart();
        ASSERT_TRUE(run.Reaches(AppModel::Case::Restarting));
        run.msgs.forceDropMiroskTokenAndRestart();
        ASSERT_TRUE(run.ReachesCatalog());
    }
    // Forgets the commands of the three rounds, so that the check below sees those of the fourth
    // drop alone.
    run.commands.clear();
    run.msgs.forceDropMiroskTokenAndRestart();
    EXPECT_TRUE(run.app.loop.Model().Is<AppModel::TokenDropsLimitError>());
    EXPECT_TRUE(run.commands.empty());
    // The limit is no dead end: an ordinary restart still leads to the catalog.
    run.msgs.restart();
    EXPECT_TRUE(run.ReachesCatalog());
}
