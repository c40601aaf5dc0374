// A list of levels: one file for each difficulty, and one for the branded game.
#pragma once
#include "games/blocks/rules/Field.h"
#include <string>

namespace engine {
class JsonMembers;
class Resources;
}

namespace blocks {

struct CellData {
    void Describe(engine::JsonMembers& members);

    int X = 0, Y = 0;
    std::string Type; // "s": start, "f": finish, "o": obstacle
};

struct BlockData {
    void Describe(engine::JsonMembers& members);

    std::string BlockId;
    // Where its first cell lies in one way to win, with the lowest blocks put first; none for a spare block. Tests play these.
    std::vector<int> Solution;
};

struct LevelConfig {
    void Describe(engine::JsonMembers& members);
    // Without blocks. Of several starts or finishes, the first counts.
    Field Ground(int sizeX, int sizeY) const;

    std::vector<CellData> Cells;
    std::vector<BlockData> Blocks;
    std::string ItemId;
};

struct Config {
    // Any but "easy", "medium" and "hard" plays "local_config". Both throw if the file is missing or broken.
    static Config Load(const engine::Resources& resources, const std::string& difficulty);
    static Config LoadVelmira(const engine::Resources& resources);
    void Describe(engine::JsonMembers& members);
    int Count() const { return int(Levels.size()); }

    std::vector<LevelConfig> Levels;
    std::optional<LevelConfig> TestLevel; // is played again and again in place of any other, and nothing is recorded
    bool EngVoicesEnabled = true;
};

}
