// Makes its object spring up whenever it is switched on, also while the game's time stands still.
#pragma once
#include "engine/scene/Object.h"

namespace common {

class PopIn : public engine::Component {
public:
    void Enabled() override {
        const engine::Vector restScale = object->scale;
        object->scale *= 0.7f;
        growing = object->ScaleTo(restScale, 0.3f, engine::Ease::OutBack).Unscaled();
    }

    void Disabled() override { growing.Complete(); }

private:
    engine::Tween growing;
};

}
