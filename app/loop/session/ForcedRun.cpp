#include "app/loop/session/ForcedRun.h"
#include "common/log/DebugTarv.h"
#include "engine/base/Log.h"

using namespace engine;
using namespace common;

namespace app {

namespace {

// Links are written by hand and by pages: some leave the message's id out, some leave spaces and quotes escaped.
std::optional<CatalogLaunchGameMessage> ReadLaunchMessage(const std::string& text) {
    const Json json = Json::Parse(Replace(Replace(text, "%20", " "), "%22", "\"")).Or({});
    if (!json.IsObject()) return std::nullopt;
    if (!json["m"].IsNull() && json["m"].AsText() != CatalogLaunchGameMessage::ID) return std::nullopt;

    const Result<CatalogLaunchGameMessage> message = FromJson<CatalogLaunchGameMessage>(json);
    if (!message || IsNullOrEmpty(message->gameId)) return std::nullopt;
    if (!message->gameParams.IsNull() && !message->gameParams.IsObject()) return std::nullopt;
    return *message;
}

}

void ForcedRun::HandleForceRunGameCommand(const std::string& command, GameConnectionStatus status) const {
    // The link goes first: a game that fails at once comes back for the catalog, and would be launched over and over.
    appLoop.runningGameDeepLinkHandled();

    const mvu::Model waiting = sessionLoop.Model();
    if (const auto message = ReadLaunchMessage(command)) {
        try {
            HandleLaunchGame(*message);
        } catch (const std::exception&) {
            LogFailure(std::current_exception(), "HandleForceRunGameCommand");
        }
    } else {
        DebugTarv::LogWarningFormat(DebugTag::Critical,
                                    "[MessageController.HandleWebViewMessage] cannot deserialize! messageString: {0}",
                                    command.empty() ? "EMPTY_MESSAGE_STRING" : command);
    }
    if (sessionLoop.Model() == waiting) sessionLoop.msgs.rotatingForCatalogCompleted(status);
}

}
