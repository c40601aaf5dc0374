/*
 * Finds a level's JSON resource by number and reads it, mapping the members "Line1" to "Line3"
 * onto the lanes.
 */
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
    int count = 1;
    while (resources.Text(pathOf(count))) ++count;
    // With files 1 to 10, count ends at 11 and again is 5, so level 11 loads 5, level 12 loads 6,
    // and level 17 loads 5 again.
    const int again = count / 2; // whoever has driven them all goes round in the later ones
    if (level >= count) level = again + (level - again) % (count - again);
    return kit::LocalJsonLoader::LoadFromResource<LevelConfig>(resources, pathOf(level));
}

void LevelConfig::Describe(JsonMembers& members) {
    members("Tiles", Tiles);
    for (std::size_t lane = 0; lane < Lines.size(); ++lane) members("Line" + std::to_string(lane + 1), Lines[lane]);
}

}
