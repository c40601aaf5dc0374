// Catalog and games, state by state: first the moves that several states share, then the rules of each.
#include "app/loop/session/GameIteratorUpdate.h"
#include "app/loop/GlobalModel.h"
#include "common/log/DebugTarv.h"

using namespace common;

namespace app::mvu {

namespace {

using Table = Updater<Model, Msg, Cmd, const GlobalModel&>;

// Lets go of the sounds of what ends, and marks where those of what begins start.
std::vector<Cmd> WithFreshAudio(std::initializer_list<Cmd> commands) {
    // The order counts: the clear goes by the last snapshot, so it must come before the new one is
    // taken. The caller's commands follow both, which puts the sounds they load behind the new
    // mark.
    std::vector all{Cmd::clearAudioSystemBefforeLastSnapshot(), Cmd::takeAudioSystemSnapshot()};
    all.insert(all.end(), commands);
    return all;
}

// The catalog is not shown yet: the state waits for RotatingForCatalogCompleted, and
// ShowCatalogOrLinkedGame decides then. The queue of the game left behind is dropped, since this
// state carries none.
Transition GotoCatalog() {
    return {Model::rotatingForCatalog(), WithFreshAudio({Cmd::rotateToCatalog()})};
}

// Makes the same move, but leaves the audio and its last snapshot untouched.
Transition GotoCatalogKeepingAudio() {
    return {Model::rotatingForCatalog(), {Cmd::rotateToCatalog()}};
}

// With a link pending, the state stays RotatingForCatalog and the game is expected to arrive as a
// Chosen message. The entry is only read here, so while it remains, each completed rotation runs
// the link instead of showing the catalog.
Transition ShowCatalogOrLinkedGame(const Msg::RotatingForCatalogCompleted& msg, const GlobalModel& global) {
    const auto link = global.DeepLinkData.find(GlobalModel::RUN_GAME_KEY);
    if (link != global.DeepLinkData.end()) return Transition::Stay({Cmd::handleForceRunGameCommand(link->second)});
    return {Model::onCatalog(), {Cmd::showCatalog(msg.connectionStatus), Cmd::playerSawCatalog()}};
}

// Keeps the state, so a download can be asked for without disturbing the catalog or a running
// game.
Transition Download(const Msg::DownloadWebGlGame& msg) {
    return Transition::Stay({Cmd::downloadWebGlGame(msg.gameId)});
}

// How a game of each kind is started.
struct Launch {
    // The state to enter, the command that fills it, and the id that the turn of the screen is
    // given.
    Model loading;
    Cmd load;
    std::string id;
};

// A mini-game is known by its type, so the name of the type serves as the id; the other kinds
// bring their own.
Launch LaunchOf(const Msg::MiniGameChosen& msg) {
    return {Model::loadingGame({msg.gameType}, msg.queue), Cmd::loadMiniGame(msg.gameType), engine::NameOf(msg.gameType)};
}

Launch LaunchOf(const Msg::WebGlGameChosen& msg) {
    return {Model::loadingWebGlGame(msg.gameId, msg.queue), Cmd::loadWebGlGame(msg.gameId, msg.configUrl, msg.gameParams),
            msg.gameId};
}

Launch LaunchOf(const Msg::BuildInGameChosen& msg) {
    return {Model::loadingBuildInGame(msg.gameId, msg.queue), Cmd::loadBuildInGame(msg.gameId, msg.configUrl, msg.gameParams),
            msg.gameId};
}

// A map loads with the same command as a built-in game. Only the loading state differs, and it is
// what makes GameLoaded lead to the map's session and its own rules.
Launch LaunchOf(const Msg::MapGameChosen& msg) {
    return {Model::loadingMapGame(msg.gameId, msg.queue), Cmd::loadBuildInGame(msg.gameId, msg.configUrl, msg.gameParams),
            msg.gameId};
}

// From the catalog the screen turns first.
template <class Chosen> Transition GameChosen(const Chosen& msg) {
    const Launch launch = LaunchOf(msg);
    return {launch.loading, WithFreshAudio({Cmd::rotateToMiniGame(launch.id), Cmd::hideTimerWidget(), launch.load})};
}

// From a running game the next one loads first.
Transition Switch(const Launch& launch) {
    // The timer widget is not hidden again: every way into a running game begins with GameChosen,
    // which has already done so.
    return {launch.loading, WithFreshAudio({launch.load, Cmd::rotateToMiniGame(launch.id)})};
}

template <class Chosen> Transition SwitchGame(const Chosen& msg) {
    return Switch(LaunchOf(msg));
}

// Only the load command differs from SwitchGame; state, queue and id stay as LaunchOf made them. A
// web game taken from the queue goes through SwitchGame and so keeps the plain load.
Transition SwitchBetweenWebGames(const Msg::WebGlGameChosen& msg) {
    Launch launch = LaunchOf(msg);
    launch.load = Cmd::loadWebGlGameFromGame(msg.gameId, msg.configUrl, msg.gameParams);
    return Switch(launch);
}

// The head of the queue says what follows a game that is over; the next game carries the rest on.
template <class State> Transition ResolveWin(const State& state) {
    // The test for an empty queue must come first, as front() needs an element. A head without a
    // value is a step that FromString could not read; it ends the chain, and the steps behind it
    // are dropped.
    if (state.queue.empty() || !state.queue.front()) return GotoCatalog();
    const ResolverAction& next = *state.queue.front();
    // The state is const, so the remainder is copied: from [A, B, C], A is played and [B, C] goes
    // into the next loading state.
    const ResolverQueue rest(state.queue.begin() + 1, state.queue.end());

    // Sends the load without a turn of the screen, unlike the web game below.
    if (next.isStartMinigame())
        return {Model::loadingGame(next.gameId, rest), WithFreshAudio({Cmd::loadMiniGame(next.gameId.mgType)})};
    // The step is dressed as a message, so that a queued web game takes the same way as one chosen
    // during a game.
    if (next.isStartWebGlGame())
        return SwitchGame(Msg::WebGlGameChosen{next.webGlGameId, next.webGlGameConfigUrl, next.gameParams, rest});
    // A step back to the catalog also discards whatever stands behind it in the queue.
    return GotoCatalog();
}

// The chapters are laid out by hand: a state, and under it one rule a line.
// clang-format off

void Catalog(Table& table) {
    // Sends no commands. Afterwards only Start leads out of NotStarted.
    table.InEveryState()
        .On<Msg::FullRestart>(Model::notStarted());

    // Takes a snapshot without the clear that WithFreshAudio would put before it.
    table.In<Model::NotStarted>()
        .On<Msg::Start>(Model::rotatingForCatalog(),
                        {Cmd::rotateToCatalog(), Cmd::takeAudioSystemSnapshot(), Cmd::fetchWebGlGameStatuses()});

    // Games can be chosen before the rotation completes. The linked game depends on this, because
    // ShowCatalogOrLinkedGame stays in this state; without these rules its message would be logged
    // as unhandled.
    table.In<Model::RotatingForCatalog>()
        .On<Msg::RotatingForCatalogCompleted>(ShowCatalogOrLinkedGame)
        .On<Msg::MiniGameChosen>(GameChosen<Msg::MiniGameChosen>)
        .On<Msg::WebGlGameChosen>(GameChosen<Msg::WebGlGameChosen>)
        .On<Msg::BuildInGameChosen>(GameChosen<Msg::BuildInGameChosen>)
        .On<Msg::MapGameChosen>(GameChosen<Msg::MapGameChosen>)
        .On<Msg::DownloadWebGlGame>(Download);

    table.In<Model::OnCatalog>()
        .On<Msg::MiniGameChosen>(GameChosen<Msg::MiniGameChosen>)
        .On<Msg::WebGlGameChosen>(GameChosen<Msg::WebGlGameChosen>)
        .On<Msg::BuildInGameChosen>(GameChosen<Msg::BuildInGameChosen>)
        .On<Msg::MapGameChosen>(GameChosen<Msg::MapGameChosen>)
        .On<Msg::DownloadWebGlGame>(Download);
}

// Each state hands the queue to the next until ResolveWin reads it. Only mini-games pass through a
// win screen, so here the queue waits for WinAnimFinished and not for GameWon.
void MiniGames(Table& table) {
    table.In<Model::LoadingGame>()
        .On<Msg::GameLoaded>([](const Model::LoadingGame& state) -> Transition {
            return {Model::gameSession(state.currentGameId, state.queue), {Cmd::gameRunned()}};
        })
        .On<Msg::ReturnedToCatalog>(GotoCatalog);

    table.In<Model::GameSession>()
        .On<Msg::GameWon>([](const Model::GameSession& state) -> Transition { return {Model::winScreen(state.queue)}; })
        .On<Msg::BackButtonPressed>(GotoCatalog);

    table.In<Model::WinScreen>()
        .On<Msg::WinAnimFinished>(ResolveWin<Model::WinScreen>)
        .On<Msg::BackButtonPressed>(GotoCatalogKeepingAudio);
}

// Winning and losing both resolve the queue at once. A game chosen during the session brings its
// own queue, which replaces the rest of the old one.
void WebGames(Table& table) {
    table.In<Model::LoadingWebGlGame>()
        .On<Msg::GameLoaded>([](const Model::LoadingWebGlGame& state) -> Transition {
            return {Model::webGlGameSession(state.gameId, state.queue), {Cmd::gameRunned()}};
        })
        .On<Msg::BackButtonPressed>(GotoCatalogKeepingAudio);

    table.In<Model::WebGlGameSession>()
        .On<Msg::MiniGameChosen>(SwitchGame<Msg::MiniGameChosen>)
        .On<Msg::WebGlGameChosen>(SwitchBetweenWebGames)
        .On<Msg::BuildInGameChosen>(SwitchGame<Msg::BuildInGameChosen>)
        .On<Msg::MapGameChosen>(SwitchGame<Msg::MapGameChosen>)
        .On<Msg::GameWon>(ResolveWin<Model::WebGlGameSession>)
        .On<Msg::GameLost>(ResolveWin<Model::WebGlGameSession>)
        .On<Msg::BackButtonPressed>(GotoCatalogKeepingAudio)
        .On<Msg::DownloadWebGlGame>(Download);
}

// Follows the web games' pattern, except that a web game chosen from here uses the ordinary load,
// as no web game is running.
void BuiltInGames(Table& table) {
    table.In<Model::LoadingBuildInGame>()
        .On<Msg::GameLoaded>([](const Model::LoadingBuildInGame& state) -> Transition {
            return {Model::buildInGameSession(state.gameId, state.queue), {Cmd::gameRunned()}};
        })
        .On<Msg::BackButtonPressed>(GotoCatalogKeepingAudio)
        .On<Msg::ReturnedToCatalog>(GotoCatalog);

    table.In<Model::BuildInGameSession>()
        .On<Msg::MiniGameChosen>(SwitchGame<Msg::MiniGameChosen>)
        .On<Msg::WebGlGameChosen>(SwitchGame<Msg::WebGlGameChosen>)
        .On<Msg::BuildInGameChosen>(SwitchGame<Msg::BuildInGameChosen>)
        .On<Msg::MapGameChosen>(SwitchGame<Msg::MapGameChosen>)
        .On<Msg::GameWon>(ResolveWin<Model::BuildInGameSession>)
        .On<Msg::GameLost>(ResolveWin<Model::BuildInGameSession>)
        .On<Msg::BackButtonPressed>(GotoCatalogKeepingAudio)
        .On<Msg::DownloadWebGlGame>(Download);
}

// GameWon and GameLost have no rule here, so a map's queue is carried but not resolved. The map is
// left by a chosen game, the back button or ReturnedToCatalog.
void GameMap(Table& table) {
    table.In<Model::LoadingMapGame>()
        .On<Msg::GameLoaded>([](const Model::LoadingMapGame& state) -> Transition {
            return {Model::mapGameSession(state.gameId, state.queue), {Cmd::gameRunned()}};
        })
        .On<Msg::BackButtonPressed>(GotoCatalogKeepingAudio)
        .On<Msg::ReturnedToCatalog>(GotoCatalog);

    table.In<Model::MapGameSession>()
        .On<Msg::MiniGameChosen>(SwitchGame<Msg::MiniGameChosen>)
        .On<Msg::WebGlGameChosen>(SwitchGame<Msg::WebGlGameChosen>)
        .On<Msg::BuildInGameChosen>(SwitchGame<Msg::BuildInGameChosen>)
        .On<Msg::BackButtonPressed>(GotoCatalogKeepingAudio)
        .On<Msg::ReturnedToCatalog>(GotoCatalog)
        .On<Msg::DownloadWebGlGame>(Download);
}

// clang-format on

Table MakeTable() {
    // No state appears in two chapters; only the FullRestart rule spans them.
    Table table;
    Catalog(table);
    MiniGames(table);
    WebGames(table);
    BuiltInGames(table);
    GameMap(table);
    return table;
}

}

Transition GameIteratorUpdate::Update(const Msg& msg, const Model& model, const GlobalModel& global) {
    // Built once, on the first call, and shared by all later ones. That works because the rules
    // capture nothing: all that changes comes in through the arguments.
    static const Table table = MakeTable();
    if (std::optional<Transition> transition = table.handle(msg, model, global)) return std::move(*transition);
    DebugTarv::LogErrorFormat(DebugTag::Client, "[GameIterator.Update]: Unhandled message {0} in state {1}", msg, model);
    return Transition::Stay();
}

}
