/*
 * Reads a drawing of roads into a grid of tiles with exits, then searches it and turns the result
 * into curves. The constructor fills the exits and the other methods only read them. FindPath
 * gives a list of tiles that WayAlong makes into a path, while Lanes covers the whole grid without
 * a search.
 */
#include "games/shapes/map/Roads.h"

using namespace engine;
using shared::Path;

namespace shapes {

using enum Direction;

// Each list keeps the order of the enum, which FindPath follows when it tries the sides.
static const std::pair<std::string_view, std::vector<Direction>> signs[] = {
    {" ", {}},
    {"─", {left, right}},
    {"│", {up, down}},
    {"┼", {up, down, left, right}},
    {"┴", {up, left, right}},
    {"┬", {down, left, right}},
    {"┘", {up, left}},
    {"┐", {down, left}},
    {"└", {up, right}},
    {"┌", {down, right}},
};

static Tile Beside(Tile tile, Direction side) {
    return {tile.column + (side == right) - (side == left), tile.row + (side == down) - (side == up)};
}

static Vector Middle(Tile tile) {
    return {float(tile.column), float(-tile.row)};
}

static Vector Border(Tile tile, Tile neighbour) {
    return (Middle(tile) + Middle(neighbour)) / 2;
}

Roads::Roads(const std::vector<std::string>& rows) {
    for (int row = 0; row < int(rows.size()); ++row) {
        std::string_view rest = rows[row];
        for (int column = 0; !rest.empty(); ++column) {
            const auto sign = std::ranges::find_if(signs, [&](const auto& one) { return rest.starts_with(one.first); });
            if (sign == std::end(signs))
                throw std::invalid_argument("no road looks like the start of '" + std::string(rest) + "'");
            // Blanks are not stored, so a tile found in exits is a road.
            if (!sign->second.empty()) exits[{column, row}] = sign->second;
            // A sign may take several bytes, so its whole length goes while the column grows by
            // one.
            rest.remove_prefix(sign->first.size());
        }
    }
}

// Checks only the neighbour's exit back; callers pass a side that the tile itself has.
std::optional<Tile> Roads::Link(Tile tile, Direction side) const {
    const Tile neighbour = Beside(tile, side);
    if (!exits.contains(neighbour)) return std::nullopt;
    for (const Direction back : exits.at(neighbour))
        if (Beside(neighbour, back) == tile) return neighbour;
    return std::nullopt;
}

std::vector<Tile> Roads::FindPath(Tile from, Tile to) const {
    if (from == to || !exits.contains(from)) return {};
    std::map<Tile, Tile> cameFrom{{from, from}};
    std::vector<Tile> tips{from};
    // Each round goes one tile further from all tips, so the first arrival is the shortest, and
    // emplace refuses later ones. With 20 rounds a path has at most 21 tiles.
    for (int step = 0; step < mostSteps; ++step)
        for (const Tile tip : std::exchange(tips, {}))
            for (const Direction side : exits.at(tip))
                if (const auto next = Link(tip, side); next && cameFrom.emplace(*next, tip).second) tips.push_back(*next);
    if (!cameFrom.contains(to)) return {};

    std::vector<Tile> path{to};
    while (path.back() != from) path.push_back(cameFrom.at(path.back()));
    std::ranges::reverse(path);
    return path;
}

// The path must not be empty. For three tiles "───" from 0,0 the way starts at the loose end
// -0.5,0, passes the borders 0.5,0 and 1.5,0, and ends at 2,0. Without a loose end it starts in
// the middle of the first tile.
Path Roads::WayAlong(const std::vector<Tile>& path) const {
    const Tile first = path.front();
    const auto& sides = exits.at(first);
    const auto loose = std::ranges::find_if(sides, [&](Direction side) { return !Link(first, side); });
    Path way({loose == sides.end() ? Middle(first) : Border(first, Beside(first, *loose))});
    for (std::size_t i = 1; i < path.size(); ++i) way.CurveTo(Middle(path[i - 1]), Border(path[i - 1], path[i]));
    way.LineTo(Middle(path.back()));
    return way;
}

std::vector<Path> Roads::Lanes() const {
    std::vector<Path> lanes;
    for (const auto& [tile, sides] : exits)
        for (const Direction from : sides)
            for (const Direction to : sides) {
                // Takes each pair of exits once: a straight road gives one lane, a crossing six.
                if (from >= to) continue;
                lanes.push_back(Path({Border(tile, Beside(tile, from))}));
                lanes.back().CurveTo(Middle(tile), Border(tile, Beside(tile, to)));
            }
    return lanes;
}

}
