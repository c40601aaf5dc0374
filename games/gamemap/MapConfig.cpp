/*
 * Turns the launch parameters into a checked MapConfig. ParseFromGameParams finds the entry by
 * name and unpacks it, and the Describe methods unpack the nested payloads in the same way. What
 * passes has at least one iteration, and each has games with ids.
 */
#include "games/gamemap/MapConfig.h"
#include "engine/storage/JsonRecord.h"
#include "games/shared/visit/Params.h"

using namespace engine;

namespace gamemap {

// Objects also come as texts that hold them.
template <class T> static Result<T> Unpacked(const Json& value) {
    return value.IsText() ? FromJsonText<T>(value.AsText()) : FromJson<T>(value);
}

static void DescribePayload(JsonMembers& members, std::string_view name, MapConfigGamePayload& payload) {
    // Reads a text or an object, but writes a text.
    members(name, payload, Unpacked<MapConfigGamePayload>, [](const auto& one) -> Json { return ToJsonText(one); }).Required();
}

void MapConfigGamePayload::Describe(JsonMembers& members) {
    members("gameId", GameId).Required();
    members("configUrl", ConfigUrl);
    members("gameParams", GameParams);
}

std::string MapConfigGamePayload::GameIdWithType() const {
    const Json type = shared::ParamNamed(GameParams, "type");
    // With "math" and a type whose text is "sums" this gives "math-sums"; without a type value,
    // plain "math".
    return type.Find("value") ? GameId + "-" + type["value"]["text"].Plain() : GameId;
}

void MapConfigGame::Describe(JsonMembers& members) {
    members("base_level", BaseLevel);
    DescribePayload(members, "base_payload", Payload);
}

void MapConfigIteration::Describe(JsonMembers& members) {
    members("games", Games);
}

void MapConfig::Describe(JsonMembers& members) {
    members("config", Iterations);
    members("iteration-cycle-index", IterationCycleIndex);
    DescribePayload(members, "meta_payload", MetaGame.Payload);
}

Result<MapConfig> MapConfig::ParseFromGameParams(const Json& gameParams) {
    const Json entry = shared::ParamNamed(gameParams, "gameMapConfig");
    if (!entry.Find("value")) return Failure{"Missing game-map config!"};
    Result<MapConfig> config = Unpacked<MapConfig>(entry["value"]);
    if (!config) return Failure{"Unreadable game-map config: " + config.Why()};
    // The catalog writes it beside the value.
    if (config->IterationCycleIndex == 0) config->IterationCycleIndex = int(entry["iteration-cycle-index"].AsInteger());

    // An empty iteration would have its gift reached at once, as 0 completed equals 0 games.
    const auto playable = [](const MapConfigIteration& one) {
        return !one.Games.empty() &&
               std::ranges::none_of(one.Games, [](const auto& game) { return game.Payload.GameId.empty(); });
    };
    if (config->Iterations.empty() || !std::ranges::all_of(config->Iterations, playable))
        return Failure{"The game-map config lacks games"};
    return config;
}

}
