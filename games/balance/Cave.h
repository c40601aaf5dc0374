// The endless cave: one screen for each level, the camera that scrolls from one to the next, and the hero who walks along.
#pragma once
#include "games/balance/PsControllerFunnyMath.h"
#include "games/balance/level/Level.h"
#include "games/shared/hero/Friend.h"
#include "games/shared/scenery/InteractiveEffects.h"

namespace engine {
class Camera;
}

namespace balance {

class Cave : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override;
    void LateUpdate() override;

    // The first in view, each later one to the right of the last.
    Level& AddLevel(const LevelInfo& info);
    // Brings hero and camera to the level that was added last.
    engine::Task<> GoOn();
    // He crosses it, and stays with his friend.
    engine::Task<> GoToFinish();

private:
    engine::Task<> PassBy(engine::Ref<shared::Friend> whoWaits);
    engine::Task<> Meet(engine::Ref<shared::Friend> whoWaits, float room);

    engine::Template<Level> levelTemplate;
    engine::Template<shared::Friend> friendTemplate;
    engine::Ref<engine::Camera> camera;
    engine::Ref<shared::HeroController> hero;
    engine::Ref<PsControllerFunnyMath> path;
    engine::Ref<shared::InteractiveEffectSequencer> birds;
    engine::Ref<engine::Object> top, bottom; // kept at the screen's edges
    float levelDistance = 17.5f, switchLevelDelay = 3, levelScrollTime = 2.5f, goingToStartDelay = 0.5f;
    float lastView = 0; // how far the camera goes on at the end

    engine::Ref<Level> level, previous;
    std::vector<engine::Ref<shared::Friend>> friends; // one at the end of each level; the last that he met can still be seen
    engine::Task<> goingToStart;
};

}
