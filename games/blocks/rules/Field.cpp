/*
 * Answers questions about the grid through At, whose bounds check lets loops run up to the edge
 * and callers ask about cells beyond it.
 */
#include "games/blocks/rules/Field.h"

namespace blocks {

std::optional<CellType> Field::At(Cell cell) const {
    if (cell.x < 0 || cell.x >= std::ssize(columns) || cell.y < 0 || cell.y >= std::ssize(columns[cell.x])) return std::nullopt;
    return columns[cell.x][cell.y];
}

// Goes column by column from the left and upwards in each, so of several matches the leftmost
// wins, then the lowest.
std::optional<Cell> Field::Find(CellType type) const {
    for (Cell column; At(column); ++column.x)
        for (Cell cell = column; At(cell); ++cell.y)
            if (At(cell) == type) return cell;
    return std::nullopt;
}

int Field::DepthBelow(Cell cell) const {
    // From y 3 above a full cell at y 0, the cells at 2 and 1 count, which gives 2. The grid's
    // edge ends the count too.
    int depth = 0;
    while (IsEmpty(cell.Moved(0, -depth - 1))) ++depth;
    return depth;
}

bool Field::IsEmpty(Cell first, int length) const {
    for (int i = 0; i < length; ++i)
        if (At(first.Moved(i, 0)) != CellType::Empty) return false;
    return true;
}

void Field::Mark(Cell first, const std::vector<CellType>& types) {
    for (const CellType type : types) {
        if (At(first)) columns[first.x][first.y] = type;
        // Moves on past a cell outside the grid as well, so that the rest of the strip keeps its
        // columns.
        ++first.x;
    }
}

}
