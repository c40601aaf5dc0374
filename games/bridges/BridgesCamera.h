// Slides the camera on its object along the river, and widens its view until all that matters is in it.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class Camera;
}

namespace bridges {

class BridgesCamera : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Update() override;

    // It takes over from a slide that runs.
    engine::Tween MoveTo(float x);
    // Goes on when it stands between the targets and is as wide as they need, or as it may be.
    engine::Task<> ScaleToViewTargets(std::vector<engine::Ref<engine::Object>> wanted);
    // The view also widens for this one, should the window become narrower.
    void KeepInView(engine::Object& target) { targets.push_back(target); }
    // Only now does the view shrink back.
    void EndScaling() { targets.clear(); }

    engine::Camera& GetCamera() const;

private:
    // How many targets call for a wider view.
    int CountOutside() const;

    float moveTime = 2;
    float scalingSpeed = 2, maxCameraScale = 9.5f;
    float targetCameraBounds = 0.1f; // the margin, as a share of the view's width

    float initialZoom = 0;
    std::vector<engine::Ref<engine::Object>> targets;
    engine::Tween slide;
};

}
