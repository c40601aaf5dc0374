// A window in the world: what lies below its object is seen and touched only within this box.
#pragma once
#include "engine/drawing/Drawable.h"
#include "engine/scene/Settings.h"

namespace engine {

class BoxClip : public Clip {
public:
    void Settings(SettingList& list) override { list("area", area); }
    Box Area() const override { return area; }

    Box area{{-1, -1}, {1, 1}};
};

}
