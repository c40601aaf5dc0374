// Where the cells of a level stand in the view, and how large they are.
#pragma once
#include "engine/base/Geometry.h"

namespace memory {

struct GridSize {
    int columns = 0, rows = 0;
    bool operator==(const GridSize&) const = default;
};

GridSize calculateLevelGridSize(int amount);

struct LevelGrid {
    float margin() const { return 0.05f * resolution.x; }
    float calculateLevelCellScale(engine::Vector cellSize) const;
    // With `square`, columns stand as far apart as rows do, unless that would make the grid far too wide.
    engine::Vector positionByGrid(int column, int row, bool square) const;

    GridSize size;
    engine::Vector resolution; // of the view, in units; its middle is the world's origin
};

}
