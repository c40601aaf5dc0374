/*
 * Turns the catalog's text steps into actions for the queue that is played after a game.
 * FromString looks at the first word and leaves the rest to ReadGameStep, whose failure is logged
 * and becomes an empty value.
 */
#include "app/loop/session/ResolverAction.h"
#include "common/log/DebugTarv.h"
#include "engine/network/Url.h"

using namespace common;
using namespace engine;

namespace app {

namespace {

Result<ResolverAction> ReadGameStep(std::vector<std::string> parts) {
    if (parts.size() < 2) return Failure{"the game's id is missing"};
    // Tested before the other parts are read, so a mini-game's trailing parts may be malformed.
    if (const auto miniGame = GameId::FromString(parts[1])) return ResolverAction::startMinigame(*miniGame);

    // Pads missing parts with empty strings and cuts off those after the fourth, so the indexes
    // below are valid.
    parts.resize(4);
    const Result<Json> gameParams = parts[3].empty() ? Json() : Json::Parse(parts[3]);
    if (!gameParams) return Failure{gameParams.Why()};
    if (!gameParams->IsObject() && !gameParams->IsNull()) return Failure{"the game's parameters are no object"};
    // Plus signs go first: "a+b%2B" becomes "a b%2B", then "a b+". The other order would lose the
    // real plus.
    return ResolverAction::startWebGlGame(parts[1], PercentDecode(Replace(parts[2], "+", " ")), *gameParams);
}

}

ResolverAction ResolverAction::returnToCatalog() {
    return {.type = RETURN_TO_CATALOG};
}

ResolverAction ResolverAction::startMinigame(GameId id) {
    return {.type = START_MINIGAME, .gameId = id};
}

ResolverAction ResolverAction::startWebGlGame(std::string id, std::string configUrl, Json gameParams) {
    return {.type = START_WEBGLGAME,
            .webGlGameId = std::move(id),
            .webGlGameConfigUrl = std::move(configUrl),
            .gameParams = std::move(gameParams)};
}

std::optional<ResolverAction> ResolverAction::FromString(std::string_view text) {
    const std::vector<std::string> parts = Split(text, "&");
    if (parts[0] != START_MINIGAME) return returnToCatalog();
    const Result<ResolverAction> action = ReadGameStep(parts);
    if (action) return *action;
    DebugTarv::LogErrorFormat(
        DebugTag::Critical, "[ResolverAction.FromString] Error on deserialize string = {0}. StackTrace: {1}", text, action.Why());
    return std::nullopt;
}

}
