/*
 * Turns the coverage that Font renders into white sprites, and keeps each under its font,
 * character, size and outline in whole pixels.
 */
#include "engine/text/Glyphs.h"
#include "engine/base/Strings.h"

namespace engine {

// Small letters blur when they are shrunk much; large ones fill the atlas.
int Glyphs::SizeFor(float screenPixels) {
    // Up to 2% of enlargement is accepted: 20.4 still takes 20, 20.5 takes 26.
    for (const int size : {12, 16, 20, 26, 32, 40, 50, 64, 90, 128, 256})
        if (screenPixels <= float(size) * 1.02f) return size;
    return 512;
}

const Glyph& Glyphs::Of(const Font& font, char32_t character, int pixels, float outline) {
    // A thin outline never rounds away: 0.01 at 20 pixels becomes 1.
    const int outlinePixels = outline > 0 ? std::max(1, int(std::lround(outline * float(pixels)))) : 0;
    const auto [known, isNew] = made.try_emplace({&font, character, pixels, outlinePixels});
    Glyph& glyph = known->second;
    if (!isNew || character <= ' ') return glyph;

    const GlyphImage image = font.Render(character, pixels, outlinePixels);
    if (image.coverage.empty()) return glyph;
    Pixels white(image.width, image.height);
    // All four channels get the coverage, so colour is already multiplied by alpha.
    std::ranges::transform(image.coverage, white.rgba.begin(), [](std::uint8_t coverage) { return coverage * 0x01010101u; });
    glyph = {Sprite::FromPixels(EncodeUtf8(character), std::move(white)), image.box};
    return glyph;
}

}
