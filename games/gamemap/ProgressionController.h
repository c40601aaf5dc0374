// Where the child stands on the map, and at which level each game is played. Plain rules: the root saves, and talks to the host.
#pragma once
#include "games/gamemap/MapConfig.h"
#include "kit/InitializeDto.h"

namespace gamemap {

struct MapProgressGameData {
    void Describe(engine::JsonMembers& members);

    std::string GameId; // with its type
    int Level = 0;
};

struct MapProgressData {
    void Describe(engine::JsonMembers& members);

    int GamesCompleted = 0; // of this iteration; with all of them the gift is reached
    std::optional<std::string> LayoutId, LastCompletedLayoutId, OfferedGift;
    bool FirstStart = true;
    int IterationsCompleted = 0;
    std::optional<MapProgressGameData> ExpectedGameCompletion;
    std::map<std::string, int> PlayedLevels; // the last one won, by game id with type

    // For analytics, all of this iteration.
    int GiftTapsCount = 0;
    std::int64_t MapIterationPlayTime = 0;
    bool Checkpoint200 = false, Checkpoint300 = false, Checkpoint500 = false;
};

// How the child has come to the map.
enum class Arrival { FromCatalog, Won, NotWon };

class ProgressionController {
public:
    ProgressionController(MapProgressData& data, const MapConfig& config) : data(data), config(config) {}

    // Counts a won game, and closes the iteration if its gift was taken.
    void Initialize(Arrival arrival, const kit::MetaInfo& gifts);
    // The gift is reached, but the host does not hold it ready.
    bool NeedsOffer(const kit::MetaInfo& gifts) const;
    // With the host's answer to "unlock the next gift".
    void Offered(Arrival arrival, const kit::MetaInfo& gifts);

    const MapConfigIteration& CurrentIteration() const;
    int GamesCount() const { return int(CurrentIteration().Games.size()); }
    bool IsGiftReached() const { return data.GamesCompleted == GamesCount(); }
    bool IsGiftCollected() const { return giftCollected; } // just before this visit

    int GetLevelForGame(const MapConfigGame& game) const;
    void LaunchedGame(const MapConfigGame& game, int level);

private:
    void NextIteration();

    MapProgressData& data;
    const MapConfig& config;
    bool giftCollected = false;
};

}
