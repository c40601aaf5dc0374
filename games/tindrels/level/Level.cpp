/*
 * Loads a level's record and turns its drawing into a board. Load has the settings read first,
 * then ReadRows places nodes, cells, start and end. A missing record throws, but a drawing without
 * a start or an end, or an outlet without a side, is only logged and the level is still returned.
 */
#include "games/tindrels/level/Level.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace tindrels {

static GridNode Beside(GridNode node, OutletType side) {
    // In the order of OutletType. None stays on the node itself, which LevelView takes to mean no
    // outlet.
    constexpr GridNode steps[] = {{0, 0}, {-1, 0}, {1, 0}, {0, 1}, {0, -1}};
    return node + steps[int(side)];
}

static void ReadRows(Level& level) {
    for (int row = 0; row < std::ssize(level.rows); ++row)
        for (int column = 0; column < std::ssize(level.rows[row]); ++column) {
            const char sign = level.rows[row][column];
            if (sign == ' ' || sign == '.') continue;
            // With 3 rows, a letter at row 1, column 3 is cell (2,1), from (3 + 1) / 2 and (3 - 1)
            // / 2. The number of rows must be odd: with 4, the top nodes get y 2 but the cells
            // just under them y 1, one too low.
            const GridNode at{(column + 1) / 2, int(level.rows.size() - row) / 2};
            if (row % 2) level.cells[{sign}].push_back(at);
            else level.board.nodes.insert(at);
            if (sign == 'S') level.board.start = at;
            if (sign == 'E') level.board.end = at;
        }
    // Only now, as an obstacle may span several rows and AddObstacle finds shared sides within one
    // call.
    for (const auto& [letter, cells] : level.cells) level.board.AddObstacle(cells);
}

Level Level::Load(Scope& scope, int number) {
    std::optional<Level> level = LoadRecord<Level>(scope, "Tindrels/Prefabs/Levels/" + std::to_string(number));
    if (!level) throw std::runtime_error(Format("there is no level {0}", number));
    ReadRows(*level);
    for (const auto& [sign, name, side] : {std::tuple('S', "Start", level->startSide), std::tuple('E', "End", level->endSide)}) {
        if (std::ranges::none_of(level->rows, [&](const std::string& row) { return row.find(sign) != row.npos; }))
            LogError(Format("{0} node is not configured for level {1}", name, number));
        if (side == OutletType::None) LogError(Format("{0} outlet is not configured for level {1}", name, number));
    }
    return *level;
}

void Level::Settings(SettingList& list) {
    list("rows", rows)("obstacles", obstacles)("startSide", startSide)("endSide", endSide)("plate", plate)("casing", casing);
    list("adjacency", board.adjacency);
}

GridNode Level::StartOutlet() const {
    return Beside(board.start, startSide);
}

GridNode Level::EndOutlet() const {
    return Beside(board.end, endSide);
}

}
