/*
 * Tests the transition table and the loop around it. The table is asked directly through Effect,
 * which turns a transition into one line of text, so an expectation covers the next state, the
 * commands and their order together. The loop tests send real messages and watch what is raised
 * and logged. The sample states and messages below are shared by the tests and never change.
 */
#include "app/loop/session/GameIterator.h"
#include "app/loop/GlobalModel.h"
#include "app/loop/session/GameIteratorUpdate.h"
#include "app/loop/session/TempMemento.h"
#include "common/log/LogRecorder.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace app::mvu;
using app::GameConnectionStatus;
using app::GameIterator;
using app::MiniGameType;
using app::ResolverAction;
using testing::ElementsAre;

namespace {

// It holds no deep link, so a completed rotation leads to ShowCatalog and not to
// HandleForceRunGameCommand.
const app::GlobalModel global;

const Model rotating = Model::rotatingForCatalog();
const Model catalog = Model::onCatalog();
const Model loadingMiniGame = Model::loadingGame({MiniGameType::Cats}, {});
const Model miniGame = Model::gameSession({MiniGameType::Cats}, {});
const Model winScreen = Model::winScreen({});
const Model loadingWebGame = Model::loadingWebGlGame("maze", {});
const Model webGame = Model::webGlGameSession("maze", {});
const Model loadingBuiltIn = Model::loadingBuildInGame("colouring", {});
const Model builtIn = Model::buildInGameSession("colouring", {});
const Model loadingMap = Model::loadingMapGame("map", {});
const Model map = Model::mapGameSession("map", {});
// One sample of each state. It copies the constants above, so it has to stay below them: they are
// initialised in the order they are written.
const Model allStates[] = {Model::notStarted(), rotating, catalog,        loadingMiniGame, miniGame,   winScreen,
                           loadingWebGame,      webGame,  loadingBuiltIn, builtIn,         loadingMap, map};

// The chosen games differ from those being played, Math against Cats, web against maze and own
// against colouring, so a name in the effect shows that it came from the message and not from the
// state.
const Msg chooseMiniGame = Msg::miniGameChosen(MiniGameType::Math, {});
const Msg chooseWebGame = Msg::webGlGameChosen("web", "web.json", {}, {});
const Msg chooseBuiltIn = Msg::buildInGameChosen("own", "own.json", {}, {});
const Msg chooseMap = Msg::mapGameChosen("map", "map.json", {}, {});
const Msg download = Msg::downloadWebGlGame("later");
const Msg rotated = Msg::rotatingForCatalogCompleted(GameConnectionStatus::Offline);

// Shows just the fields that the expectations need. The gameId of the load commands is left out,
// and LoadWebGlGameFromGame appears by its bare name, so a change there does not alter the text.
std::string Text(const Cmd& command) {
    if (command.Is<Cmd::ClearAudioSystemBefforeLastSnapshot>()) return "Clear";
    if (command.Is<Cmd::TakeAudioSystemSnapshot>()) return "Snapshot";
    std::string fields;
    if (const auto* show = command.As<Cmd::ShowCatalog>()) fields = NameOf(show->status);
    if (const auto* turn = command.As<Cmd::RotateToMiniGame>()) fields = turn->gameId;
    if (const auto* load = command.As<Cmd::LoadMiniGame>()) fields = NameOf(load->gameType);
    // The parameters follow the address directly: maze.json with level 2 reads
    // maze.json{"level":2}. Null parameters add nothing, which leaves web.json alone.
    if (const auto* load = command.As<Cmd::LoadWebGlGame>()) fields = load->configUrl + load->gameParams.Plain();
    if (const auto* load = command.As<Cmd::LoadBuildInGame>()) fields = load->configUrl;
    return fields.empty() ? std::string(command.Name()) : Format("{0}({1})", command.Name(), fields);
}

// "NextState: Command Command"
std::string Effect(const Model& state, const Msg& msg) {
    // Only the name of the next state is kept, so its game and queue are not compared. A
    // transition that stays reads like one that leads to the same state.
    const Transition transition = GameIteratorUpdate::Update(msg, state, global);
    std::string text = std::string(transition.next.value_or(state).Name()) + ":";
    for (const Cmd& command : transition.commands) text += " " + Text(command);
    return text;
}

// Whether the child gets to see the catalog by one of the ways out, and the rotation after it.
bool LeadsToCatalog(const Model& state) {
    // The end of the recursion: the rotation is awaited here and brings the catalog. From the win
    // screen, the back button leads to RotatingForCatalog with RotateToCatalog, and the next call
    // then stops at this line.
    if (Contains(Effect(state, rotated), "ShowCatalog")) return true;
    for (const Msg& wayOut : {Msg::start(), Msg::backButtonPressed(), Msg::returnedToCatalog()}) {
        const std::optional<Model> next = GameIteratorUpdate::Update(wayOut, state, global).next;
        // Both are needed: a next state to go on from, and the command that starts the rotation,
        // without which its completion would never be reported.
        if (next && Contains(Effect(state, wayOut), "RotateToCatalog") && LeadsToCatalog(*next)) return true;
    }
    return false;
}

}

TEST(GameSessionTable, GivesTheCommandsInOrder) {
    // From the catalog the screen turns and the timer hides before the game loads; from a running
    // game the load comes first and the timer is left alone. Each message is tried in all the
    // states listed beside it. Pairs that are not listed are not claimed to be unhandled.
    const struct {
        std::vector<Model> states;
        Msg msg;
        const char* effect;
    } cases[] = {
        {{rotating}, rotated, "OnCatalog: ShowCatalog(Offline) PlayerSawCatalog"},
        {{rotating, catalog},
         chooseMiniGame,
         "LoadingGame: Clear Snapshot RotateToMiniGame(Math) HideTimerWidget LoadMiniGame(Math)"},
        {{rotating, catalog},
         chooseWebGame,
         "LoadingWebGlGame: Clear Snapshot RotateToMiniGame(web) HideTimerWidget LoadWebGlGame(web.json)"},
        {{rotating, catalog},
         chooseBuiltIn,
         "LoadingBuildInGame: Clear Snapshot RotateToMiniGame(own) HideTimerWidget LoadBuildInGame(own.json)"},
        {{rotating, catalog},
         chooseMap,
         "LoadingMapGame: Clear Snapshot RotateToMiniGame(map) HideTimerWidget LoadBuildInGame(map.json)"},

        {{webGame, builtIn, map}, chooseMiniGame, "LoadingGame: Clear Snapshot LoadMiniGame(Math) RotateToMiniGame(Math)"},
        {{webGame}, chooseWebGame, "LoadingWebGlGame: Clear Snapshot LoadWebGlGameFromGame RotateToMiniGame(web)"},
        {{builtIn, map}, chooseWebGame, "LoadingWebGlGame: Clear Snapshot LoadWebGlGame(web.json) RotateToMiniGame(web)"},
        {{webGame, builtIn, map},
         chooseBuiltIn,
         "LoadingBuildInGame: Clear Snapshot LoadBuildInGame(own.json) RotateToMiniGame(own)"},
        {{webGame, builtIn}, chooseMap, "LoadingMapGame: Clear Snapshot LoadBuildInGame(map.json) RotateToMiniGame(map)"},
        {{loadingBuiltIn}, Msg::gameLoaded(), "BuildInGameSession: GameRunned"},
        {{loadingMap}, Msg::gameLoaded(), "MapGameSession: GameRunned"},

        {{miniGame}, Msg::backButtonPressed(), "RotatingForCatalog: Clear Snapshot RotateToCatalog"},
        {{winScreen, loadingWebGame, webGame, loadingBuiltIn, builtIn, loadingMap, map},
         Msg::backButtonPressed(),
         "RotatingForCatalog: RotateToCatalog"},
        {{loadingMiniGame, loadingBuiltIn, loadingMap, map},
         Msg::returnedToCatalog(),
         "RotatingForCatalog: Clear Snapshot RotateToCatalog"},
        {{webGame, builtIn}, Msg::gameWon(), "RotatingForCatalog: Clear Snapshot RotateToCatalog"},
        {{webGame, builtIn}, Msg::gameLost(), "RotatingForCatalog: Clear Snapshot RotateToCatalog"},
        {{std::begin(allStates), std::end(allStates)}, Msg::fullRestart(), "NotStarted:"},
    };
    for (const auto& [states, msg, effect] : cases)
        for (const Model& state : states) EXPECT_EQ(Effect(state, msg), effect) << msg.Name() << " in " << state.Name();
}

TEST(GameSessionTable, ADownloadNeverChangesTheState) {
    for (const Model& state : {rotating, catalog, webGame, builtIn, map})
        EXPECT_EQ(Effect(state, download), std::string(state.Name()) + ": DownloadWebGlGame");
}

TEST(GameSessionTable, EveryStateLeadsBackToTheCatalog) {
    // Fails when a state is added to the family but not to allStates, which the loop below would
    // otherwise pass over in silence.
    ASSERT_EQ(int(std::size(allStates)), Model::caseCount);
    for (const Model& state : allStates) EXPECT_TRUE(state == catalog || LeadsToCatalog(state)) << state.Name();
}

TEST(GameSessionTable, AChainEndsAtAnythingThatIsNoGame) {
    const auto cats = ResolverAction::startMinigame({MiniGameType::Cats});
    // A return to the catalog, an action of an unknown kind, and a slot whose text could not be
    // read. Cats stands behind each of them, so code that skipped the head would load a game and
    // fail the test.
    const std::optional<ResolverAction> heads[] = {ResolverAction::returnToCatalog(), ResolverAction{"dance"}, std::nullopt};
    for (const auto& head : heads)
        EXPECT_EQ(Effect(Model::winScreen({head, cats}), Msg::winAnimFinished()),
                  "RotatingForCatalog: Clear Snapshot RotateToCatalog");
}

TEST(GameIterator, PlaysAChainOfGames) {
    GameIterator loop(global);
    loop.msgs.start();
    loop.msgs.Send(rotated);
    // The queue holds what comes after this game, so four games are played in all.
    loop.msgs.buildInGameChosen("own", "", {},
                                {ResolverAction::startMinigame({MiniGameType::Cats}),
                                 ResolverAction::startWebGlGame("maze", "maze.json", Json::Members{{"level", 2}}),
                                 ResolverAction::startMinigame({MiniGameType::Math})});
    // A built-in or web game passes straight to the next one, even when lost; a mini-game goes
    // through WinScreen first and moves on when the animation ends. With Math won the queue is
    // empty, so the last step turns to the catalog.
    const std::pair<Msg, const char*> course[] = {
        {Msg::gameLoaded(), "BuildInGameSession: GameRunned"},
        {Msg::gameLost(), "LoadingGame: Clear Snapshot LoadMiniGame(Cats)"},
        {Msg::gameLoaded(), "GameSession: GameRunned"},
        {Msg::gameWon(), "WinScreen:"},
        {Msg::winAnimFinished(),
         R"(LoadingWebGlGame: Clear Snapshot LoadWebGlGame(maze.json{"level":2}) RotateToMiniGame(maze))"},
        {Msg::gameLoaded(), "WebGlGameSession: GameRunned"},
        {Msg::gameWon(), "LoadingGame: Clear Snapshot LoadMiniGame(Math)"},
        {Msg::gameLoaded(), "GameSession: GameRunned"},
        {Msg::gameWon(), "WinScreen:"},
        {Msg::winAnimFinished(), "RotatingForCatalog: Clear Snapshot RotateToCatalog"},
    };
    for (const auto& [msg, effect] : course) {
        // Effect only asks the table and moves nothing; the Send below takes the step in the loop.
        // Each step starts from the state the last one left, hence ASSERT, which stops at the
        // first mismatch.
        ASSERT_EQ(Effect(loop.Model(), msg), effect);
        loop.msgs.Send(msg);
    }
}

TEST(GameIterator, NestsAnswersAndReportsTheStateAfterEveryMessage) {
    const common::LogRecorder log;
    GameIterator loop(global);
    std::vector<std::string> events;
    const Subscription states = loop.OnStateUpdate.Subscribe([&](const Model& state) { events.emplace_back(state.Name()); });
    const Subscription commands = loop.OnCommand.Subscribe([&](const Cmd& command, const Msgs& msgs) {
        events.push_back(Text(command));
        // Answers from inside the handler, while the loop is still raising the commands of start.
        if (command.Is<Cmd::RotateToCatalog>()) msgs.Send(rotated);
    });
    loop.msgs.start();
    loop.msgs.gameLoaded();

    // The answer to RotateToCatalog runs to its end, up to the first OnCatalog, before start goes
    // on with Snapshot and FetchWebGlGameStatuses. The report for start is therefore OnCatalog
    // too, not RotatingForCatalog. The last OnCatalog belongs to gameLoaded, which has no rule
    // there but is still reported.
    EXPECT_THAT(events, ElementsAre("RotateToCatalog", "ShowCatalog(Offline)", "PlayerSawCatalog", "OnCatalog", "Snapshot",
                                    "FetchWebGlGameStatuses", "OnCatalog", "OnCatalog"));
    EXPECT_EQ(log.Count("[GameIterator.Update]: Unhandled message mvu.Msg+GameLoaded in state mvu.Model+OnCatalog"), 1);
    // The trace line reads state, message, next state, commands. It names RotatingForCatalog as
    // the state before, which shows that the new state was stored before the command was raised.
    EXPECT_EQ(log.Count("mvu.Model+RotatingForCatalog.mvu.Msg+RotatingForCatalogCompleted() = mvu.Model+OnCatalog + "
                        "mvu.Cmd+ShowCatalog, mvu.Cmd+PlayerSawCatalog"),
              1);
}

TEST(TempMemento, ABlankTextDoesNotDisplaceTheKeptOne) {
    EXPECT_TRUE(TempMemento::SaveLaunchMapMessage("{}"));
    // Spaces and line breaks alone count as blank; the result tells whether the text was taken.
    EXPECT_FALSE(TempMemento::SaveLaunchMapMessage(" \n"));
    EXPECT_EQ(TempMemento::GetLaunchMapMessage(), "{}");
    // The text is kept for the whole process, so this also leaves nothing behind for other tests.
    TempMemento::ResetLaunchMapMessage();
    EXPECT_EQ(TempMemento::GetLaunchMapMessage(), "");
}
