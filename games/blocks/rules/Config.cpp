/*
 * Reads level lists from JSON resources and turns a level's cells into a Field. The Describe
 * methods nest from Config down to CellData, and the names in them are the keys in the files, so a
 * rename here needs the same one there.
 */
#include "games/blocks/rules/Config.h"
#include "kit/LocalJsonLoader.h"

using namespace engine;

namespace blocks {

void CellData::Describe(JsonMembers& members) {
    members("X", X);
    members("Y", Y);
    members("Type", Type);
}

void BlockData::Describe(JsonMembers& members) {
    members("BlockId", BlockId);
    members("Solution", Solution);
}

void LevelConfig::Describe(JsonMembers& members) {
    members("Cells", Cells);
    members("Blocks", Blocks);
    members("ItemId", ItemId);
}

Field LevelConfig::Ground(int sizeX, int sizeY) const {
    Field field(sizeX, sizeY);
    // The order of the cells matters. With "s" at 1,1 and then at 3,1, both inside the grid, Find
    // already sees the first and the second is skipped. Mark overwrites, so an "o" listed later
    // for the same cell replaces a start.
    for (const CellData& cell : Cells) {
        const CellType end = cell.Type == "s" ? CellType::Start : CellType::Finish;
        if (cell.Type == "o") field.Mark({cell.X, cell.Y}, {CellType::Full});
        else if ((cell.Type == "s" || cell.Type == "f") && !field.Find(end)) field.Mark({cell.X, cell.Y}, {end});
    }
    return field;
}

void Config::Describe(JsonMembers& members) {
    members("Levels", Levels);
    members("TestLevel", TestLevel);
    members("EngVoicesEnabled", EngVoicesEnabled);
}

Config Config::Load(const Resources& resources, const std::string& difficulty) {
    const bool known = difficulty == "easy" || difficulty == "medium" || difficulty == "hard";
    return kit::LocalJsonLoader::LoadFromResource<Config>(resources, known ? "blocks_" + difficulty : "local_config");
}

Config Config::LoadVelmira(const Resources& resources) {
    return kit::LocalJsonLoader::LoadFromResource<Config>(resources, "blocks_velmira");
}

}
