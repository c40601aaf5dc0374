// Makes an object touchable without a collider: a circle, a box, or, if it has neither size, the bounds of its first picture.
#pragma once
#include "engine/drawing/Drawable.h"

namespace engine {

class TouchArea : public Drawable {
public:
    float radius = 0;
    Vector size, offset;

    void Settings(SettingList& list) override;
    bool Draws() const override { return false; }
    bool TakesTouches() const override { return true; }
    Box Bounds() const override;
    bool Contains(Vector at) const override;
};

}
