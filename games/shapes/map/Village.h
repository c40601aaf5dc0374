// The rules of the map: which houses a child's progress has built, opened or left in the fog.
#pragma once
#include "games/shapes/GameProgress.h"
#include <optional>

namespace shapes {

enum class MapItemStatus { Locked, Unlocked, Played, JustPlayed };

// The index of the first sector that is not built up, or of the last. Each is given by its highest house.
int CurrentSector(const std::vector<int>& lastHouses, const GameProgress& progress);
MapItemStatus StatusOf(int house, int lastOpenHouse, const GameProgress& progress, std::optional<int> justBuilt);
// The first that is not built; in a whole village, the one after the last played.
int NextHouse(const GameProgress& progress, int houses);

}
