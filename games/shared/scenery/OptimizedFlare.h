// A lens flare: spots on the line from its object, the sun, to the lower left corner of the view. It fades while the sun is
// covered.
#pragma once
#include "engine/drawing/Drawable.h"

namespace shared {

// On each spot, below the flare's object.
class FlareItem : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    float distance = 0; // 0 at the sun, 1 at the line's end
};

class OptimizedFlare : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;
    void Started() override { flares = object->FindAllBelow<FlareItem>(); }
    void LateUpdate() override;

    bool Locked() const;

private:
    bool useOffset = true; // false: the line ends in the view's middle
    engine::Ref<engine::Opacity> opacity;
    std::vector<engine::Ref<engine::Drawable>> covers; // what may pass before the sun
    std::vector<engine::Ref<FlareItem>> flares;
};

}
