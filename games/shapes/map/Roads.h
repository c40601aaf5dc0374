// The village's roads as a grid of tiles, written as they look: "┌─┴┐". Tiles are linked where both have an exit.
#pragma once
#include "games/shared/motion/Path.h"
#include <map>
#include <string>

namespace shapes {

// In the order in which a search tries them.
enum class Direction { up, down, left, right };

struct Tile {
    auto operator<=>(const Tile&) const = default;
    int column = 0, row = 0; // from the upper left
};

// Places count in tiles: the middle of the first one is 0,0, and y points up.
class Roads {
public:
    static constexpr int mostSteps = 20;

    // Throws at a sign that is neither a road nor a blank.
    explicit Roads(const std::vector<std::string>& rows = {});

    // The fewest tiles from one to another, both included. Empty if they are the same, or too far apart.
    std::vector<Tile> FindPath(Tile from, Tile to) const;
    // From the first tile's loose end, where its house stands, to the middle of the last.
    shared::Path WayAlong(const std::vector<Tile>& path) const;
    // Every way across every tile, for drawing.
    std::vector<shared::Path> Lanes() const;

private:
    std::optional<Tile> Link(Tile tile, Direction side) const;

    std::map<Tile, std::vector<Direction>> exits;
};

}
