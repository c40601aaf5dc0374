// The grid that a level is built on. A cell is one unit of the world, and the field's lower left corner is the world's 0,0.
#pragma once
#include "engine/base/Geometry.h"
#include "engine/base/Names.h"
#include <optional>
#include <vector>

namespace blocks {

// A triangle is named after the corner with its right angle: TriangleSE rises to the right, TriangleSW falls.
NAMED_ENUM(CellType, Empty, Full, TriangleNE, TriangleNW, TriangleSE, TriangleSW, Start, Finish);

struct Cell {
    static Cell Under(engine::Vector point) { return {int(std::floor(point.x)), int(std::floor(point.y))}; }
    engine::Vector Center() const { return {float(x) + 0.5f, float(y) + 0.5f}; }
    Cell Moved(int right, int up) const { return {x + right, y + up}; }
    bool operator==(const Cell&) const = default;

    int x = 0, y = 0; // from the left, from the bottom
};

class Field {
public:
    Field() = default;
    Field(int sizeX, int sizeY) : columns(sizeX, std::vector(sizeY, CellType::Empty)) {}

    // None outside the grid.
    std::optional<CellType> At(Cell cell) const;
    std::optional<Cell> Find(CellType type) const;
    // How many cells one would fall from this one.
    int DepthBelow(Cell cell) const;
    // These two are about a strip of cells from `first` to the right. What lies outside is not empty, and is not marked.
    bool IsEmpty(Cell first, int length = 1) const;
    void Mark(Cell first, const std::vector<CellType>& types);

private:
    std::vector<std::vector<CellType>> columns;
};

}
