#include "engine/drawing/Painter.h"
#include "engine/drawing/Effects.h"

namespace engine {

namespace {

float AreaOf(const Box& box) {
    return box.Size().x * box.Size().y;
}

// Where a point, in shares, lies on its page.
Vector OnPage(const Picture& picture, Vector share) {
    return picture.packing.origin + share * picture.packing.span;
}

Vector OnPage(const Sprite& sprite, Vector share) {
    return OnPage(*sprite.Source(), sprite.Part().min + share * sprite.Part().Size());
}

// The four lines that cut one side into rim, middle and rim.
struct Cuts {
    Cuts(float from, float to, float firstRim, float lastRim, float pixels, float unitsPerPixel) {
        const float scale = std::min(unitsPerPixel, (to - from) / std::max(firstRim + lastRim, 1e-6f));
        at = {from, from + firstRim * scale, to - lastRim * scale, to};
        share = {0, firstRim / pixels, 1 - lastRim / pixels, 1};
    }
    std::array<float, 4> at, share;
};

}

Painter::Painter(Painting& into) : painting(into) {
    painting.Clear();
}

void Painter::UseMaterial() {
    const Material* material = brush.material;
    if (const Value* own = brush.values ? brush.values->Find("_Color") : nullptr) tint = tint * own->AsColor();
    else if (material) tint = tint * material->color;

    if (brush.maskChannel) {
        effect = Effect::Shape;
    } else if (material) {
        blend = material->blend;
        effect = material->effect;
        margin = material->margin;
        if (material->shader) {
            painting.shadings.push_back({material, brush.values});
            shading = std::uint16_t(painting.shadings.size());
            const Picture* second = material->second.Source();
            if (second && !second->packing.texture) painting.Want(*second, 1);
        }
    }
    if (effect != Effect::None) {
        const EffectRecipe& recipe = RecipeOf(effect);
        firstValue = FindValue(recipe.first.name, brush.values, material).value_or(recipe.first.otherwise);
        secondValue = FindValue(recipe.second.name, brush.values, material).value_or(recipe.second.otherwise);
    }
}

void Painter::UseEffect(Effect chosen, Value first, Value second) {
    if (brush.maskChannel) return;
    effect = chosen;
    firstValue = first;
    secondValue = second;
    inPiece = false;
}

void Painter::UseBlend(Blend chosen) {
    if (brush.maskChannel) return;
    blend = chosen;
    packedTint = Tint({});
    inPiece = false;
}

std::uint32_t Painter::Tint(Color more) const {
    if (brush.maskChannel) return 0xffu << (brush.maskChannel - 1) * 8;
    const std::uint32_t packed = Premultiplied(tint * more);
    // Premultiplied colour without alpha adds its light and hides nothing: that needs no batch of its own.
    return blend == Blend::Additive ? packed & 0x00ffffff : packed;
}

Painter::Coverage Painter::CoverageOf(const Sprite& sprite, const Placement& placement, float area, float shareOfSprite) const {
    const Vector pixels = sprite.Source()->size * sprite.Part().Size();
    const float onScreen = placement.Determinant() * (area * (brush.pixelsPerUnit * brush.pixelsPerUnit));
    return {std::abs(onScreen), std::max(std::abs(shareOfSprite) * pixels.x * pixels.y, 1.f)};
}

[[gnu::always_inline]] inline void Painter::BeginPiece(const Texture* texture) {
    Painting::Piece& piece = painting.pieces.emplace_back(); // field by field: a whole one through the stack is slower
    piece.texture = texture;
    piece.clip = brush.clip;
    piece.first = painting.quads;
    piece.shading = shading;
    piece.audience = brush.audience;
    piece.blend = std::uint8_t(blend == Blend::Additive ? Blend::Normal : blend);
    piece.effect = std::uint8_t(effect);
    piece.masked = brush.mask != 0;
    inPiece = true;
}

[[gnu::always_inline]] inline Vertex* Painter::Room(const Picture& picture, Coverage coverage) {
    if (coverage.onScreen > coverage.inPicture * picture.packing.sharpUpTo) [[unlikely]]
        painting.Want(picture, std::sqrt(coverage.onScreen / coverage.inPicture));
    if (!inPiece || painting.pieces.back().texture != picture.packing.texture) BeginPiece(picture.packing.texture);
    ++painting.pieces.back().count;
    const std::size_t first = std::size_t(painting.quads++) * 4;
    if (first == painting.vertices.size()) [[unlikely]]
        painting.vertices.resize(first * 2 + 1024);
    return &painting.vertices[first];
}

std::uint16_t Painter::RowFor(const Sprite& sprite, const Placement& placement, Vector size) {
    if (painting.rows.size() == UINT16_MAX) return UINT16_MAX;
    const Vector origin = OnPage(sprite, {});
    const Vector span = OnPage(sprite, {1, 1}) - origin;
    const float aspect =
        std::abs(Vector{placement.a, placement.b}.Length() * size.x / (Vector{placement.c, placement.d}.Length() * size.y));
    painting.rows.push_back(
        {{origin.x, origin.y, span.x, span.y}, firstValue, secondValue, Vector::Both(1) / sprite.PixelSize(), aspect});
    return std::uint16_t(painting.rows.size());
}

[[gnu::always_inline]] inline void Painter::Put(const Sprite& sprite, const Placement& placement, const Box& box, const Box& part,
                                                std::uint32_t color, Coverage coverage) {
    const Picture& picture = *sprite.Source();
    const std::uint16_t row = effect != Effect::None || shading ? RowFor(sprite, placement, box.Size() / part.Size()) : 0;
    Vertex* vertices = Room(picture, coverage);
    const bool whole = &part == &wholePicture; // known when compiling, and saves the usual sprite some sums
    const Vector from = whole ? OnPage(picture, sprite.Part().min) : OnPage(sprite, part.min);
    const Vector to = whole ? OnPage(picture, sprite.Part().max) : OnPage(sprite, part.max);
    const Vector left{placement.a * box.min.x + placement.x, placement.b * box.min.x + placement.y};
    const Vector right{placement.a * box.max.x + placement.x, placement.b * box.max.x + placement.y};
    const Vector bottom = Vector{placement.c, placement.d} * box.min.y;
    const Vector top = Vector{placement.c, placement.d} * box.max.y;
    const float z = placement.z;
    const Vertex::How how{picture.packing.page, brush.mask, row};
    vertices[0] = {left + bottom, from, z, color, how};
    vertices[1] = {right + bottom, {to.x, from.y}, z, color, how};
    vertices[2] = {right + top, to, z, color, how};
    vertices[3] = {left + top, {from.x, to.y}, z, color, how};
}

void Painter::Quad(const Sprite& sprite, const Placement& placement, const Box& box) {
    if (effect != Effect::None || shading) [[unlikely]]
        Quad(sprite, placement, box, Color{});
    else if (sprite) Put(sprite, placement, box, wholePicture, packedTint, CoverageOf(sprite, placement, AreaOf(box), 1));
}

void Painter::Quad(const Sprite& sprite, const Placement& placement, const Box& box, Color color) {
    if (!sprite) return;
    const Vector beyond = Vector::Both(shading ? margin : 0) / sprite.PixelSize();
    const Vector grown = beyond * box.Size();
    Quad(sprite, placement, {box.min - grown, box.max + grown}, {-beyond, Vector::Both(1) + beyond}, color);
}

void Painter::Quad(const Sprite& sprite, const Placement& placement, const Box& box, const Box& part, Color color) {
    if (sprite) Put(sprite, placement, box, part, Tint(color), CoverageOf(sprite, placement, AreaOf(box), AreaOf(part)));
}

void Painter::Sliced(const Sprite& sprite, const Placement& placement, const Box& box, float unitsPerPixel, Color color) {
    const Border& border = sprite.GetBorder();
    if (!sprite || border == Border{}) return Quad(sprite, placement, box, color);
    const Cuts across(box.min.x, box.max.x, border.left, border.right, sprite.PixelSize().x, unitsPerPixel);
    const Cuts up(box.min.y, box.max.y, border.bottom, border.top, sprite.PixelSize().y, unitsPerPixel);
    const Coverage coverage = CoverageOf(sprite, placement, AreaOf({{}, sprite.PixelSize() * unitsPerPixel}), 1);
    for (int y = 0; y < 3; ++y)
        for (int x = 0; x < 3; ++x) {
            const Box slice{{across.at[x], up.at[y]}, {across.at[x + 1], up.at[y + 1]}};
            const Box part{{across.share[x], up.share[y]}, {across.share[x + 1], up.share[y + 1]}};
            if (AreaOf(slice) > 0) Put(sprite, placement, slice, part, Tint(color), coverage);
        }
}

void Painter::Tiled(const Sprite& sprite, const Placement& placement, const Box& box, Vector tileSize, Color color) {
    constexpr float mostTiles = 100'000;
    const Vector tiles = box.Size() / tileSize;
    if (!sprite || !(tiles.x > 0 && tiles.y > 0)) return;
    if (std::ceil(tiles.x) * std::ceil(tiles.y) > mostTiles) return Quad(sprite, placement, box, color);
    for (float y = 0; y < tiles.y; ++y)
        for (float x = 0; x < tiles.x; ++x) {
            const Vector tile{x, y};
            const Vector share{std::min(1.f, tiles.x - x), std::min(1.f, tiles.y - y)};
            Quad(sprite, placement, {box.min + tile * tileSize, box.min + (tile + share) * tileSize}, {{}, share}, color);
        }
}

void Painter::Quad(const Sprite& sprite, const Placement& placement, const std::array<Corner, 4>& corners) {
    if (!sprite) return;
    const Picture& picture = *sprite.Source();
    const float area = Cross(corners[1].at - corners[0].at, corners[2].at - corners[0].at);
    const float share = Cross(corners[1].uv - corners[0].uv, corners[2].uv - corners[0].uv);
    const std::uint16_t row = effect != Effect::None || shading ? RowFor(sprite, placement, sprite.Size()) : 0;
    Vertex* vertex = Room(picture, share == 0 ? Coverage{} : CoverageOf(sprite, placement, area, share));
    for (const Corner& corner : corners) {
        const Vector at = placement(corner.at);
        const Vector uv = OnPage(sprite, corner.uv);
        const float z = placement.z + placement.zScale * corner.z;
        *vertex++ = {at, uv, z, Tint(corner.color), {picture.packing.page, brush.mask, row}};
    }
}

void Painter::Triangle(const Sprite& sprite, const Placement& placement, const Corner& a, const Corner& b, const Corner& c) {
    Quad(sprite, placement, {a, b, c, c});
}

}
