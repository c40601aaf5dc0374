// Asks for a game: the catalog sends it for a tile, and a deep link carries it under "run_game".
#pragma once
#include "engine/storage/JsonRecord.h"

namespace app {

struct CatalogLaunchGameMessage {
    static constexpr char ID[] = "catalog.w.launch_game";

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
