#include "games/tractor/road/LevelConfig.h"
#include "kit/LocalJsonLoader.h"

using namespace engine;

namespace tractor {

void LineItemDescription::Describe(JsonMembers& members) {
    members("Name", Name);
    members("X", X);
}

LevelConfig LevelConfig::Load(const Resources& resources, int level) {
    const auto pathOf = [](int number) { return "Tractor/Configs/level_" + std::to_string(number); };
    return kit::LocalJsonLoader::LoadFromResource<LevelConfig>(resources, pathOf(resources.Text(pathOf(level)) ? level : 0));
}

void LevelConfig::Describe(JsonMembers& members) {
    members("Tiles", Tiles);
    for (std::size_t lane = 0; lane < Lines.size(); ++lane) members("Line" + std::to_string(lane + 1), Lines[lane]);
}

}
