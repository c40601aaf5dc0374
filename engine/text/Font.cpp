/*
 * Measures characters and draws them into coverage images with SDL_ttf. Every Font opens its file
 * twice: one face stays at a large fixed size for measuring, while Render sets the size and
 * outline of the other anew each time. Advances and kernings are worked out once and kept; these
 * caches are filled from const methods without a lock, so calls must come from one thread at a
 * time.
 */
#include "engine/text/Font.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include <SDL_ttf.h>
#include <unordered_map>

namespace engine {

namespace {

constexpr const char* fontFolder = "/usr/share/fonts/truetype/";
// An advance of 563 here is a share of 0.563, or 11.26 pixels at size 20, where the library would
// answer a whole number.
constexpr int measuringSize = 1000; // the library answers in whole pixels

using Face = std::unique_ptr<TTF_Font, decltype(&TTF_CloseFont)>;
using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

Face Open(const std::string& file) {
    if (!TTF_WasInit()) TTF_Init();
    Face face(TTF_OpenFont(file.c_str(), measuringSize), TTF_CloseFont);
    // Hinting would fit the outlines to the pixels of one size, and the measures would not hold
    // for others.
    if (face) TTF_SetFontHinting(face.get(), TTF_HINTING_NONE);
    return face;
}

struct Metrics {
    int left = 0, right = 0, bottom = 0, top = 0, advance = 0;
};

// Stays all zero if the font could not be opened.
Metrics MetricsOf(const Face& face, char32_t character) {
    Metrics of;
    if (face) TTF_GlyphMetrics32(face.get(), character, &of.left, &of.right, &of.bottom, &of.top, &of.advance);
    return of;
}

// The spaces keep ink that overhangs out of the measure.
int ShapedWidth(const Face& face, std::u32string_view characters) {
    int width = 0;
    if (face) TTF_SizeUTF8(face.get(), (" " + EncodeUtf8(characters) + " ").c_str(), &width, nullptr);
    return width;
}

std::uint8_t CoverageAt(const SDL_Surface& surface, int x, int y) {
    // The pitch counts bytes and may exceed the width's, so the row is found before the pointer
    // becomes one to pixels. Blended surfaces are ARGB, with alpha in the top byte.
    const auto* row = static_cast<const std::uint8_t*>(surface.pixels) + y * surface.pitch;
    return std::uint8_t(reinterpret_cast<const std::uint32_t*>(row)[x] >> 24);
}

// `pen` is in the surface's pixels.
GlyphImage Trimmed(const SDL_Surface& surface, Vector pen, float pixels) {
    // The bounds start inside out, so the first inked pixel sets them and a blank surface keeps
    // left >= right. Right and bottom are exclusive: ink in columns 3 to 7 gives 3 and 8, and a
    // width of 5 + 4 = 9 with the rim.
    int left = surface.w, right = 0, top = surface.h, bottom = 0;
    for (int y = 0; y < surface.h; ++y)
        for (int x = 0; x < surface.w; ++x) {
            if (!CoverageAt(surface, x, y)) continue;
            left = std::min(left, x);
            right = std::max(right, x + 1);
            top = std::min(top, y);
            bottom = y + 1;
        }
    if (left >= right) return {};

    const int rim = 2; // clear pixels all round, so that the quad's edge cuts no soft edge off
    GlyphImage image{right - left + 2 * rim, bottom - top + 2 * rim};
    image.coverage.resize(std::size_t(image.width * image.height));
    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; ++x)
            image.coverage[(y - top + rim) * image.width + x - left + rim] = CoverageAt(surface, x, y);
    // Rows count downwards but the box upwards, so the lowest row gives the minimum. With the pen
    // at 30, ink ending at 30 and 20 pixels, that is (30 - 32) / 20 = -0.1.
    image.box.min = Vector{float(left - rim) - pen.x, pen.y - float(bottom + rim)} / pixels;
    image.box.max = Vector{float(right + rim) - pen.x, pen.y - float(top - rim)} / pixels;
    return image;
}

}

struct Font::Faces {
    Face measuring, rendering;
    std::unordered_map<char32_t, float> advances;
    std::unordered_map<std::uint64_t, float> kernings;
};

const Font& Font::Of(Typeface typeface, bool bold) {
    // All four files are opened at the first call. The fonts then stay at their addresses, which
    // Glyphs uses as keys.
    static const Font reading("andika/Andika-Regular.ttf"), readingBold("andika/Andika-Bold.ttf");
    static const Font title("comfortaa/Comfortaa-Regular.ttf"), titleBold("comfortaa/Comfortaa-Bold.ttf");
    if (typeface == Typeface::Title) return bold ? titleBold : title;
    return bold ? readingBold : reading;
}

Font::Font(const char* file) {
    const std::string path = std::string(fontFolder) + file;
    faces = std::make_unique<Faces>(Open(path), Open(path));
    // The font remains usable without its file: it has no characters, its lengths are 0 and its
    // images are empty.
    if (!faces->measuring) Log(LogLevel::Fault, path + ": " + TTF_GetError());
}

// Defined here because the unique_ptr needs the complete Faces to delete it.
Font::~Font() = default;

bool Font::Has(char32_t character) const {
    return faces->measuring && TTF_GlyphIsProvided32(faces->measuring.get(), character);
}

float Font::Advance(char32_t character) const {
    const auto [known, isNew] = faces->advances.try_emplace(character);
    if (isNew) known->second = float(MetricsOf(faces->measuring, character).advance) / measuringSize;
    return known->second;
}

// The library's own call reads only a kind of table that these fonts lack, so the pair is shaped and measured.
float Font::Kerning(char32_t first, char32_t second) const {
    // Each character fills one half of the key, so the order of the pair counts.
    const auto [known, isNew] = faces->kernings.try_emplace(std::uint64_t(first) << 32 | second);
    if (isNew) {
        const Face& face = faces->measuring;
        // Each width includes two spaces, so one pair of them is taken off. With spaces of 250 and
        // letters of 600, that is 1100 + 1100 - 500 = 1700; if the shaped pair measures 1620, the
        // shift is -80, or -0.08.
        const int apart = ShapedWidth(face, {&first, 1}) + ShapedWidth(face, {&second, 1}) - ShapedWidth(face, U"");
        const int shift = ShapedWidth(face, std::u32string{first, second}) - apart;
        const bool isRounding = std::abs(shift) <= 2;
        const bool isLigature = first == 'f' && (second == 'f' || second == 'i' || second == 'l'); // we draw these apart
        known->second = isRounding || isLigature ? 0 : float(shift) / measuringSize;
    }
    return known->second;
}

float Font::CapitalHeight() const {
    return float(MetricsOf(faces->measuring, U'H').top) / measuringSize;
}

GlyphImage Font::Render(char32_t character, int pixels, int outlinePixels) const {
    TTF_Font* face = faces->rendering.get();
    if (!face) return {};
    TTF_SetFontSize(face, pixels);
    // The size and outline of the last call are still set, and the metrics must be those of the
    // bare character.
    TTF_SetFontOutline(face, 0);
    const Metrics plain = MetricsOf(faces->rendering, character);
    // Ink left of the pen moves the pen right within the surface: a left of -3 and an outline of 2
    // put it at 5. Likewise, ink above the ascent moves the baseline down.
    const int penX = std::max(0, -plain.left) + outlinePixels;
    const int penY = std::max(TTF_FontAscent(face), plain.top) + outlinePixels;

    TTF_SetFontOutline(face, outlinePixels);
    const Surface surface(TTF_RenderGlyph32_Blended(face, character, {255, 255, 255, 255}), SDL_FreeSurface);
    if (!surface) return {};
    return Trimmed(*surface, {float(penX), float(penY)}, float(pixels));
}

}
