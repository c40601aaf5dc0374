// Shows a count as dots: up to nine as on dice, and then in further columns of three. They are centred on the object.
#pragma once
#include "engine/drawing/Drawable.h"

namespace shared {

class Dots : public engine::Drawable {
public:
    void Settings(engine::SettingList& list) override;
    void Draw(engine::Painter& painter) const override;
    engine::Box Bounds() const override;

    int count = 0;

private:
    int Columns() const { return std::max(3, (count + 2) / 3); }

    engine::Sprite sprite;
    float pitch = 0.38f, size = 0.3f; // from one dot to the next, and across one
};

}
