#include "games/blocks/rules/Config.h"
#include "engine/scene/Resources.h"
#include "engine/storage/JsonRecord.h"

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

static Config LoadFile(const Resources& resources, const std::string& name) {
    const Result<Config> config = FromJsonText<Config>(resources.Text(name).value_or(""));
    if (!config) throw std::runtime_error(name + ": " + config.Why());
    return *config;
}

Config Config::Load(const Resources& resources, const std::string& difficulty) {
    const bool known = difficulty == "easy" || difficulty == "medium" || difficulty == "hard";
    return LoadFile(resources, known ? "blocks_" + difficulty : "local_config");
}

Config Config::LoadVelmira(const Resources& resources) {
    return LoadFile(resources, "blocks_velmira");
}

}
