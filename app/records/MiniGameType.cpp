/*
 * Translates between catalog ids and game types through one table, searched from the top in both
 * directions. GameId wraps a type that was found this way, and turns it back into its id.
 */
#include "app/records/MiniGameType.h"
#include "common/Exception.h"

namespace app {

namespace {

using enum MiniGameType;

// Each id and each type stands here once, so a type turned into text and back stays the same. A
// new game needs a row here, or neither direction finds it.
constexpr std::pair<std::string_view, MiniGameType> MG_TYPES[] = {
    {"mg:Cats", Cats},
    {"mg:Read", Read},
    {"mg:Syntax", Syntax},
    {"mg:Math", Math},
    {"mg:SpeechRecognition", SpeechRecognition},
    {"cs:Barrels", Barrels},
    {"cs:Basketball", Basketball},
    {"cs:Clouds", Clouds},
    {"cs:Fishes", Fishes},
    {"cs:Mammoths", Mammoths},
    {"cs:RoadCrossing", RoadCrossing},
    {"cs:Fishing", Fishing},
    {"cs:Memory", Memory},
    {"cs:MatchOne", MatchOne},
    {"cs:Balloons", Balloons},
    {"cs:AnimalPuzzle", AnimalPuzzle},
};

}

bool MiniGameTypeMapper::IsMiniGame(std::string_view id) {
    return MgTypeFromString(id).has_value();
}

std::optional<MiniGameType> MiniGameTypeMapper::MgTypeFromString(std::string_view id) {
    for (const auto& [knownId, type] : MG_TYPES)
        if (knownId == id) return type;
    return std::nullopt;
}

std::optional<std::string> MiniGameTypeMapper::MgTypeToString(MiniGameType type) {
    for (const auto& [id, knownType] : MG_TYPES)
        if (knownType == type) return std::string(id);
    return std::nullopt;
}

std::optional<GameId> GameId::FromString(std::string_view id) {
    if (const auto type = MiniGameTypeMapper::MgTypeFromString(id)) return GameId{*type};
    return std::nullopt;
}

std::string GameId::ToString() const {
    // A default GameId holds the value 0, which no row has, so it ends in the exception below.
    if (const auto id = MiniGameTypeMapper::MgTypeToString(mgType)) return *id;
    throw common::InvalidOperationException("No mini-game has the type " + engine::NameOf(mgType));
}

}
