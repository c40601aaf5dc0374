// The finger that digs. While it is disabled it takes no press, so one that came down before digs nothing afterwards.
#pragma once
#include "engine/touch/Touch.h"
#include "games/shared/terrain/Terrain.h"

namespace engine {
class ParticleSystem;
}

namespace dig {

class Shovel : public engine::Component, public engine::Touchable {
public:
    // With the blocks that a cut has reached.
    engine::Event<shared::Terrain::Reach> dug;

    void Settings(engine::SettingList& list) override;
    bool Pressed(engine::Touch& touch) override;
    void Update() override;
    void Disabled() override { LetGo(); }

private:
    void Cut(const shared::Outline& outline);
    void LetGo();

    engine::Ref<shared::Terrain> sand;
    engine::Ref<engine::ParticleSystem> crumbs;
    shared::Brush brush;
    std::shared_ptr<const engine::Touch> finger;
    engine::Vector lastOnScreen;
};

}
