// A level or a map as rows of cells, with keyed objects in them that have keyed numbers. Servers send the long form:
//
//     [[{ "Data": [] }, { "Data": [{ "Key": "mill", "Value": [{ "Key": "speed", "Value": 5 }] }] }], …]
//
// Our own files draw it, a sign a cell. A point or a blank is an empty cell, and a sign may stand for several objects:
//
//     { "legend": { "m": { "mill": { "speed": 5 } } }, "rows": [".m", ".."] }
//
// In both the first row is the top one.
#pragma once
#include "engine/base/Geometry.h"
#include "engine/base/Result.h"
#include <map>
#include <string>
#include <vector>

namespace engine {
class Resources;
}

namespace shared {

struct CellObject {
    std::optional<float> Find(const std::string& name) const;
    float Number(const std::string& name, float otherwise = 0) const { return Find(name).value_or(otherwise); }
    // The fraction is cut off.
    int Whole(const std::string& name, int otherwise = 0) const { return int(Number(name, float(otherwise))); }
    engine::Vector Cell() const { return {float(column), float(row)}; }

    std::string key;
    std::map<std::string, float> values; // of a key that is given twice, the last
    int column = 0, row = 0;             // from the lower left
    // All values as the file has them, for a game to which their order matters.
    std::vector<std::pair<std::string, float>> listed;
};

struct CellGrid {
    // A grid without cells is refused.
    static engine::Result<CellGrid> Parse(std::string_view text);
    static engine::Result<CellGrid> Load(const engine::Resources& resources, const std::string& path);

    std::vector<CellObject> All(std::string_view key) const;

    int columns = 0, rows = 0;       // the top row counts the columns
    std::vector<CellObject> objects; // row by row from the bottom, each from left to right
};

}
