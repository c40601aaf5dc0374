// What fills a rectangle: the base of images, panels and labels, and the two that show nothing themselves.
#pragma once
#include "engine/canvas/Rect.h"
#include "engine/drawing/Drawable.h"

namespace engine {

class Graphic : public Drawable {
public:
    bool takesTouches = true;
    Color tint; // a further factor, which belongs to the control on its object

    void Settings(SettingList& list) override;
    void Created() override { rect = Rect::Of(*object); }
    bool TakesTouches() const override { return takesTouches; }
    Box Bounds() const override { return rect ? rect->Area() : Box{}; }

private:
    Ref<Rect> rect;
};

// Takes touches in all of its rectangle.
class TouchRect : public Graphic {
public:
    bool Draws() const override { return false; }
};

// What lies below its object is seen and touched only within its rectangle.
class RectClip : public Clip {
public:
    Edges padding;

    void Settings(SettingList& list) override;
    void Created() override { rect = Rect::Of(*object); }
    Box Area() const override { return rect ? padding.Inside(rect->Area()) : Box{}; }

private:
    Ref<Rect> rect;
};

}
