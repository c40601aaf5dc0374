// The states, messages and commands of the game-session loop. GameIteratorUpdate.cpp has the rules of each state.
#pragma once
#include "app/loop/Family.h"
#include "app/loop/session/ResolverAction.h"
#include "app/network/GameConnectionStatus.h"

namespace app::mvu {

// What follows the chosen game. A slot is empty where the catalog could not read its text.
using ResolverQueue = std::vector<std::optional<ResolverAction>>;

// A plain "game" is a mini-game inside the app; the map is a built-in game from which others are chosen.
// clang-format off
#define SESSION_STATES(CASE) \
    CASE(NotStarted, notStarted) \
    CASE(OnCatalog, onCatalog) \
    CASE(LoadingGame, loadingGame, (GameId, currentGameId), (ResolverQueue, queue)) \
    CASE(GameSession, gameSession, (GameId, currentGameId), (ResolverQueue, queue)) \
    CASE(WinScreen, winScreen, (ResolverQueue, queue)) \
    CASE(LoadingWebGlGame, loadingWebGlGame, (std::string, gameId), (ResolverQueue, queue)) \
    CASE(WebGlGameSession, webGlGameSession, (std::string, gameId), (ResolverQueue, queue)) \
    CASE(RotatingForCatalog, rotatingForCatalog) \
    CASE(LoadingBuildInGame, loadingBuildInGame, (std::string, gameId), (ResolverQueue, queue)) \
    CASE(BuildInGameSession, buildInGameSession, (std::string, gameId), (ResolverQueue, queue)) \
    CASE(LoadingMapGame, loadingMapGame, (std::string, gameId), (ResolverQueue, queue)) \
    CASE(MapGameSession, mapGameSession, (std::string, gameId), (ResolverQueue, queue))

// Each entry gives the type, the function that makes it and then its fields; the order of the
// fields is the order of the arguments, as in webGlGameChosen("web", "web.json", {}, {}). The id
// and the address are both strings, so swapping them still compiles. The queue travels with the
// choice because the state that follows has to keep it. The status in RotatingForCatalogCompleted
// ends up in ShowCatalog.
#define SESSION_MESSAGES(CASE) \
    CASE(Start, start) \
    CASE(MiniGameChosen, miniGameChosen, (MiniGameType, gameType), (ResolverQueue, queue)) \
    CASE(WebGlGameChosen, webGlGameChosen, \
         (std::string, gameId), (std::string, configUrl), (engine::Json, gameParams), (ResolverQueue, queue)) \
    CASE(BuildInGameChosen, buildInGameChosen, \
         (std::string, gameId), (std::string, configUrl), (engine::Json, gameParams), (ResolverQueue, queue)) \
    CASE(MapGameChosen, mapGameChosen, \
         (std::string, gameId), (std::string, configUrl), (engine::Json, gameParams), (ResolverQueue, queue)) \
    CASE(GameLoaded, gameLoaded) \
    CASE(GameWon, gameWon) \
    CASE(GameLost, gameLost) \
    CASE(WinAnimFinished, winAnimFinished) \
    CASE(ReturnedToCatalog, returnedToCatalog) \
    CASE(BackButtonPressed, backButtonPressed) \
    CASE(FullRestart, fullRestart) \
    CASE(DownloadWebGlGame, downloadWebGlGame, (std::string, gameId)) \
    CASE(RotatingForCatalogCompleted, rotatingForCatalogCompleted, (GameConnectionStatus, connectionStatus))

// A transition lists these in the order in which they are raised. The map has no load command of
// its own: MapGameChosen leads to LoadBuildInGame, and only the state tells the two apart. A web
// game chosen from within another one is loaded by LoadWebGlGameFromGame, and from elsewhere by
// LoadWebGlGame. DownloadWebGlGame is also the name of a message, which leads to this command and
// leaves the state as it is.
#define SESSION_COMMANDS(CASE) \
    CASE(ShowCatalog, showCatalog, (GameConnectionStatus, status)) \
    CASE(LoadMiniGame, loadMiniGame, (MiniGameType, gameType)) \
    CASE(LoadWebGlGame, loadWebGlGame, (std::string, gameId), (std::string, configUrl), (engine::Json, gameParams)) \
    CASE(LoadBuildInGame, loadBuildInGame, (std::string, gameId), (std::string, configUrl), (engine::Json, gameParams)) \
    CASE(LoadWebGlGameFromGame, loadWebGlGameFromGame, \
         (std::string, gameId), (std::string, configUrl), (engine::Json, gameParams)) \
    CASE(RotateToMiniGame, rotateToMiniGame, (std::string, gameId)) \
    CASE(RotateToCatalog, rotateToCatalog) \
    CASE(DownloadWebGlGame, downloadWebGlGame, (std::string, gameId)) \
    CASE(FetchWebGlGameStatuses, fetchWebGlGameStatuses) \
    CASE(TakeAudioSystemSnapshot, takeAudioSystemSnapshot) \
    CASE(ClearAudioSystemBefforeLastSnapshot, clearAudioSystemBefforeLastSnapshot) \
    CASE(PlayerSawCatalog, playerSawCatalog) \
    CASE(GameRunned, gameRunned) \
    CASE(HandleForceRunGameCommand, handleForceRunGameCommand, (std::string, command)) \
    CASE(HideTimerWidget, hideTimerWidget)
// clang-format on

FAMILY(Model, "mvu.Model", SESSION_STATES);
// The quoted name is the prefix in log texts, as in mvu.Msg+GameLoaded. Tests search the log for
// such texts, so renaming it breaks them.
FAMILY(Msg, "mvu.Msg", SESSION_MESSAGES);
FAMILY(Cmd, "mvu.Cmd", SESSION_COMMANDS);
// Built from the same list as Msg, so a new message gets its sending method too. Each method makes
// the message and passes it to the function that Msgs was constructed with.
SENDER(Msgs, SESSION_MESSAGES);

}
