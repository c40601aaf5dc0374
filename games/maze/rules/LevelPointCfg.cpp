#include "games/maze/rules/LevelPointCfg.h"
#include "games/shared/grid/GridMap.h"

namespace maze {

std::string LevelPointCfg::FishSkin() const {
    constexpr int skins = 6;
    return "Fish-" + std::to_string(shared::IndexOrFirst(fishSkinIndex, skins, "fishSkinIndex") + 1);
}

}
