// For what shall look equally large on the screen whatever the camera's size: the hint's hand, the sparkle of a tap.
#pragma once
#include "engine/drawing/Camera.h"

namespace shared {

inline constexpr float usualViewHeight = 10;

inline float ViewScale() {
    const engine::Ref<engine::Camera> camera = engine::Camera::Main();
    return camera ? camera->WorldBounds().Size().y / usualViewHeight : 1;
}

}
