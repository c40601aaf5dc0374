// The cells that nobody can swim through. Doors, currents and eaters change them during play.
#pragma once
#include "engine/base/Geometry.h"
#include <vector>

namespace maze {

struct Walls {
    // A cell that is blocked twice has to be freed twice.
    void AddWallPoint(engine::Vector cell) { tiles.push_back(cell); }
    void CellFreed(engine::Vector cell);
    // A tile's border belongs to it.
    bool IfFreePosition(engine::Vector point) const;
    // The end itself may lie in a wall. A path of no length is not free.
    bool PathIsFree(engine::Vector start, engine::Vector end) const;

    std::vector<engine::Vector> tiles; // their middles; each is one unit square
};

}
