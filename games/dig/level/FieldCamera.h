// Moves the main camera up and down the field.
#pragma once
#include "engine/drawing/Camera.h"
#include "engine/scene/Settings.h"

namespace dig {

class FieldCamera : public engine::Component {
public:
    void Settings(engine::SettingList& list) override { list("speed", speed)("minDistance", minDistance); }
    void LateUpdate() override {
        if (!goal) return;
        const float gap = goal() - Height();
        if (std::abs(gap) > minDistance) Height() += gap * std::min(1.f, speed * FrameTime());
    }

    // In the world.
    float& Height() const { return engine::Camera::Main()->object->position.y; }
    // Softly, until it is given another goal, or none.
    void Follow(std::function<float()> height) { goal = std::move(height); }
    engine::Tween GlideTo(float height, float seconds) {
        return Animate(*this, Height(), height, seconds, engine::Ease::InOutSine);
    }

private:
    float speed = 3, minDistance = 0.3f;
    std::function<float()> goal;
};

}
