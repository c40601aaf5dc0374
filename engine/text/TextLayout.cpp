/*
 * Turns a text into letters with pens and lines with boxes, all within the constructor. Markup
 * gives the characters, Measure their fonts and advances, then Shrink and Shorten try sizes and
 * cuts until the lines fit, and Place sets the final positions. Until Place runs, advances are
 * shares of the font's size, so a new size needs only new line breaks and no new measuring. Width,
 * Height and Overflows read the lines as they were last broken, so BreakLines has to come before
 * them.
 */
#include "engine/text/TextLayout.h"
#include "engine/base/Strings.h"

namespace engine {

namespace {

constexpr float lineHeight = 1.25f;
constexpr float tolerance = 1.0001f; // a text fits the size that it asked for, whatever the rounding
constexpr char32_t noBreakSpace = 0xA0;

// A gap may hang over the edge of its line, and at a line's end it adds no width.
bool IsGap(char32_t character) {
    return IsSpace(character) && character != noBreakSpace;
}

// A hyphen stays on the line that it ends and, unlike a gap, must fit there.
bool MayBreakAfter(char32_t character) {
    return IsGap(character) || character == '-';
}

float AdvanceOf(const TextLayout::Letter& letter) {
    // Has to come before the next test, since a tab is itself below the space and would get no
    // width.
    if (letter.character == '\t') return 4 * letter.font->Advance(' ');
    return letter.character < ' ' ? 0 : letter.font->Advance(letter.character);
}

// How much of the spare room lies before the text.
template <class Align> float ShareBefore(Align align) {
    // Relies on the order of the enums: Left and Top give 0, Centre and Middle 0.5, Right and
    // Bottom 1.
    return float(align) / 2;
}

}

TextLayout::TextLayout(std::string_view text, const TextStyle& style, Box box) : fontSize(style.fontSize) {
    Markup markup = style.tags ? Markup::Parse(text) : Markup::Plain(text);
    links = std::move(markup.links);
    for (const MarkedCharacter& marked : markup.characters) letters.push_back({marked});
    Measure(style);
    if (style.minFontSize > 0) Shrink(style, box.Size());
    if (style.shortens) Shorten(style, box.Size());
    // Needed even after Shrink, whose last trial may have broken the lines for a size that was
    // then rejected.
    BreakLines(style.wrap ? box.Size().x : 0);
    Place(style, box);
}

// Until the letters are placed, their advances are shares of the font's size.
void TextLayout::Measure(const TextStyle& style) {
    Letter* before = nullptr;
    for (Letter& letter : letters) {
        const bool bold = style.bold || letter.bold;
        letter.font = &Font::Of(style.font, bold);
        // Characters that the chosen typeface lacks are taken from the reading one, letter by
        // letter.
        if (!letter.font->Has(letter.character)) letter.font = &Font::Of(Typeface::Reading, bold);
        letter.advance = AdvanceOf(letter);
        if (before && before->character >= ' ' && letter.character >= ' ') {
            // Spacing goes to the letter before, and only between two printable ones: three
            // letters get it twice, and nothing trails at the end or before a line break.
            before->advance += style.letterSpacing;
            // A pair from two fonts, say one letter bold and the other not, has no common kerning.
            const bool kerned = before->font == letter.font && !IsSpace(before->character) && !IsSpace(letter.character);
            if (kerned) before->advance += letter.font->Kerning(before->character, letter.character);
        }
        before = &letter;
    }
}

// Halves the range between a size taken to fit and one known not to. From 2 to 10, ten rounds
// leave less than 0.01 between them. If nothing fits, `fitting` never moves and the least size is
// the result.
void TextLayout::Shrink(const TextStyle& style, Vector room) {
    if (Fits(style, room)) return;
    // A least size above the full one must not enlarge the text.
    float fitting = std::min(style.minFontSize, style.fontSize);
    float tooLarge = style.fontSize;
    for (int round = 0; round < 10; ++round) {
        fontSize = (fitting + tooLarge) / 2;
        (Fits(style, room) ? fitting : tooLarge) = fontSize;
    }
    fontSize = fitting;
}

// Keeps as many letters from either end as fit round the dots.
void TextLayout::Shorten(const TextStyle& style, Vector room) {
    const std::vector<Letter> all = letters;
    const auto overflowsWith = [&](int kept) {
        // The front gets the odd letter: of 5 kept, 3 stand before the dots and 2 after.
        letters.assign(all.begin(), all.begin() + (kept + 1) / 2);
        // The dots start as a copy of the first letter left out, and so keep its font, colour and
        // link.
        letters.push_back(all[letters.size()]);
        letters.back().character = U'…';
        letters.back().advance = letters.back().font->Advance(U'…');
        letters.insert(letters.end(), all.end() - kept / 2, all.end());
        BreakLines(style.wrap ? room.x : 0);
        return Overflows(style, room);
    };
    BreakLines(style.wrap ? room.x : 0);
    // Here the letters are still whole and their lines freshly broken, so there is nothing to
    // undo.
    if (all.empty() || !Overflows(style, room)) return;
    // Keeping none is never tried: where not even the dots fit, they stand alone.
    int fitting = 0;
    for (int tooMany = int(all.size()); tooMany - fitting > 1;) {
        const int kept = (fitting + tooMany) / 2;
        (overflowsWith(kept) ? tooMany : fitting) = kept;
    }
    // The last trial may have been one that overflowed, so the best one is built again.
    overflowsWith(fitting);
}

// A word that had to be cut does not fit.
bool TextLayout::Fits(const TextStyle& style, Vector room) {
    BreakLines(style.wrap ? room.x : 0);
    const auto cut = [this](const Line& line) {
        // The end of the text is no cut; any other line has to end in a gap or a hyphen.
        return line.end < std::ssize(letters) && !MayBreakAfter(letters[line.end - 1].character);
    };
    return !Overflows(style, room) && std::ranges::none_of(lines, cut);
}

bool TextLayout::Overflows(const TextStyle& style, Vector room) const {
    if (room.y > 0 && Height(style) > room.y * tolerance) return true;
    return room.x > 0 && std::ranges::any_of(lines, [&](const Line& line) { return Width(line) > room.x * tolerance; });
}

void TextLayout::BreakLines(float width) {
    lines.clear();
    const int count = int(letters.size());
    // LineEnd lies beyond `first` in every case, which is what ends this loop.
    for (int first = 0; first < count; first = lines.back().end) lines.push_back({first, LineEnd(first, width)});
    // An empty text, or one that ends in a line break, gets an empty last line. So there is at
    // least one line, which Bounds, LineNearest and Caret rely on.
    if (letters.empty() || letters.back().character == '\n') lines.push_back({count, count});
}

int TextLayout::LineEnd(int first, float width) const {
    // 0 stands for no break yet, as a real one is at least 1.
    int lastBreak = 0;
    float taken = 0;
    for (int at = first; at < std::ssize(letters); ++at) {
        const char32_t character = letters[at].character;
        if (character == '\n') return at + 1;
        taken += letters[at].advance * fontSize;
        const bool overflows = width > 0 && taken > width * tolerance && !IsGap(character);
        // The first letter of a line stays even if it is too wide, or the line would never end.
        // Without a break to go back to, the word is cut before this letter.
        if (overflows && at > first) return lastBreak ? lastBreak : at;
        // Noted only after the check for overflow, so a hyphen that is itself too wide is no place
        // to break.
        if (MayBreakAfter(character)) lastBreak = at + 1;
    }
    return int(letters.size());
}

float TextLayout::Width(const Line& line) const {
    int end = line.end;
    const bool isLast = end == std::ssize(letters); // there spaces count, so that a field's caret stays in sight
    while (!isLast && end > line.first && IsGap(letters[end - 1].character)) --end;
    float width = 0;
    for (int at = line.first; at < end; ++at) width += letters[at].advance * fontSize;
    return width;
}

float TextLayout::Height(const TextStyle& style) const {
    // Spacing counts between lines only: two lines at size 10 with a spacing of 2 take 12.5 * 3 =
    // 37.5.
    return fontSize * lineHeight * (1 + float(lines.size() - 1) * style.lineSpacing);
}

// Capitals stand in the middle of their line, so that a lone letter is centred on its tile.
void TextLayout::Place(const TextStyle& style, Box box) {
    const float height = fontSize * lineHeight;
    // Were capitals 0.7 high, at size 10 the baseline would lie (12.5 + 7) / 2 = 9.75 below the
    // top, with 2.75 free above and below them.
    const float toBaseline = (height + fontSize * Font::Of(style.font, style.bold).CapitalHeight()) / 2;
    // Upwards is positive. In a box without height the spare room is negative, so a text in the
    // middle reaches half its height above the box's edge.
    float top = box.max.y - (box.Size().y - Height(style)) * ShareBefore(style.verticalAlign);
    for (Line& line : lines) {
        // Must be taken before the loop below turns this line's advances from shares into units,
        // as Width multiplies by the font's size itself.
        const float width = Width(line);
        Vector pen{box.min.x + (box.Size().x - width) * ShareBefore(style.align), top - toBaseline};
        line.box = {{pen.x, top - height}, {pen.x + width, top}};
        for (int at = line.first; at < line.end; ++at) {
            letters[at].pen = pen;
            letters[at].advance *= fontSize;
            letters[at].underlined &= pen.x + letters[at].advance / 2 < line.box.max.x; // not the space that ends a line
            pen.x += letters[at].advance;
        }
        top -= height * style.lineSpacing;
    }
}

Box TextLayout::Bounds() const {
    Box bounds = lines.front().box;
    for (const Line& line : lines) bounds = bounds.With(line.box.min).With(line.box.max);
    return bounds;
}

// A point above or below the text still gets a line, so callers who need a real hit check the box
// as well. Of two equally near lines the upper wins.
const TextLayout::Line& TextLayout::LineNearest(float y) const {
    return *std::ranges::min_element(lines, {}, [y](const Line& line) { return std::abs(line.box.Centre().y - y); });
}

std::optional<std::string> TextLayout::LinkAt(Vector point) const {
    const Line& line = LineNearest(point.y);
    if (!line.box.Contains(point)) return std::nullopt;
    for (int at = line.first; at < line.end; ++at) {
        const Letter& letter = letters[at];
        // A negative link means none; any other is an index into `links`.
        if (letter.link >= 0 && point.x >= letter.pen.x && point.x <= letter.pen.x + letter.advance) return links[letter.link];
    }
    return std::nullopt;
}

Box TextLayout::Caret(int index) const {
    // Any index is accepted: below 0 it becomes the first, and past the last letter it gives the
    // right edge of the last line.
    index = std::max(index, 0);
    for (const Line& line : lines)
        if (index < line.end) return {{letters[index].pen.x, line.box.min.y}, {letters[index].pen.x, line.box.max.y}};
    const Box& last = lines.back().box;
    return {{last.max.x, last.min.y}, last.max};
}

int TextLayout::CaretNearest(Vector point) const {
    const Line& line = LineNearest(point.y);
    // The place after a wrapped line's last letter is the start of the next line, so only the last
    // line may answer with its end.
    const int last = &line == &lines.back() ? line.end : line.end - 1;
    // Passes each letter whose middle lies left of the point: with the pen at 10 and an advance of
    // 4, x = 11 stays before it and x = 13 goes after it.
    int index = line.first;
    while (index < last && point.x > letters[index].pen.x + letters[index].advance / 2) ++index;
    return index;
}

Vector PreferredSize(std::string_view text, TextStyle style, float width) {
    // The style is a copy, so shrinking can be turned off here without touching the caller's.
    style.minFontSize = 0;
    return TextLayout(text, style, {{}, {width, 0}}).Bounds().Size();
}

}
