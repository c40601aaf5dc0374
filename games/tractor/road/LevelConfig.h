// A level's file: its tiles from left to right, and what lies on each of the three lanes.
#pragma once
#include <array>
#include <string>
#include <vector>

namespace engine {
class JsonMembers;
class Resources;
}

namespace tractor {

struct LineItemDescription {
    void Describe(engine::JsonMembers& members);

    std::string Name;
    float X = 0; // from the middle of the level's first tile
};

struct LevelConfig {
    // Beyond the last level, the later half comes again and again.
    static LevelConfig Load(const engine::Resources& resources, int level);
    void Describe(engine::JsonMembers& members);

    std::vector<std::string> Tiles;
    std::array<std::vector<LineItemDescription>, 3> Lines;
};

}
