// An animation that a window starts, and that outlasts the window by a second. With a camera, it is drawn into a texture.
#pragma once
#include "engine/drawing/Camera.h"
#include "engine/drawing/Sprite.h"

namespace app {

class DisposableUIAnimation : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    // What its camera sees, for an element's picture; none without a camera.
    engine::Sprite Picture();
    engine::Task<> Dispose();

private:
    engine::Ref<engine::Camera> _camera;
    engine::Ref<engine::Object> _canvas;
    engine::Vector textureSize{512, 512};
};

}
