// The games that run inside the app, and the ids under which the catalog knows them.
#pragma once
#include "engine/base/Names.h"

namespace app {

NAMED_ENUM(MiniGameType, Fishes = 2, Barrels = 3, Fishing = 4, Mammoths = 5, Basketball = 6, Clouds = 7, RoadCrossing = 8,
           Memory = 9, MatchOne = 10, Balloons = 11, AnimalPuzzle = 12, Cats = 13, Read = 14, Syntax = 15, Math = 16,
           SpeechRecognition = 19);

// Ids such as "mg:Math" and "cs:Fishes"; they match exactly.
namespace MiniGameTypeMapper {

bool IsMiniGame(std::string_view id);
std::optional<MiniGameType> MgTypeFromString(std::string_view id);
std::optional<std::string> MgTypeToString(MiniGameType type);

}

struct GameId {
    static std::optional<GameId> FromString(std::string_view id);
    // Throws for an id that names no game.
    std::string ToString() const;
    bool operator==(const GameId&) const = default;

    MiniGameType mgType{};
};

}
