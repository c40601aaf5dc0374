// The arithmetic of one quad. Inline, since it is done for everything in every frame.
#pragma once
#include "engine/drawing/Painting.h"

namespace engine {

inline float AreaOf(const Box& box) {
    return box.Size().x * box.Size().y;
}

// Where both are; without a size if they do not meet.
inline Box Common(const Box& one, const Box& other) {
    const Vector from{std::max(one.min.x, other.min.x), std::max(one.min.y, other.min.y)};
    return {from, {std::max(from.x, std::min(one.max.x, other.max.x)), std::max(from.y, std::min(one.max.y, other.max.y))}};
}

// In pixels on the screen. From here on it pays to look at what a picture really shows.
inline constexpr float largeArea = 200 * 200;

// Where a point or a part, in shares of the picture, lies on its page.
inline Vector OnPage(const Picture& picture, Vector share) {
    return picture.packing.origin + share * picture.packing.span;
}

inline Box OnPage(const Picture& picture, const Box& part) {
    return {OnPage(picture, part.min), OnPage(picture, part.max)};
}

// Of a share of the sprite, drawn over an area in the placement's units.
inline Coverage CoverageOf(const Sprite& sprite, const Placement& placement, float area, float shareOfSprite,
                           float pixelsPerUnit) {
    const Vector pixels = sprite.Source()->size * sprite.Part().Size();
    const float onScreen = placement.Determinant() * (area * (pixelsPerUnit * pixelsPerUnit));
    return {std::abs(onScreen), std::max(std::abs(shareOfSprite) * pixels.x * pixels.y, 1.f)};
}

[[gnu::always_inline]] inline void WriteQuad(Vertex* vertices, const Placement& placement, const Box& box, Box onPage,
                                             std::uint32_t color, Vertex::How how) {
    const Vector left{placement.a * box.min.x + placement.x, placement.b * box.min.x + placement.y};
    const Vector right{placement.a * box.max.x + placement.x, placement.b * box.max.x + placement.y};
    const Vector bottom = Vector{placement.c, placement.d} * box.min.y;
    const Vector top = Vector{placement.c, placement.d} * box.max.y;
    const float z = placement.z;
    vertices[0] = {left + bottom, onPage.min, z, color, how};
    vertices[1] = {right + bottom, {onPage.max.x, onPage.min.y}, z, color, how};
    vertices[2] = {right + top, onPage.max, z, color, how};
    vertices[3] = {left + top, {onPage.min.x, onPage.max.y}, z, color, how};
}

}
