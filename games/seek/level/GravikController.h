// The companion. He jumps to each hideout that is opened, and back into the view when it has left him behind.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Figure;
}

namespace seek {

class Hideout;
class LevelScrollController;

class GravikController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

    // Once; then he idles.
    engine::Task<> Play(std::string_view animation);
    void SetSearchLoop();
    engine::Task<> PlayWinAnimation();
    void Flip();

    engine::Task<> JumpTo(const Hideout& hideout);
    // To the ground before the level, at this x.
    engine::Task<> ReturnToDock(float x);
    // At once, at the left of the view. The hideouts must be there.
    void StandAtDock();

private:
    engine::Task<> Jump(engine::Vector target, float depth);
    engine::Task<> Leap(engine::Vector target, float depth);
    float EdgeDock(bool right) const;
    bool CoversHideout(float x) const;

    engine::Ref<engine::Figure> figure;
    engine::Ref<LevelScrollController> scroll;
    engine::Ref<engine::Object> beside; // the layer behind his dock
    float leapTime = 0.6f, dockInset = 4;

    float dockY = 0, dockDepth = 0;
    engine::Task<> jumping;
};

}
