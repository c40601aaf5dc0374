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
    // Around the view's middle. With `square`, columns stand as far apart as rows do.
    engine::Vector positionByGrid(int column, int row, bool square) const;

    GridSize size;
    engine::Vector resolution; // of the view, in units; its middle is the world's origin

private:
    engine::Vector Room() const { return resolution - engine::Vector::Both(2 * margin()); }
    engine::Vector Counts() const { return {float(size.columns), float(size.rows)}; }
    engine::Vector RoomOfACell() const;
};

}
