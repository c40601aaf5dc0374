// Games of all three kinds in the whole app. The test itself speaks for the built-in games and the pages.
#include "app/catalog/islands/IslandsViewGenerator.h"
#include "app/hosting/GameHelper.h"
#include "app/hosting/minigames/MiniGameAnalyticHandler.h"
#include "app/hosting/webgames/WebGlGameConfigLoader.h"
#include "app/hosting/webgames/WebGlGameRunner.h"
#include "app/messages/Loops.h"
#include "app/messages/Messages.h"
#include "app/messages/services/CommonServices.h"
#include "app/messages/testing/TestPage.h"
#include "app/onboarding/testing/TestParent.h"
#include "app/root/testing/TestApp.h"
#include "app/ui/win/CongratulateMessage.h"
#include "app/webcontent/testing/TestWebContent.h"
#include "app/webserver/EmbeddedWebServerComponent.h"
#include "common/log/LogRecorder.h"
#include "common/widgets/ErrorPopup.h"
#include "kit/CindralBridge.h"
#include "kit/GameProtocol.h"
#include "kit/minigame/IProgressProvider.h"
#include "kit/minigame/MathTrigger.h"
#include "kit/minigame/MiniGameBase.h"

using namespace engine;
using namespace app;
using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;
namespace Game = kit::GameProtocol;

namespace hosting_test {

// Stands for a lesson in the app's hands: it keeps what the app gives it, so that a test can look
// at it afterwards, and leaves the outcome of preparing to the test.
struct Lesson : kit::MiniGameBase, kit::IMiniGameProgressAnalytic {
    // Static because the app makes the Lesson itself during the launch, so a test has to set this
    // before there is one.
    static inline std::function<Task<bool>()> prepare;

    Task<bool> PrepareToRun(std::shared_ptr<kit::IProgressProvider> given) override {
        provider = given;
        return prepare();
    }
    Task<> PreloadSounds() override { return Ready(); }
    void TakeRecord(const kit::InitializeDto& given) override { record = given; }
    void SetPaused(bool now) override { paused = now; }
    void Run() override { runs = true; }
    int GetAnalyticsLevelId() const override { return 3; }

    std::shared_ptr<kit::IProgressProvider> provider;
    kit::InitializeDto record;
    bool runs = false, paused = false;
};

}

namespace {

using hosting_test::Lesson;
using State = mvu::Model;

// The ids matter to the tests: "game-map" is launched as the map, "dig" asks for another root in
// the same bundle and is expected not to start, and "mg:Math" adds the Lesson that the tests then
// find.
std::vector<kit::Game> Games() {
    const std::vector<std::string> talker{"app/root/test-resources/talker"};
    return {{"maze", talker, "Root"},
            {"dots", talker, "Root"},
            {"game-map", talker, "Root"},
            {"dig", talker, "Mute"},
            {"mg:Math", {"app/root/test-resources/lesson"}, "Root", "", [](Components& known) { known.Add<Lesson>(); }}};
}

struct Hosting : testing::Test {
    // Subscribes once the catalog shows, so events and returns hold nothing from the start itself.
    // The two subscriptions are tied to the root of this start. prepare is set anew here because
    // it is static and an earlier test may have left a function that refers to its own locals.
    void SetUp() override {
        TestApp::SignIn(7);
        ASSERT_TRUE(app.StartsToCatalog());
        app.root().Hold(app.services().analyticsHub.OnLogEvent.Subscribe([this](const std::string& name, const Json& data) {
            if (name == "Content-Game") events.push_back(data);
        }));
        app.services().session.OnCommand.Subscribe(
            app.root(), [this](const mvu::Cmd& command, const mvu::Msgs&) { returns += command.Is<mvu::Cmd::ShowCatalog>(); });
        Lesson::prepare = [] { return Ready(true); };
    }

    static void Launch(const std::string& id, Json params = {}) {
        TileCatalogService::HandleLaunchGame({.gameId = id, .gameParams = params}, nullptr);
    }
    // Up to the answer with the start record.
    void Enter(const std::string& id, Json params = {}) {
        Launch(id, params);
        Greet();
    }
    // Plays the game's part: waits for a session of a built-in game or of the map, then asks for
    // the start record. Tests call it by itself when something other than Enter has launched the
    // game.
    void Greet() {
        ASSERT_TRUE(app.PlayUntil([&] { return app.IsIn<State::BuildInGameSession>() || app.IsIn<State::MapGameSession>(); }));
        // Without this the wait below would be content with the record of the game before.
        record.reset();
        Game::Initialize([this](const kit::InitializeDto& given, kit::Callback) { record = given; });
        ASSERT_TRUE(app.PlayUntil([&] { return record.has_value(); }));
    }
    // Gives "" when there is no progress as well as when no answer came; only the latter fails the
    // test.
    std::string Load() {
        std::optional<std::string> progress;
        Game::LoadProgress([&](const std::string& text) { progress = text; });
        EXPECT_TRUE(app.PlayUntil([&] { return progress.has_value(); }));
        return progress.value_or("");
    }
    // Reads the device's database directly, past the running game, under the key of child 7, whom
    // SetUp signs in; a missing save reads as "".
    static std::string Saved(const std::string& game) {
        return RealmDatabase::ReadWebGlGameData("7_" + game).Or({}).value_or(RealmDatabase::WebGlGameSave()).data.value_or("");
    }

    // The timer counts real time, so one long frame uses it up.
    void UseUpPlayTime() {
        app.Find<TimerController>()->Start(1);
        app->App().GetClock().realTime += 60;
        app->Frame();
        ASSERT_TRUE(app.services().timer.IsBlocked());
    }
    static void AllowMorePlay() {
        TestParent::Tap("Close");
        TestParent::PassGate();
    }

    // Lets a second pass before it looks, as the button may come or go a little after the state
    // has changed; each question thus moves the clock.
    bool ShowsBackButton() {
        app.Play(1);
        return bool(app.Find<UICommonButtonsScreen>());
    }
    void PressBack() {
        ASSERT_TRUE(ShowsBackButton());
        app->Tap(app.Find<UICommonButtonsScreen>()->GetBackButtonObject());
    }
    // Once, with nothing of the game left, and no button that comes late.
    void ExpectCatalog() {
        EXPECT_TRUE(app.ReachesCatalog());
        // Eleven seconds give a second return or a late button the time to show itself before
        // anything is counted.
        app.Play(11);
        // Exactly one return is allowed. Taking the count out lets a test call this after each of
        // several games.
        EXPECT_EQ(std::exchange(returns, 0), 1);
        EXPECT_FALSE(ShowsBackButton());
        EXPECT_EQ(app->Scopes().size(), 1u);
        EXPECT_FALSE(TestPage());
    }

    std::vector<Json> events;
    std::optional<kit::InitializeDto> record;
    int returns = 0;
    // Last member, so destroyed first, while events and returns, which its callbacks write to,
    // still exist.
    TestApp app{Games()};
};

TEST_F(Hosting, ABuiltInGameStartsSavesPausesAndGivesTheChildBack) {
    const common::LogRecorder log;
    // The value text "snow" is joined to the id, so the events name the game "maze_snow";
    // LaunchFromIcon goes in as 1 and comes out as "True".
    Enter("maze", *Json::Parse(R"({"LaunchFromIcon": 1, "params": [{"name": "gameIdIdentifyer", "value": {"text": "snow"}}]})"));
    EXPECT_EQ(record->webgame->id, "maze");
    EXPECT_EQ(Load(), "");
    Game::StartGame();
    // The name of the event becomes its Action and wins over the Action in the data, while Level
    // is passed on.
    Game::SendAnalyticsEvent("Won", Json::Members{{"Level", 2}, {"Action", "its own"}});
    ASSERT_EQ(events.size(), 3u);
    for (const auto& [name, value] :
         Json::Members{{"Action", "Won"}, {"Level", 2}, {"Game", "maze_snow"}, {"GameStarted", true}, {"LaunchFromIcon", "True"}})
        EXPECT_EQ(events.back()[name], value);
    // With true the new properties replace those in force: the next event has Mood and has lost
    // Game.
    Game::SetGameAnalyticsProperties(Json::Members{{"Mood", "merry"}}, true);
    Game::SendAnalyticsEvent("Sang", {});
    EXPECT_EQ(events.back()["Mood"], "merry");
    EXPECT_TRUE(events.back()["Game"].IsNull());
    Game::SaveProgress("level 2", [] {});

    std::string heard;
    const Subscription paused = Game::Paused.Subscribe([&] { heard += "pause "; });
    const Subscription resumed = Game::UnPaused.Subscribe([&] { heard += "go"; });
    app->SetFocus(false);
    app->SetFocus(true);
    EXPECT_EQ(heard, "pause go");
    Game::ShowConnectionErrorPopup();
    EXPECT_TRUE(app.Find<common::OfflinePopup>());
    PressBack();
    ExpectCatalog();
    EXPECT_FALSE(app.Find<common::OfflinePopup>());
    EXPECT_EQ(log.Count("\"mirosk\""), 0) << "the start record, which holds the token, is in the log";

    ASSERT_TRUE(app.StartsToCatalog());
    Enter("maze");
    EXPECT_EQ(Load(), "level 2");
    Game::HideHTMLBackButton();
    EXPECT_FALSE(ShowsBackButton());
    Game::ExitGame();
    EXPECT_TRUE(app.ReachesCatalog());
}

// Two seconds is less than the three that NetworkPatience grants a single step, so even one
// patient wait for an answer would fail this.
TEST_F(Hosting, ASilentServerHoldsNobodyUpOnTheWayBackToTheCatalog) {
    Enter("maze");
    app.server.Misbehave("/*", {.never = true});
    Game::ExitGame();
    EXPECT_TRUE(app.PlayUntil([&] { return app.ShowsCatalog(); }, 2));
}

TEST_F(Hosting, AnIslandThatWasWonWaitsForTheChildWhoWonIt) {
    const auto due = [&] { return app.Find<catalog::IslandsViewGenerator>()->IslandDueToGrow(); };
    app.Find<catalog::IslandsViewGenerator>()->SetLastIsland("gravik_island");
    Loops::App().exitFromGame(true);
    // Child 8 comes first: the island won by 7 must stay hidden from 8 and still be there when 7
    // returns.
    for (const std::int64_t child : {8, 7}) {
        app.Quit();
        TestApp::SignIn(child);
        ASSERT_TRUE(app.StartsToCatalog());
        EXPECT_EQ(due(), child == 7 ? std::optional<std::string>("gravik_island") : std::nullopt);
    }
    // As an earlier version left it.
    RealmDatabase::SaveString("lastLaunchedIslandId", "fair_island");
    // Neither key names a child. The island is due at both starts, so reading it must not use it
    // up.
    RealmDatabase::SaveBool("islandLevelCompletedFlagStorageKey", true);
    for (int start = 0; start < 2; ++start) {
        ASSERT_TRUE(app.StartsToCatalog());
        EXPECT_EQ(due(), "fair_island");
    }
}

TEST_F(Hosting, AGameMayPeekAtItsRecordWithoutCountingAsBegun) {
    Launch("maze");
    ASSERT_TRUE(app.Reaches<State::BuildInGameSession>());
    const Json peeked = *Json::Parse(kit::CindralBridge::PeekStartRecord());
    EXPECT_THAT(events, IsEmpty());
    Greet();
    EXPECT_EQ(peeked["language"].AsText(), record->language);
}

TEST_F(Hosting, TheEndOfPlayTimePausesABuiltInGameAlsoOneThatIsStillStarting) {
    for (const bool whileStarting : {false, true}) {
        Launch("maze");
        // Here the time runs out before the session is reached and before the subscriptions below
        // exist, so the pause still has to reach them afterwards.
        if (whileStarting) UseUpPlayTime();
        ASSERT_TRUE(app.Reaches<State::BuildInGameSession>());
        bool paused = false;
        const Subscription pauses = Game::Paused.Subscribe([&] { paused = true; });
        const Subscription resumes = Game::UnPaused.Subscribe([&] { paused = false; });
        Greet();
        if (!whileStarting) UseUpPlayTime();
        EXPECT_TRUE(paused) << whileStarting;
        app->SetFocus(false);
        app->SetFocus(true);
        // Two reasons to pause overlap here, and the return of the focus takes away just one of
        // them.
        EXPECT_TRUE(paused) << "the focus has lifted the limit";
        AllowMorePlay();
        EXPECT_FALSE(paused);
        PressBack();
        ASSERT_TRUE(app.ReachesCatalog());
    }
}

TEST_F(Hosting, AGameThatIsLeftKeepsItsSavesAndItsAnswersToItself) {
    RealmDatabase::SaveWebGlGameData("7_maze", "of maze", 1);
    RealmDatabase::SaveWebGlGameData("7_dots", "of dots", 1);
    Enter("maze");
    app.server.Misbehave("/v1/users/me/game/maze/*", {.never = true});
    Game::LoadProgress([](const std::string&) { ADD_FAILURE(); });
    // Waits until the request is really on its way; left sooner, the maze might have no answer
    // outstanding that could go astray.
    ASSERT_TRUE(app.PlayUntil([&] { return app.server.Count("/v1/users/me/game/maze/*"); }));
    Game::LaunchGame("dots", "");
    // The launch of the dots is already asked for, yet this save still belongs to the maze, and
    // the request for recommendations after it must not bring up the catalog.
    Game::SaveProgress("the maze's last", [] {});
    Game::ShowRecommendWithCatalogBtn();
    Greet();
    app.server.Behave(); // the answer for the maze now comes while the dots wait for theirs
    EXPECT_EQ(Load(), "of dots");
    EXPECT_EQ(Saved("maze"), "the maze's last");
    EXPECT_EQ(returns, 0);

    app.root().StartRestartGame();
    ExpectCatalog();
}

TEST_F(Hosting, AGameOfTheMapLeadsBackToItWithOneResult) {
    Enter("game-map", *Json::Parse(R"({"params": [{"name": "gameMapConfig"}]})"));
    // The second round tells a replaced result from an added one: after true and then false the
    // parameters must hold gameMapConfig and the false alone.
    for (const bool success : {true, false}) {
        Game::LaunchGame("dots", "");
        Greet();
        Game::ExitToMap(success);
        Greet();
        EXPECT_EQ(app.root().global().WebGameInfo->gameParams["params"].Compact(),
                  Format(R"([{{"name":"gameMapConfig"}},{{"success":"{0}"}}])", success ? "true" : "false"));
    }
}

TEST_F(Hosting, WhatCannotStartLeadsBackToTheCatalog) {
    // Of these ids Games() knows only "dig"; "Game-Map" differs from a known one in its capitals.
    for (const char* id : {"tindrels", "Game-Map", "dig", "mg:Read", "cs:AnimalPuzzle"}) {
        SCOPED_TRACE(id);
        Launch(id);
        ExpectCatalog();
    }
}

// The map's chain comes from a server, which may name what only a newer app has.
TEST_F(Hosting, AMapThatLaunchesWhatCannotStartGivesTheChildBack) {
    for (const char* id : {"of-next-year", "game-map"}) {
        Enter("game-map");
        Game::LaunchGame(id, "");
        ExpectCatalog();
    }
}

TEST_F(Hosting, ALinkStartsAGameOnlyWithAnAddressOfTheApp) {
    // The two addresses with main-cdn start the game; a foreign host is refused both as it stands
    // and behind the cache path.
    const std::pair<const char*, bool> cases[] = {{"/cache/main-cdn/a.json", true},
                                                  {"main-cdn://a.json", true},
                                                  {"https://evil.test/a.json", false},
                                                  {"/cache/https/evil.test/a.json", false}};
    for (const auto& [address, starts] : cases) {
        Enter("dots");
        const CatalogLaunchGameMessage launch{.gameId = "maze", .configUrl = address};
        // The link arrives while the dots are played and waits; ExitGame is what makes the app act
        // on it.
        app.root().msgs().updateDeepLinkData({{GlobalModel::RUN_GAME_KEY, ToJsonText(launch)}});
        Game::ExitGame();
        EXPECT_EQ(app.IsIn<State::LoadingBuildInGame>(), starts) << address;
        app.services().session.msgs.backButtonPressed();
        ASSERT_TRUE(app.ReachesCatalog());
    }
}

// The map launched nothing here, the link did, so ExitToMap has no map to go back to and must end
// in the catalog.
TEST_F(Hosting, AGameFromALinkDoesNotLeadToTheMapThatWasLeftForIt) {
    Enter("game-map");
    app.root().msgs().updateDeepLinkData({{GlobalModel::RUN_GAME_KEY, R"({"gameId": "maze"})"}});
    Game::ExitGame();
    Greet();
    Game::ExitToMap(true);
    ExpectCatalog();
}

// Collects what the lesson's analytics tell, as short lines of name, action and level, in the
// order of their coming.
struct InAppGames : Hosting {
    void Begin() {
        Launch("mg:Math");
        ASSERT_TRUE(app.Reaches<State::GameSession>());
    }

    std::vector<std::string> told;
    const std::function<void(const std::string&, const Json&)> note = [this](const std::string& name, const Json& data) {
        told.push_back(Trim(name + " " + data["Action"].AsText() + " " + data["Level"].Plain()));
    };
    // note has to stand above this line, since members are initialised in the order of
    // declaration.
    Subscription actions = MiniGameAnalyticHandler::SendContentGameAction.Subscribe(note);
    Subscription victories = MiniGameAnalyticHandler::SendVictoryEvent.Subscribe(note);
};

TEST_F(InAppGames, PauseAndEndWithTheWinScreen) {
    Begin();
    const Ref<Lesson> lesson = app.Find<Lesson>();
    EXPECT_TRUE(lesson->runs);
    EXPECT_EQ(lesson->provider->GetContentType(), kit::ContentType::Math);
    EXPECT_EQ(lesson->record.language, NameOf(Loops::Global().Language()));
    EXPECT_EQ(lesson->record.webgame.value().id, "mg:Math");
    EXPECT_GT(lesson->record.soundSettings.value().VoiceLevel, 0);
    app->SetFocus(false);
    EXPECT_EQ(lesson->GetClock().scale, 0);
    EXPECT_TRUE(lesson->paused);
    app->SetFocus(true);
    EXPECT_EQ(lesson->GetClock().scale, 1);
    UseUpPlayTime();
    EXPECT_EQ(lesson->GetClock().scale, 0);
    AllowMorePlay();
    EXPECT_EQ(lesson->GetClock().scale, 1);

    lesson->Win();
    app.Play(2);
    EXPECT_TRUE(app.IsIn<State::WinScreen>());
    ExpectCatalog();
    EXPECT_THAT(std::span(told).first(3), ElementsAre("Content-Game Start 3", "Content-Game Finished 3", "Victory Start"));
}

TEST_F(InAppGames, BackWorksWhilePreparingPlayingAndWinning) {
    const Completion<bool> prepared;
    // The completion stays open, so back is pressed in the middle of preparing. Completing it
    // afterwards must not bring the lesson to life, which is why told has to be empty.
    Lesson::prepare = [&] { return prepared; };
    Launch("mg:Math");
    PressBack();
    prepared.Complete(true);
    ExpectCatalog();
    EXPECT_THAT(told, IsEmpty());

    Begin();
    PressBack();
    ExpectCatalog();
    EXPECT_THAT(told, ElementsAre("Content-Game Start 3", "Content-Game Exit 3"));

    Begin();
    app.Find<Lesson>()->Win();
    PressBack();
    ExpectCatalog();
    EXPECT_THAT(told, testing::Contains("Victory Exit"));
    EXPECT_FALSE(app.Find<CongratulateMessageBase>());
}

TEST_F(InAppGames, LearnTheChildsAgeAndWhetherThereIsAnAccount) {
    using enum common::AgeCategoryV2_0;
    Begin();
    const kit::IProgressProvider& provider = *app.Find<Lesson>()->provider;
    User user = Loops::Global().User;
    EXPECT_TRUE(provider.HasAccount());
    // The years are the true age, -1 meaning no birth date. What the lesson learns is coarser: 2
    // gives 3, 4 gives 5 and 9 gives 8.
    for (const auto& [years, category, age] : {std::tuple{-1, None, -1}, {2, Age_3_4, 3}, {4, Age_4_5, 5}, {9, Age_5_6, 8}}) {
        user = user.WithPersonal({});
        // The nine extra days outweigh leap days: nine times 365 is 3285 days, while nine years
        // have up to 3288.
        if (years >= 0) user.Personal.BirthDate = DateTime::Now().AddDays(-365 * years - 9);
        app.root().msgs().updateUser(user);
        EXPECT_EQ(std::pair(provider.ReducedAgeCategory(), provider.ChildAge()), std::pair(category, age)) << years;
    }
    user.Auth.Puid = 0;
    app.root().msgs().updateUser(user);
    EXPECT_FALSE(provider.HasAccount());
}

TEST_F(InAppGames, TheBalanceGamesTriggersBecomeCheckPoints) {
    using enum kit::MathTriggerType;
    // Each text is Action, CheckPoint and Step. The trigger is raised with step 2 throughout, but
    // GameStarted reports 0, and the finished level and the finished game share check point 500.
    const std::pair<kit::MathTriggerType, std::string> cases[] = {{GameStarted, "Start 100 0"},
                                                                  {LevelStarted, "Achieved 100 2"},
                                                                  {FirstBubbleTapOnLevel, "Achieved 200 2"},
                                                                  {FirstBubblePinOnLevel, "Achieved 300 2"},
                                                                  {FirstPlatformBalanceOnLevel, "Achieved 400 2"},
                                                                  {LevelFinished, "Achieved 500 2"},
                                                                  {GameFinished, "Finished 500 2"}};
    Begin();
    for (const auto& [type, expected] : cases) {
        events.clear();
        kit::MathTrigger::TriggerPerformed.Raise({.Type = type, .Step = 2, .Level = "1", .Stage = "24"});
        ASSERT_EQ(events.size(), 1u) << expected;
        std::string sent;
        for (const char* key : {"Action", "CheckPoint", "Step", "GameName", "Level", "Stage"})
            sent += " " + events[0][key].Plain();
        EXPECT_EQ(sent, " " + expected + " Math 1 24");
    }
}

TEST_F(InAppGames, OneThatRefusesOrFailsLeadsBack) {
    // The second is no coroutine, so it throws out of the call itself before there is any task;
    // the last hands back an empty task.
    const std::function<Task<bool>()> preparations[] = {
        [] { return Ready(false); }, []() -> Task<bool> { throw std::runtime_error("no levels"); }, [] { return Task<bool>(); }};
    for (const auto& preparation : preparations) {
        Lesson::prepare = preparation;
        Launch("mg:Math");
        ExpectCatalog();
    }
    EXPECT_THAT(told, IsEmpty());
}

struct WebGames : Hosting {
    // Puts both games on the test server and swaps in a configuration of its own, replacing the
    // whole list that was there.
    void Offer(std::optional<std::string> devUrl = {}) {
        GameConfig config;
        for (const std::string id : {"kite", "boat"}) {
            const TestFiles files = TestBundle(id, "1.0", {{"index.html", id}});
            app.server.Serve("/" + id + ".zip", TestArchiveOf(files));
            app.server.Serve("/" + id + "/manifest.json", files.at(ManifestFileName));
            const Build build{.Version = "1.0", .ProtocolUrl = app.server.Url("/" + id + ".zip"), .ZipSize = 1};
            config.Games.push_back({id, build, "horizontal", devUrl});
        }
        WebGlGameConfigLoader::Config = std::make_shared<GameConfig>(config);
    }
    // Plays the page's part once it is visible: first ready, then initialized, after which the app
    // must be in a web game session.
    TestPage Page() {
        EXPECT_TRUE(app.PlayUntil([] { return TestPage() && TestPage().view->Visible(); }));
        const TestPage page;
        page.Send(LcJsReadyMessage());
        page.Send(LcInitializedMessage());
        EXPECT_TRUE(app.IsIn<State::WebGlGameSession>());
        return page;
    }
};

TEST_F(WebGames, AreFetchedSavePauseAndStartOneAnother) {
    Offer();
    Launch("kite");
    const TestPage kite = Page();
    EXPECT_THAT(kite.view->scripts, testing::Contains(app.services().hosting.wrapper.JsText));
    kite.Send(SaveProgressIncomingMessage("high"));
    app->SetFocus(false);
    EXPECT_FALSE(kite.view->Visible());
    app->SetFocus(true);
    EXPECT_TRUE(kite.view->Visible());
    EXPECT_EQ(kite.Heard("game.u.pause").size(), 2u);

    // The boat starts from the kite's page without a stop at the catalog, so ExpectCatalog at the
    // end still counts a single return.
    kite.Send(LaunchGameMessage(CatalogLaunchGameMessage{.gameId = "boat"}));
    const TestPage boat = Page();
    boat.Send(SaveProgressIncomingMessage("far"));
    EXPECT_EQ(Saved("kite") + Saved("boat"), "highfar");
    boat.Send(GameEndIncomingMessage(true));
    ExpectCatalog();
}

TEST_F(WebGames, HaveTheAppsBackButtonWhereverTheyGo) {
    Offer();
    Launch("kite");
    const TestPage kite = Page();
    // A link to the page's own address and then a failed load both leave the page open, and the
    // app's button must still lie above it.
    kite.view->FollowLink(kite.view->request.url);
    kite.view->FailLoading("HTTP 404");
    ASSERT_TRUE(ShowsBackButton());
    EXPECT_EQ(kite.view->onTop->object, &app.Find<UICommonButtonsScreen>()->GetBackButtonObject());
    PressBack();
    ExpectCatalog();

    const std::string own = EmbeddedWebServerComponent::Instance()->Origin();
    for (const auto& elsewhere :
         std::vector<std::string>{"https://elsewhere.test/", "about:blank", "blob:" + own + "/1", "mailto:a@b.test"}) {
        Launch("kite");
        Page().view->FollowLink(elsewhere);
        ExpectCatalog();
    }
}

TEST_F(WebGames, ASlowOrFailedDownloadHasAWayBack) {
    Offer();
    std::string reported;
    const auto cancelled = WebGlGameAnalytic::Event.Subscribe([&](const std::string& name, const auto&) { reported += name; });
    // Keeps the downloader from giving up by itself, so that the back button is what ends the
    // wait.
    app.services().content.downloader.inactivityTimeout = 600;
    app.server.Misbehave("/kite.zip", {.never = true});
    Launch("kite");
    ASSERT_TRUE(app->WaitUntil([&] { return app.server.Count("/kite.zip"); }));
    EXPECT_FALSE(app.Find<UICommonButtonsScreen>());
    app->Play(10);
    PressBack();
    app.server.Behave();
    ExpectCatalog();
    EXPECT_EQ(reported, "WebGameLoadCancelled");

    EXPECT_FALSE(app.Find<common::SomeIssuePopup>());
    app.server.Misbehave("/boat.zip", {.status = 404});
    Launch("boat");
    ExpectCatalog();
    EXPECT_TRUE(app.Find<common::SomeIssuePopup>());
}

TEST_F(WebGames, RunWithoutTheWrapper) {
    Offer();
    // Takes the wrapper away from three places: the assets, the copy on the device and the text in
    // memory.
    common::ApplicationUtils::SetStreamingAssetsPath(std::string(common::ApplicationUtils::StreamingAssetsPath()) + "/none");
    std::filesystem::remove_all(GameHelper::WebGlPersistPath("game-wrapper"));
    app.services().hosting.wrapper.JsText.clear();
    Launch("kite");
    (void)Page();
    PressBack();
    ExpectCatalog();
}

TEST_F(WebGames, ADevelopersAddressMustBeSafe) {
    // Only the https address is used; with the other two the game still starts, but not from
    // there.
    for (const auto& [address, used] : {std::pair{"https://dev.test/", true}, {"http://dev.test/", false}, {"dev.test", false}}) {
        Offer(address);
        Launch("kite");
        const TestPage page = Page();
        EXPECT_EQ(Contains(page.view->request.url, "dev.test"), used) << address;
        page.Send(ExitGameIncomingMessage());
        ExpectCatalog();
    }
}

}
