// Asks for a game: the catalog sends it for a tile, and a deep link carries it under "run_game".
#pragma once
#include "engine/storage/JsonRecord.h"
#include "kit/MessageIds.h"

namespace app {

struct CatalogLaunchGameMessage {
    static constexpr std::string_view ID = kit::MessageId::LaunchGame;

    std::optional<std::string> gameId, configUrl;
    bool single = false;
    std::vector<std::string> queue; // what follows the game, as texts for ResolverAction::FromString
    engine::Json gameParams;        // an object, or null

    void Describe(engine::JsonMembers& members) {
        members.Written("m", ID);
        members("gameId", gameId);
        members("configUrl", configUrl);
        members("single", single);
        members("queue", queue);
        members("gameParams", gameParams);
    }
};

}
