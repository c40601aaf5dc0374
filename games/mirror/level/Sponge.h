// The finger that wipes. On a spider it wipes nothing; and a startled spider holds it off for a moment.
#pragma once
#include "engine/touch/Touch.h"
#include "games/shared/terrain/Terrain.h"

namespace mirror {

class EnemiesManager;

class Sponge : public engine::Component, public engine::Touchable {
public:
    engine::Event<> wiped;

    void Settings(engine::SettingList& list) override;
    void Created() override;
    bool Pressed(engine::Touch& touch) override;
    void Update() override;
    void Disabled() override { LetGo(); }

    bool Wiping() const { return marker->ActiveSelf(); }

private:
    void CheckTouch();
    void Wipe(const shared::Outline& outline);
    void Suspend();
    void StopWiping();
    void LetGo();

    engine::Ref<shared::Terrain> dust;
    engine::Ref<EnemiesManager> enemies;
    engine::Ref<engine::Object> marker;
    shared::Brush brush;
    float circleRayRadius = 0.3f; // a press so near to a spider is a tap on it

    std::shared_ptr<const engine::Touch> finger;
    engine::Tween suspension;
};

}
