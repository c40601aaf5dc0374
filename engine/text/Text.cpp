/*
 * Draws a laid-out text as one quad per glyph, with outlines beneath the letters and underlines on
 * top of them. Draw asks Layout for the current TextLayout, which is rebuilt only when the text,
 * the style or the box has changed. Glyphs are then fetched at a size in screen pixels, while
 * their quads are placed in the object's own units.
 */
#include "engine/text/Text.h"
#include "engine/drawing/Painter.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/text/Glyphs.h"

namespace engine {

namespace {

using Letter = TextLayout::Letter;

// A glyph's box comes in shares of the font's size, counted from the pen: with the pen at x = 2
// and a size of 4, a share of 0.1 lands at 2.4.
Box InkBox(const Letter& letter, const Box& shares, float fontSize) {
    return {letter.pen + shares.min * fontSize, letter.pen + shares.max * fontSize};
}

void DrawGlyph(Painter& painter, const Letter& letter, const Glyph& glyph, float fontSize, Color color) {
    painter.Quad(glyph.sprite, painter.Placed(), InkBox(letter, glyph.box, fontSize), color);
}

// Takes the longer of the two axes, so that a text stretched one way still gets glyphs fine enough
// for that way.
float PixelsPerOwnUnit(const Painter& painter) {
    const Placement& placed = painter.Placed();
    return painter.brush.pixelsPerUnit * std::max(std::hypot(placed.a, placed.b), std::hypot(placed.c, placed.d));
}

// Whole pixels high: a thinner one would fall between two rows and vanish.
void DrawUnderline(Painter& painter, const Letter& letter, float fontSize, Color color) {
    constexpr float hair = 0.01f; // for what rounding takes
    const float pixelsPerUnit = PixelsPerOwnUnit(painter);
    // At size 0.5 and 60 pixels to the unit, 1.8 pixels round to 2; at size 0.1, 0.36 would round
    // to none and is raised to 1.
    const float height = (std::max(std::round(0.06f * fontSize * pixelsPerUnit), 1.f) + hair) / pixelsPerUnit;
    const float top = letter.pen.y - 0.11f * fontSize;
    painter.Quad(Sprite::White(), painter.Placed(), {{letter.pen.x, top - height}, {letter.pen.x + letter.advance, top}}, color);
}

}

void Text::Settings(SettingList& list) {
    Drawable::Settings(list);
    list("text", text);
    list("boxSize", boxSize);
    list("outline", outline);
    list("outlineColor", outlineColor);
    list("font", style.font);
    list("bold", style.bold);
    list("fontSize", style.fontSize);
    list("minFontSize", style.minFontSize);
    list("lineSpacing", style.lineSpacing);
    list("letterSpacing", style.letterSpacing);
    list("align", style.align);
    list("verticalAlign", style.verticalAlign);
    list("wrap", style.wrap);
    list("shortens", style.shortens);
    list("tags", style.tags);
}

const TextLayout& Text::Layout() const {
    const Box box = TextBox();
    // The text and the style are public fields that anyone may set without a call, so a change can
    // only be noticed by comparing. The returned reference lasts until a later call finds a
    // difference and replaces the layout.
    const bool upToDate = laidOut && laidOut->text == text && laidOut->style == style && laidOut->box == box;
    if (!upToDate) laidOut.emplace(text, style, box, TextLayout(text, style, box));
    return laidOut->layout;
}

void Text::Draw(Painter& painter) const {
    const TextLayout& layout = Layout();
    const float fontSize = layout.FontSize();
    const int pixels = Glyphs::SizeFor(fontSize * PixelsPerOwnUnit(painter));
    Glyphs& glyphs = Engine::Current().Get<Glyphs>();

    // Only the alpha stays in the brush; each quad brings its own colour.
    painter.brush.color = Color{}.WithAlpha(painter.brush.color.a);
    painter.Begin();
    if (outline > 0) // all outlines first, so that none covers its neighbour's letter
        for (const Letter& letter : layout.Letters())
            DrawGlyph(painter, letter, glyphs.Of(*letter.font, letter.character, pixels, outline), fontSize, outlineColor);
    for (const Letter& letter : layout.Letters()) {
        // A tag's colour goes before the component's, whose own alpha is left out because the
        // brush carries one.
        const Color ink = letter.color.value_or(color.WithAlpha(1));
        DrawGlyph(painter, letter, glyphs.Of(*letter.font, letter.character, pixels), fontSize, ink);
        if (letter.underlined) DrawUnderline(painter, letter, fontSize, ink);
    }
}

}
