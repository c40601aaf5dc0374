// For screens made of sprites: scales its object, laid out for 20.48 by 12.9 units, until that covers a camera's view.
#pragma once
#include "engine/drawing/Camera.h"

namespace app {

class Viewport : public engine::Component {
public:
    static constexpr engine::Vector size{20.48f, 12.9f};
    // Of the last adjustment; 0 before the first.
    static inline float scale = 0;

    engine::Event<> onScreenScaleBegin, onScreenScaleComplete;
    bool scalingCompleted = false;
    float dx = 0, dy = 0; // what the scaling took off its size

    // It waits until the screen lies.
    engine::Task<> AdjustDimensioins(engine::Ref<engine::Camera> camera, std::function<void()> onComplete = {});
};

}
