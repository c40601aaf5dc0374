/*
 * Reads the book from JSON and converts between pages and levels by counting tiles from the first
 * page on.
 */
#include "games/seek/map/MapConfig.h"

using namespace engine;

namespace seek {

void Tile::Describe(JsonMembers& members) {
    members("smallImg", SmallImgPath);
    members("bigImg", BigImgPath);
}

void MapConfig::Describe(JsonMembers& members) {
    members("name", Name);
    members("v", Version);
    members("pages", Pages);
}

int MapConfig::FirstLevelOf(int page) const {
    int level = 0;
    for (int before = 0; before < page && before < std::ssize(Pages); ++before) level += int(Pages[before].Tiles.size());
    return level;
}

int MapConfig::GetPageByLevelIndex(int level) const {
    int found = 0;
    // With 1, 2 and 2 tiles the pages start at levels 0, 1 and 3, so level 4 gives page 2. Empty
    // pages are passed over, as they hold no level.
    for (int page = 0; page < std::ssize(Pages); ++page)
        if (!Pages[page].Tiles.empty() && FirstLevelOf(page) <= level) found = page;
    return found;
}

}
