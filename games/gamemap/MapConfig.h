// The chain of games, as the catalog hands it over in the launch parameter "gameMapConfig".
#pragma once
#include "engine/storage/Json.h"

namespace engine {
class JsonMembers;
}

namespace gamemap {

inline constexpr char META_GAME_ID[] = "meta-game";

// What the host is asked to launch.
struct MapConfigGamePayload {
    void Describe(engine::JsonMembers& members);
    // "math-cindral-numbers": each variant of a game has its own played levels.
    std::string GameIdWithType() const;

    std::string GameId, ConfigUrl;
    engine::Json GameParams;
};

struct MapConfigGame {
    static constexpr int afterLastWon = -1;
    void Describe(engine::JsonMembers& members);

    int BaseLevel = afterLastWon;
    MapConfigGamePayload Payload;
};

struct MapConfigIteration {
    void Describe(engine::JsonMembers& members);

    std::vector<MapConfigGame> Games;
};

struct MapConfig {
    // Fails unless there are iterations, and each has games.
    static engine::Result<MapConfig> ParseFromGameParams(const engine::Json& gameParams);
    void Describe(engine::JsonMembers& members);

    std::vector<MapConfigIteration> Iterations;
    int IterationCycleIndex = 0; // from 1: where the iterations begin again when all were played
    MapConfigGame MetaGame{.BaseLevel = 1};
};

}
