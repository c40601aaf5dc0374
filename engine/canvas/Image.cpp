/*
 * Draws a sprite, or plain white in its place, into the object's rectangle. Frame settles where
 * the whole picture would stand, FilledPart which share of it shows, as fractions from 0 to 1, and
 * Draw joins the two in the way of the mode. A ring takes another path, through DrawRing, and
 * disregards the mode.
 */
#include "engine/canvas/Image.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/Settings.h"

namespace engine {

void Image::Settings(SettingList& list) {
    Graphic::Settings(list);
    list("sprite", sprite)("mode", mode)("keepsAspect", keepsAspect)("unitsPerPixel", unitsPerPixel);
    list("fill", fill)("fillAmount", fillAmount)("fillReversed", fillReversed);
}

float Image::Wanted(Axis axis) {
    // Sliced and tiled pictures suit any size, so they ask for none.
    return mode == ImageMode::Stretched ? Along(sprite.PixelSize(), axis) * unitsPerPixel : 0;
}

Box Image::Frame() const {
    const Box area = Bounds();
    if (!keepsAspect || !sprite) return area;
    const Vector ratio = area.Size() / sprite.Size();
    // The smaller ratio fits both ways: a square sprite in 200 by 100 becomes 100 by 100, centred.
    return Box::Around(area.Centre(), sprite.Size() * std::min(ratio.x, ratio.y));
}

Box Image::FilledPart() const {
    Box part = wholePicture;
    if (fill == ImageFill::None) return part;
    const Axis axis = fill == ImageFill::Horizontal ? Axis::X : Axis::Y;
    const float share = std::clamp(fillAmount, 0.f, 1.f);
    if (fillReversed) Along(part.min, axis) = 1 - share;
    else Along(part.max, axis) = share;
    return part;
}

void Image::Draw(Painter& painter) const {
    const Sprite& picture = sprite ? sprite : Sprite::White();
    const Box frame = Frame();
    if (fill == ImageFill::Ring) return DrawRing(painter, picture, frame);
    const Box part = FilledPart();
    const Box box{frame.min + frame.Size() * part.min, frame.min + frame.Size() * part.max};
    // Only a stretched picture is cut by the fill. The other two modes get a smaller box to fill,
    // so a half-full sliced bar still has both its rims.
    if (mode == ImageMode::Sliced) painter.Sliced(picture, painter.Placed(), box, unitsPerPixel, tint);
    else if (mode == ImageMode::Tiled) painter.Tiled(picture, painter.Placed(), box, picture.PixelSize() * unitsPerPixel, tint);
    else painter.Quad(picture, painter.Placed(), box, part, tint);
}

// A fan of eighths round the middle, which leaves the material's effect free.
void Image::DrawRing(Painter& painter, const Sprite& picture, const Box& frame) const {
    const auto corner = [&](Vector uv) { return Corner{frame.min + frame.Size() * uv, uv, tint}; };
    const auto onRim = [&](float degrees) {
        const Vector way = Vector::Towards(fillReversed ? 90 + degrees : 90 - degrees);
        // Dividing by twice the larger part takes the point from the circle out to the square's
        // rim: 45 degrees gives (0.5, 0.5) from the centre, exactly a corner.
        return corner(Vector::Both(0.5f) + way / (2 * std::max(std::abs(way.x), std::abs(way.y))));
    };
    const float end = 360 * std::clamp(fillAmount, 0.f, 1.f);
    // Steps of 45 degrees put a point on every corner passed; longer ones would cut corners off.
    // An amount of 0.4 ends at 144 degrees, so a fourth triangle covers the last 9.
    for (float from = 0; from < end; from += 45)
        painter.Triangle(picture, painter.Placed(), corner(Vector::Both(0.5f)), onRim(from), onRim(std::min(from + 45, end)));
}

}
