// Where each character of a text stands in a box. It needs no window, and no component.
#pragma once
#include "engine/text/Font.h"
#include "engine/text/Markup.h"

namespace engine {

NAMED_ENUM(TextAlign, Left, Centre, Right);
NAMED_ENUM(VerticalAlign, Top, Middle, Bottom);

struct TextStyle {
    Typeface font = Typeface::Reading;
    bool bold = false;
    float fontSize = 0.5f; // in the units of the box; a line is a quarter higher
    float minFontSize = 0; // above 0, the text shrinks as far as this to fit its box
    float lineSpacing = 1;
    float letterSpacing = 0; // a share of the font's size
    TextAlign align = TextAlign::Centre;
    VerticalAlign verticalAlign = VerticalAlign::Middle;
    bool wrap = true;
    bool shortens = false; // what does not fit its box even then loses its middle
    bool tags = true;      // see Markup.h

    bool operator==(const TextStyle&) const = default;
};

// Indices count the characters that are left when the tags are taken out.
class TextLayout {
public:
    struct Letter : MarkedCharacter {
        const Font* font = nullptr;
        Vector pen; // on the baseline
        float advance = 0;
    };
    struct Line {
        int first = 0, end = 0; // with the spaces or the break that end it
        Box box;                // without them
    };

    // A box without width or height sets no limit that way: the text is aligned to its edge.
    explicit TextLayout(std::string_view text = {}, const TextStyle& style = {}, Box box = {});

    const std::vector<Letter>& Letters() const { return letters; }
    // One at least.
    const std::vector<Line>& Lines() const { return lines; }
    // After shrinking.
    float FontSize() const { return fontSize; }
    Box Bounds() const;
    // The id of the <link> under this point.
    std::optional<std::string> LinkAt(Vector point) const;
    // Before the character of this index, or after the last: as high as its line, without width.
    Box Caret(int index) const;
    int CaretNearest(Vector point) const;

private:
    void Measure(const TextStyle& style);
    void Shrink(const TextStyle& style, Vector room);
    void Shorten(const TextStyle& style, Vector room);
    bool Fits(const TextStyle& style, Vector room);
    bool Overflows(const TextStyle& style, Vector room) const;
    void BreakLines(float width);
    int LineEnd(int first, float width) const;
    float Width(const Line& line) const;
    float Height(const TextStyle& style) const;
    void Place(const TextStyle& style, Box box);
    const Line& LineNearest(float y) const;

    std::vector<Letter> letters;
    std::vector<Line> lines;
    std::vector<std::string> links;
    float fontSize = 0;
};

// The room that a text takes at its full size; wrapped, if the style says so and a width is given.
Vector PreferredSize(std::string_view text, TextStyle style, float width = 0);

}
