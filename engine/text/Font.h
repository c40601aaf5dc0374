// A typeface in one weight. Measuring needs no window; lengths are shares of the font's size, from the pen on the baseline.
#pragma once
#include "engine/base/Geometry.h"
#include "engine/base/Names.h"
#include <cstdint>
#include <memory>

namespace engine {

// Reading has the plain printed letters that a child learns. Title is rounder, and its и and д look Latin.
NAMED_ENUM(Typeface, Reading, Title);

// How much of each pixel a character covers, row by row from the top.
struct GlyphImage {
    int width = 0, height = 0;
    std::vector<std::uint8_t> coverage;
    Box box;
};

class Font {
public:
    static const Font& Of(Typeface typeface, bool bold);
    ~Font();

    bool Has(char32_t character) const;
    float Advance(char32_t character) const;
    // What is added to the first one's advance when the second follows.
    float Kerning(char32_t first, char32_t second) const;
    float CapitalHeight() const;
    // At a font size of so many pixels, grown by an outline. Empty for what leaves no ink.
    GlyphImage Render(char32_t character, int pixels, int outlinePixels) const;

private:
    explicit Font(const char* file);

    struct Faces;
    std::unique_ptr<Faces> faces;
};

}
