/*
 * Starts the games that a catalog asks for. A launch is first turned into a message for the
 * session loop, by finding out which kind of game the id belongs to; then the view is hidden, the
 * message is sent and the host is told of the tap. Downloads and the end of transitions are
 * handled on the side.
 */
#include "app/crash/CrashlyticsEventsHandler.h"
#include "app/loop/session/TempMemento.h"
#include "app/messages/Loops.h"
#include "app/messages/PageHost.h"
#include "app/messages/services/CommonServices.h"
#include "common/Exception.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// An empty queue with single set becomes one return to the catalog. With two texts in the queue,
// the result is those two actions, whatever single says.
mvu::ResolverQueue QueueOf(const CatalogLaunchGameMessage& launch) {
    mvu::ResolverQueue queue;
    for (const std::string& text : launch.queue) queue.push_back(ResolverAction::FromString(text));
    if (queue.empty() && launch.single) queue.push_back(ResolverAction::returnToCatalog());
    return queue;
}

struct Choice {
    std::string logged;
    mvu::Msg message;
};

// The kinds are tried in a fixed order: web, built-in, map, then the mini-game types. An id that
// two of them know goes to the earlier one. A missing id or address is treated as an empty text.
Choice Choose(const CatalogLaunchGameMessage& launch) {
    const PageHost::Games& games = PageHost::Current().games;
    const std::string id = launch.gameId.value_or(""), url = launch.configUrl.value_or("");
    const Json& params = launch.gameParams;
    // Absent parameters are allowed; a list, number or text is refused before anything has
    // changed.
    if (!params.IsNull() && !params.IsObject()) throw ArgumentException("the game's parameters are no object");
    const mvu::ResolverQueue queue = QueueOf(launch);

    using Msg = mvu::Msg;
    if (games.IsWebGlGame(id)) return {"web gl minigame_selected =-=: " + id, Msg::webGlGameChosen(id, url, params, queue)};
    if (games.IsBuildInGame(id)) return {"build in minigame_selected =-=: " + id, Msg::buildInGameChosen(id, url, params, queue)};
    if (games.IsMapGame(id)) return {"map game_selected =-=: " + id, Msg::mapGameChosen(id, url, params, queue)};
    const auto type = MiniGameTypeMapper::MgTypeFromString(id);
    if (!type) throw ArgumentException("there is no game '" + id + "'");
    return {Format("minigame_selected =-=: {0} gameId = {1}", id, *type), Msg::miniGameChosen(*type, queue)};
}

}

void TileCatalogService::HandleLaunchGame(const CatalogLaunchGameMessage& launch, IViewItem* view) {
    // Recorded before the choice is made, so a launch that fails also leaves a checkpoint.
    CrashlyticsEventsHandler::LogCheckpoint("StartRunnignGame_" +
                                            (IsNullOrEmpty(launch.gameId) ? "UNKNOWN_GAME_ID" : *launch.gameId));
    // All that can fail comes before the view is hidden, or the child would be left with an empty screen.
    const Choice choice = Choose(launch);
    const mvu::Msgs& loop = Loops::Session();

    if (view) view->Hide();
    // Stored before the message is sent, so the launch is already there when the loop acts on it.
    if (choice.message.Is<mvu::Msg::MapGameChosen>()) mvu::TempMemento::SaveLaunchMapMessage(ToJsonText(launch));
    DebugTarv::Log(DebugTag::Client, Format("=-= {0}, single={1}", choice.logged, launch.single));
    loop.Send(choice.message);
    PageHost::Current().games.MinigameTapped(*launch.gameId, launch.gameParams);
}

// The end of the start animation needs no action, but is claimed so that it is not logged as
// unhandled.
bool TileCatalogService::HandleWebViewMsg(IViewItem& view, const MessageBase& message, const Reply&) {
    if (const auto* launch = message.As<LaunchGameMessage>()) HandleLaunchGame(*launch, &view);
    else if (const auto* download = message.As<CatalogDownloadGameMessage>())
        Loops::Session().downloadWebGlGame(download->gameId);
    else if (message.Is<TransitionExitAnimationCompleteMessage>()) view.Hide();
    else return message.Is<TransitionStartAnimationCompleteMessage>();
    return true;
}

}
