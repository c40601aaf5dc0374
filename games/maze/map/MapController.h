// The map: a bubble for each level, on a string of pearls.
#pragma once
#include "engine/scene/Object.h"
#include "games/maze/rules/LevelPointCfg.h"

namespace engine {
class ParticleSystem;
}
namespace shared {
class GridMap;
class Hand;
}

namespace maze {

class MapButtonController;

class MapController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    // Throws if the grid's points are not in order.
    void CreateMap(const shared::CellGrid& grid, const shared::StarProgress& progress);
    // Shows what has changed happening, point by point, and scrolls to the current level. Meanwhile it takes no touches.
    engine::Task<> ShowAfterGame(shared::StarProgress progress);
    // That, and then the child's choice of an open level.
    engine::Task<LevelPointCfg> Choose(shared::StarProgress progress);

    bool Idle() const;
    int LastLevelIndex() const { return int(points.size()) - 1; }

private:
    void DrawChain();
    engine::Task<> PointAtFirst();

    engine::Ref<shared::GridMap> strip;
    engine::Template<MapButtonController> buttonPrototype;
    engine::Ref<engine::ParticleSystem> chain;
    engine::Ref<shared::Hand> hand;

    std::vector<engine::Ref<MapButtonController>> points;
    engine::Task<> pointing;
};

}
