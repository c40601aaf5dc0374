// Shows one of its pictures, so large that it covers the whole view.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"

namespace engine {
class Camera;
}

namespace memory {

class BackgroundScaler : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Created() override;
    // In every frame: a window may change its shape.
    void Update() override { sizeToFit(*mainCamera); }
    void sizeToFit(const engine::Camera& camera);

private:
    engine::Ref<engine::Camera> mainCamera;
    std::vector<engine::Sprite> pictures;
};

}
