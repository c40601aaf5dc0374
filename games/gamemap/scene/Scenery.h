// Small behaviours of the map's scene.
#pragma once
#include "engine/base/Random.h"
#include "engine/figures/Figure.h"

namespace gamemap {

// What is lower on the screen is drawn in front. It needs a Group.
class YSortableDisplayObject : public engine::Component {
public:
    void LateUpdate() override { object->Get<engine::Group>().order = int(std::lround(-10 * object->WorldPosition().y)); }
};

// A wave that rises now and then.
class FarWaveAnimator : public engine::Component {
public:
    void Started() override { Ripple(); }

private:
    engine::Task<> Ripple() {
        while (co_await engine::Seconds(engine::Random(0.f, 5.f))) co_await object->Get<engine::Figure>().Play("idle");
    }
};

}
