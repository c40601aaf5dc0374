#include "games/maze/rules/Walls.h"

using namespace engine;

namespace maze {

void Walls::CellFreed(Vector cell) {
    if (const auto found = std::ranges::find(tiles, cell); found != tiles.end()) tiles.erase(found);
}

bool Walls::IfFreePosition(Vector point) const {
    return std::ranges::none_of(tiles, [point](Vector tile) { return Box::Around(tile, {1, 1}).Contains(point); });
}

bool Walls::PathIsFree(Vector start, Vector end) const {
    constexpr float checksPerUnit = 5;
    const int checks = int(Distance(start, end) * checksPerUnit);
    for (int check = 0; check < checks; ++check)
        if (!IfFreePosition(Between(start, end, float(check) / float(checks)))) return false;
    return checks > 0;
}

}
