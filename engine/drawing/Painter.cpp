/*
 * Turns sprites and free shapes into quads in a Painting, grouped into pieces that share texture,
 * blend, effect and shading. Begin sets the state from the brush, then the drawing methods end in
 * Put or in the Quad of four corners, which get their vertices from Room. A large plain quad goes
 * through PutLarge, which splits it to save blending. Because a piece holds its state for all its
 * quads, whatever changes that state must clear inPiece.
 */
#include "engine/drawing/Painter.h"
#include "engine/drawing/Atlas.h"
#include "engine/drawing/Effects.h"
#include "engine/drawing/Quads.h"

namespace engine {

namespace {

Vector OnPage(const Sprite& sprite, Vector share) {
    return engine::OnPage(*sprite.Source(), sprite.Part().min + share * sprite.Part().Size());
}

// Multiplies two packed colours byte by byte, where 255 stands for 1. Adding 127 rounds to the
// nearest: 128 times 128 gives 64, and 255 leaves the other factor as it is.
std::uint32_t Times(std::uint32_t a, std::uint32_t b) {
    std::uint32_t product = 0;
    for (int shift = 0; shift < 32; shift += 8) product |= ((a >> shift & 255) * (b >> shift & 255) + 127) / 255 << shift;
    return product;
}

// The four lines that cut one side into rim, middle and rim.
struct Cuts {
    Cuts(float from, float to, float firstRim, float lastRim, float pixels, float unitsPerPixel) {
        // Both rims shrink by the same factor: two of 8 pixels at 1 unit each, in a side of 10,
        // get the scale 0.625 and meet at 5. The tiny minimum avoids dividing by 0 without rims.
        const float scale = std::min(unitsPerPixel, (to - from) / std::max(firstRim + lastRim, 1e-6f));
        at = {from, from + firstRim * scale, to - lastRim * scale, to};
        share = {0, firstRim / pixels, 1 - lastRim / pixels, 1};
    }
    std::array<float, 4> at, share;
};

}

// Whatever the painting held before is gone.
Painter::Painter(Painting& into) : painting(into) {
    painting.Clear();
}

void Painter::UseMaterial() {
    const Material* material = brush.material;
    // The drawable's own "_Color" takes the place of the material's; the two are not multiplied.
    if (const Value* own = brush.values ? brush.values->Find("_Color") : nullptr) tint = tint * own->AsColor();
    else if (material) tint = tint * material->color;

    // A mask needs the shape alone, so the material's blend, effect and shader are left aside.
    if (brush.maskChannel) {
        effect = Effect::Shape;
    } else if (material) {
        blend = material->blend;
        effect = material->effect;
        margin = material->margin;
        if (material->shader) {
            painting.shadings.push_back({material, brush.values});
            // Counted from 1, since 0 means no shading.
            shading = std::uint32_t(painting.shadings.size());
            const Picture* second = material->second.Source();
            if (second && !second->packing.texture) painting.Want(*second, 1);
        }
    }
    if (effect != Effect::None) {
        const EffectRecipe& recipe = RecipeOf(effect);
        // The recipe names the value to look for and gives the one to use when none of the three
        // places has it.
        firstValue = FindValue(recipe.first.name, brush.values, material).value_or(recipe.first.otherwise);
        secondValue = FindValue(recipe.second.name, brush.values, material).value_or(recipe.second.otherwise);
    }
}

void Painter::UseEffect(Effect chosen, Value first, Value second) {
    if (brush.maskChannel) return;
    effect = chosen;
    firstValue = first;
    secondValue = second;
    // The effect belongs to the piece, so the next quad has to begin a new one.
    inPiece = false;
}

void Painter::UseBlend(Blend chosen) {
    if (brush.maskChannel) return;
    blend = chosen;
    // Tint depends on the blend, so this must follow the assignment above.
    packedTint = Tint({});
    inPiece = false;
}

std::uint32_t Painter::Tint(Color more) const {
    // Full strength in the mask's own byte and 0 in the others, whatever the colour: channel 2
    // gives 0x0000ff00.
    if (brush.maskChannel) return 0xffu << (brush.maskChannel - 1) * 8;
    const std::uint32_t packed = Premultiplied(tint * more);
    // Premultiplied colour without alpha adds its light and hides nothing: that needs no batch of its own.
    return blend == Blend::Additive ? packed & 0x00ffffff : packed;
}

[[gnu::always_inline]] inline Vertex* Painter::Room(const Picture& picture, Coverage coverage) {
    painting.Cover(picture, coverage);
    // The exchange comes first: pieces.back() is read only if this drawable has a piece already,
    // and from here on it has one.
    if (!std::exchange(inPiece, true) || painting.pieces.back().texture != picture.packing.texture) {
        Painting::Piece& piece = painting.BeginPiece(picture.packing.texture, brush.clip, brush.audience);
        piece.shading = shading;
        // Additive passes as Normal because Tint has taken the alpha away, so both can share a
        // batch.
        piece.blend = std::uint8_t(blend == Blend::Additive ? Blend::Normal : blend);
        piece.effect = std::uint8_t(effect);
        piece.masked = brush.mask != 0;
    }
    ++painting.pieces.back().count;
    return painting.NextQuad();
}

std::uint16_t Painter::RowFor(const Sprite& sprite, const Placement& placement, Vector size) {
    // A vertex has 16 bits for its row. Once they are used up, further quads share the last row.
    if (painting.rows.size() == UINT16_MAX) return UINT16_MAX;
    const Vector origin = OnPage(sprite, {});
    const Vector span = OnPage(sprite, {1, 1}) - origin;
    // Width over height as it stands in the world, with the placement's scale: a size of 1 by 1,
    // scaled by 2 and 1, gives 2.
    const float aspect =
        std::abs(Vector{placement.a, placement.b}.Length() * size.x / (Vector{placement.c, placement.d}.Length() * size.y));
    painting.rows.push_back(
        {{origin.x, origin.y, span.x, span.y}, firstValue, secondValue, Vector::Both(1) / sprite.PixelSize(), aspect});
    // The size after adding, so rows count from 1 and 0 is left for quads without one.
    return std::uint16_t(painting.rows.size());
}

[[gnu::always_inline]] inline void Painter::Put(const Sprite& sprite, const Placement& placement, const Box& box, const Box& part,
                                                std::uint32_t color, Coverage coverage) {
    const bool plain = effect == Effect::None && !shading;
    // Written as CoverageOf does, which most callers have just asked: the compiler then multiplies once.
    const float area = std::abs(placement.Determinant() * (AreaOf(box) * (brush.pixelsPerUnit * brush.pixelsPerUnit)));
    // After Scatter the drawable is 0, and its quads must stay whole.
    if (plain && area > largeArea && painting.drawable != 0) [[unlikely]]
        return PutLarge(sprite, placement, box, part, color, coverage);
    const Picture& picture = *sprite.Source();
    // The size that the whole sprite would have: half of it over 3 units gives 6.
    const std::uint16_t row = plain ? 0 : RowFor(sprite, placement, box.Size() / part.Size());
    const Box onPage{OnPage(sprite, part.min), OnPage(sprite, part.max)};
    WriteQuad(Room(picture, coverage), placement, box, onPage, color, {brush.mask, row});
}

// Leaves out where the picture is empty, and blends nothing where it is opaque.
void Painter::PutLarge(const Sprite& sprite, const Placement& placement, const Box& box, const Box& part, std::uint32_t color,
                       Coverage coverage) {
    // There are three outcomes: a quad for each island, the filled part with or without its hollow
    // middle, or a blended rim around a solid part that replaces what is behind it. Only plain
    // quads come here, so they need no row.
    const Picture& picture = *sprite.Source();
    painting.Cover(picture, coverage); // also for one that shows nothing yet
    static const Regions unknown;
    const Regions& regions = painting.atlas ? painting.atlas->RegionsOf(picture) : unknown;
    const Vector pieceSize = sprite.Part().Size();
    // In shares of the whole picture, as the regions are, while part is in shares of the sprite.
    const Box shown{sprite.Part().min + part.min * pieceSize, sprite.Part().min + part.max * pieceSize};
    const bool stretched = AreaOf(shown) == 0; // a row of pixels, or a single one
    const auto inBox = [&](const Box& shares) {
        // Its shares have no extent to divide by, so the whole box is taken.
        if (stretched) return box;
        const Vector scale = box.Size() / shown.Size();
        return Box{box.min + (shares.min - shown.min) * scale, box.min + (shares.max - shown.min) * scale};
    };
    const auto put = [&](const Box& shares) {
        if (stretched || AreaOf(shares) > 0)
            WriteQuad(Room(picture, coverage), placement, inBox(shares), engine::OnPage(picture, shares), color, {brush.mask, 0});
    };

    const bool upright = placement.b == 0 && placement.c == 0;
    const Box filled = stretched ? shown : Common(regions.filled, shown);
    const Box hollow = Common(regions.hollow, filled), solid = Common(regions.solid, filled);
    // Only an upright, fully opaque, unmasked quad with normal blending may cover what is behind
    // it.
    const bool mayHide = upright && color >> 24 == 255 && blend == Blend::Normal && !brush.mask && !brush.maskChannel;
    // Worth it only if more is saved by the solid part than by leaving out the hollow one.
    const bool hides = mayHide && (stretched ? solid == shown : AreaOf(solid) > AreaOf(hollow));
    // Four strips around the inner box: below, left, right and above. They don't overlap, or
    // blended pixels would show twice. For 2 to 8 within 0 to 10 they cover 20 + 12 + 12 + 20 =
    // 64, which is 100 less 36.
    const auto putRound = [&](const Box& inner, const Box& outer) {
        put({outer.min, {outer.max.x, inner.min.y}});
        put({{outer.min.x, inner.min.y}, {inner.min.x, inner.max.y}});
        put({{inner.max.x, inner.min.y}, {outer.max.x, inner.max.y}});
        put({{outer.min.x, inner.max.y}, outer.max});
    };
    if (!hides && !stretched && regions.islands.size() > 1) {
        for (const Box& island : regions.islands) put(Common(island, shown));
        return;
    }
    const Box& inner = hides ? solid : hollow;
    // A hollow of less than an eighth of the filled part doesn't pay for four quads in place of
    // one.
    if (!hides && (stretched || !upright || AreaOf(inner) < AreaOf(filled) / 8)) return put(filled);
    if (!stretched) putRound(inner, filled);
    if (!hides) return;

    // The rim above keeps its normal blending in a piece of its own; the solid part starts
    // another.
    inPiece = false;
    blend = Blend::Replace;
    const std::size_t first = painting.pieces.size();
    const Box& plain = regions.plain;
    if (!stretched && AreaOf(plain) > 0 && Common(plain, solid) == plain) {
        putRound(plain, solid);
        // Separates the strips from the quads around them, since the effect set at the end holds
        // for the whole last piece.
        inPiece = false;
        // The colours lie at equal distances from bottom to top, so there is one step fewer than
        // colours.
        const float step = plain.Size().y / float(regions.colors.size() - 1);
        for (std::size_t from = 0, to; (to = from + 1) < regions.colors.size(); from = to) {
            // Joins steps of one colour into a single strip. With A, A, A, B the first strip spans
            // two steps and the second blends from A to B.
            while (regions.colors[to] == regions.colors[from] && to + 1 < regions.colors.size() &&
                   regions.colors[to + 1] == regions.colors[from])
                ++to;
            const Box strip{{plain.min.x, plain.min.y + float(from) * step}, {plain.max.x, plain.min.y + float(to) * step}};
            Vertex* const corners = Room(picture, coverage);
            WriteQuad(corners, placement, inBox(strip), engine::OnPage(picture, strip), color, {});
            corners[0].color = corners[1].color = Times(color, regions.colors[from]);
            corners[2].color = corners[3].color = Times(color, regions.colors[to]);
        }
        painting.pieces.back().effect = cornersAlone;
    } else {
        put(solid);
    }
    painting.walls.push_back({placement(inBox(solid)), placement.z});
    // Counted from 1, after the wall has been added.
    painting.pieces[first].wall = std::uint32_t(painting.walls.size()); // the hindmost of them, or it would hide the others
    inPiece = false;
    // Normal is what it was, or mayHide would have been false.
    blend = Blend::Normal;
}

void Painter::Quad(const Sprite& sprite, const Placement& placement, const Box& box) {
    // The short way uses the tint packed beforehand. Effects and shaders take the longer one,
    // which also adds the margin.
    if (effect != Effect::None || shading) [[unlikely]]
        Quad(sprite, placement, box, Color{});
    else if (sprite)
        Put(sprite, placement, box, wholePicture, packedTint, CoverageOf(sprite, placement, AreaOf(box), 1, brush.pixelsPerUnit));
}

void Painter::Quad(const Sprite& sprite, const Placement& placement, const Box& box, Color color) {
    if (!sprite) return;
    // A margin of 8 pixels on a picture 64 wide is 0.125. A box 2 units wide then grows by 0.25 on
    // both sides, and the part runs from -0.125 to 1.125, so the picture itself stays where it
    // was.
    const Vector beyond = Vector::Both(shading ? margin : 0) / sprite.PixelSize();
    const Vector grown = beyond * box.Size();
    Quad(sprite, placement, {box.min - grown, box.max + grown}, {-beyond, Vector::Both(1) + beyond}, color);
}

void Painter::Quad(const Sprite& sprite, const Placement& placement, const Box& box, const Box& part, Color color) {
    if (sprite)
        Put(sprite, placement, box, part, Tint(color),
            CoverageOf(sprite, placement, AreaOf(box), AreaOf(part), brush.pixelsPerUnit));
}

void Painter::Sliced(const Sprite& sprite, const Placement& placement, const Box& box, float unitsPerPixel, Color color,
                     bool hollow) {
    const Border& border = sprite.GetBorder();
    if (!sprite || border == Border{}) return Quad(sprite, placement, box, color);
    const Cuts across(box.min.x, box.max.x, border.left, border.right, sprite.PixelSize().x, unitsPerPixel);
    const Cuts up(box.min.y, box.max.y, border.bottom, border.top, sprite.PixelSize().y, unitsPerPixel);
    // One coverage for all nine, measured at the scale of the rims and not at that of the
    // stretched middle.
    const Coverage coverage =
        CoverageOf(sprite, placement, AreaOf({{}, sprite.PixelSize() * unitsPerPixel}), 1, brush.pixelsPerUnit);
    for (int y = 0; y < 3; ++y)
        for (int x = 0; x < 3; ++x) {
            if (hollow && x == 1 && y == 1) continue;
            const Box slice{{across.at[x], up.at[y]}, {across.at[x + 1], up.at[y + 1]}};
            const Box part{{across.share[x], up.share[y]}, {across.share[x + 1], up.share[y + 1]}};
            // Drops slices without extent, such as those of a side without a border.
            if (AreaOf(slice) > 0) Put(sprite, placement, slice, part, Tint(color), coverage);
        }
}

void Painter::Tiled(const Sprite& sprite, const Placement& placement, const Box& box, Vector tileSize, Color color) {
    constexpr float mostTiles = 100'000;
    const Vector tiles = box.Size() / tileSize;
    // Written this way round, it also turns away NaN, as from a box and a tile that both have no
    // size.
    if (!sprite || !(tiles.x > 0 && tiles.y > 0)) return;
    // Too many tiles become one stretched quad. A tile size of 0 ends here too, as the count is
    // infinite.
    if (std::ceil(tiles.x) * std::ceil(tiles.y) > mostTiles) return Quad(sprite, placement, box, color);
    for (float y = 0; y < tiles.y; ++y)
        for (float x = 0; x < tiles.x; ++x) {
            const Vector tile{x, y};
            // The last tile is cut, not squeezed: of 2.5 tiles the third covers half a tile and
            // shows half the sprite.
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
    // Corners that all take the same point of the picture have no share to measure by, so they get
    // the default coverage.
    Vertex* vertex = Room(picture, share == 0 ? Coverage{} : CoverageOf(sprite, placement, area, share, brush.pixelsPerUnit));
    for (const Corner& corner : corners) {
        const Vector at = placement(corner.at);
        const Vector uv = OnPage(sprite, corner.uv);
        // The depth of a corner is scaled by the placement, then added to the placement's own.
        const float z = placement.z + placement.zScale * corner.z;
        *vertex++ = {at, uv, z, Tint(corner.color), {brush.mask, row}};
    }
}

void Painter::Triangle(const Sprite& sprite, const Placement& placement, const Corner& a, const Corner& b, const Corner& c) {
    // The third corner is given twice, which folds the quad into a triangle and keeps four
    // vertices to a quad.
    Quad(sprite, placement, {a, b, c, c});
}

}
