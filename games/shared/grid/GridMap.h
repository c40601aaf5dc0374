// A LevelStrip whose places come from a grid, one unit a cell: its middle row lies on the strip's y = 0.
//
//     for (const CellObject& point : map->Lay(grid)) map->Add(pointTemplate).Setup(point.Whole("skin"), …);
//
// A slot's index is its level's. What a point shows, and whether it may be played, is the game's business.
#pragma once
#include "games/shared/grid/CellGrid.h"
#include "games/shared/view/LevelStrip.h"

namespace shared {

// The grid's "levelPoint"s by their "levelIndex". Fails if there is none, if they are not numbered from 0 without a gap, or if
// one lacks a needed value.
engine::Result<std::vector<CellObject>> LevelPoints(const CellGrid& grid, const std::vector<std::string>& needed = {});

class GridMap : public LevelStrip {
public:
    // Once. Makes the strip as long as the grid and gives its LevelPoints, or throws.
    std::vector<CellObject> Lay(const CellGrid& grid, const std::vector<std::string>& needed = {});
    // For each "decoration" a copy of the template of its "index", moved by "pivotX" and "pivotY", sized by "scaleX" and
    // "scaleY", and brought forward by "order". A figure wears the one of `skins` that "skin" numbers.
    void Decorate(const CellGrid& grid, const std::vector<engine::Template<>>& kinds, const std::vector<std::string>& skins = {});

private:
    static engine::Vector PlaceIn(const CellGrid& grid, const CellObject& one);
};

// The entry of this index; after a warning, the first one if there is no such.
int IndexOrFirst(int index, std::size_t count, std::string_view what);

}
