// A picture as large as its rectangle. Without a sprite it is a plain box of its colour.
#pragma once
#include "engine/canvas/Graphic.h"

namespace engine {

NAMED_ENUM(ImageMode, Stretched, Sliced, Tiled);
// From the left, from the bottom, or like a clock's hand from the top.
NAMED_ENUM(ImageFill, None, Horizontal, Vertical, Ring);

class Image : public Graphic, public Content {
public:
    Sprite sprite;
    ImageMode mode = ImageMode::Stretched;
    bool keepsAspect = false;
    float unitsPerPixel = 1; // of rims and tiles, and of the size that it wants
    ImageFill fill = ImageFill::None;
    float fillAmount = 1;
    bool fillReversed = false;

    void Settings(SettingList& list) override;
    void Draw(Painter& painter) const override;
    float Wanted(Axis axis) override;

private:
    Box Frame() const;
    Box FilledPart() const;
    void DrawRing(Painter& painter, const Sprite& picture, const Box& frame) const;
};

}
