/*
 * Shows a sprite as one quad, or fits it into a box of `size` by stretching, slicing or tiling,
 * and tells which drawables a mask reaches. Bounds and DrawShaped both start from Unflipped and
 * put Flip on top, so the measured box and the drawn one stay the same.
 */
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/Settings.h"

namespace engine {

void SpriteRenderer::Settings(SettingList& list) {
    Drawable::Settings(list);
    list("sprite", sprite);
    list("flipX", flipX);
    list("flipY", flipY);
    list("mode", mode);
    list("size", size);
}

Box SpriteRenderer::Unflipped() const {
    if (mode == SpriteMode::Simple) return sprite.Bounds();
    // The pivot lands on 0,0: with pivot {0.5, 0} and size {4, 2} the box runs from {-2, 0} to {2,
    // 2}.
    const Vector min = -sprite.Pivot() * size;
    return {min, min + size};
}

Placement SpriteRenderer::Flip() const {
    return {.a = flipX ? -1.f : 1.f, .d = flipY ? -1.f : 1.f};
}

Box SpriteRenderer::Bounds() const {
    return Flip()(Unflipped());
}

void SpriteRenderer::Draw(Painter& painter) const {
    if (mode == SpriteMode::Simple && !flipX && !flipY) [[likely]]
        painter.Quad(sprite, painter.Placed(), sprite.Bounds());
    else DrawShaped(painter);
}

void SpriteRenderer::DrawShaped(Painter& painter) const {
    const Placement placement = painter.Placed() * Flip();
    if (mode == SpriteMode::Sliced) painter.Sliced(sprite, placement, Unflipped(), 1 / sprite.PixelsPerUnit());
    else if (mode == SpriteMode::Tiled) painter.Tiled(sprite, placement, Unflipped(), sprite.Size());
    else painter.Quad(sprite, placement, Unflipped());
}

void SpriteMask::Settings(SettingList& list) {
    SpriteRenderer::Settings(list);
    list("fromOrder", fromOrder);
    list("toOrder", toOrder);
    list("fromLayer", fromLayer);
    list("toLayer", toLayer);
}

bool SpriteMask::Reaches(const Drawable& drawable) const {
    // Pairs compare the layer first and the order second. An end without a layer borrows the
    // drawable's own, so there only the orders decide.
    const std::pair place{drawable.sortingLayer, drawable.order};
    const std::pair from{fromLayer.value_or(drawable.sortingLayer), fromOrder};
    const std::pair to{toLayer.value_or(drawable.sortingLayer), toOrder};
    return from <= place && place <= to;
}

}
