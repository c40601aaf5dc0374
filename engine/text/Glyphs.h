// White pictures of characters, made when they are first needed, in a few sizes.
#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/scene/Scope.h"
#include "engine/text/Font.h"

namespace engine {

struct Glyph {
    Sprite sprite; // none for what leaves no ink
    Box box;       // from the pen, in shares of the font's size
};

class Glyphs : public System {
public:
    using System::System;

    // The size to make them in, for a font that is so many pixels large on the screen.
    static int SizeFor(float screenPixels);
    const Glyph& Of(const Font& font, char32_t character, int pixels, float outline = 0);

private:
    std::map<std::tuple<const Font*, char32_t, int, int>, Glyph> made;
};

}
