// A level's spiders, as children of its object: places them, lets them run, and settles who leaves when two collide.
#pragma once
#include "engine/scene/Object.h"
#include "games/mirror/Records.h"

namespace shared {
class Terrain;
}

namespace mirror {

class Spider;

class EnemiesManager : public engine::Component {
public:
    engine::Event<> startled, threwDust;

    void Settings(engine::SettingList& list) override;
    void PhysicsStep() override;
    void Disabled() override;

    // No more than there are start points. Goes on when they are down.
    engine::Task<> Descend(int count);
    void Startup(shared::Terrain& dust, const LevelConfig& level);
    // Startles those that are so near to a point of the world, and says whether there is any.
    bool StartleAt(engine::Vector point, float reach);

private:
    void Collide(Spider& first, Spider& second);

    engine::Template<Spider> spiderPrototype;
    std::vector<engine::Vector> startPoints;
    std::vector<engine::Ref<Spider>> spiders;
};

}
