/*
 * Derives the open sector, a house's status and the next house from a child's progress, with
 * houses counted from 1.
 */
#include "games/shapes/map/Village.h"
#include <algorithm>

namespace shapes {

// Stops at the first gap: with 1, 2 and 4 played it gives 3.
static int FirstUnplayed(const GameProgress& progress) {
    int house = 1;
    while (progress.IsLevelPlayed(house)) ++house;
    return house;
}

int CurrentSector(const std::vector<int>& lastHouses, const GameProgress& progress) {
    // Needs an ascending list that is not empty. With 5, 12, 20 and first unplayed house 6 the
    // index is 1; with 21 the search runs off the end, and min brings it back to 2.
    const auto open = std::ranges::lower_bound(lastHouses, FirstUnplayed(progress));
    return int(std::min(open, lastHouses.end() - 1) - lastHouses.begin());
}

MapItemStatus StatusOf(int house, int lastOpenHouse, const GameProgress& progress, std::optional<int> justBuilt) {
    if (house > lastOpenHouse) return MapItemStatus::Locked;
    if (!progress.IsLevelPlayed(house)) return MapItemStatus::Unlocked;
    return house == justBuilt ? MapItemStatus::JustPlayed : MapItemStatus::Played;
}

int NextHouse(const GameProgress& progress, int houses) {
    const int first = FirstUnplayed(progress);
    // With 20 houses, all built, a last played value of 7 gives 8, and 19 or more gives 20.
    return first <= houses ? first : std::clamp(progress.lastPlayedLevelIdx, 0, houses - 1) + 1;
}

}
