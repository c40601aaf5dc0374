// A rounded box with a border, which needs no picture.
#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Palette.h"

namespace engine {

class Panel : public Graphic {
public:
    Color fill = palette::cream, borderColor = palette::ink;
    float radius = 24, border = 5;

    void Settings(SettingList& list) override;
    void Draw(Painter& painter) const override;
};

}
