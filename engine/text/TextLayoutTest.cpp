/*
 * Checks line breaks, kerning, alignment, shrinking, shortening, tags, links and carets through
 * the public side of TextLayout, and the boxes of rendered glyphs through Font. Boxes are mostly
 * made as wide as some sample text, so the expected breaks need no widths written out in numbers.
 * LinesOf turns a layout into one string that can be compared at a glance.
 */
#include "engine/text/TextLayout.h"
#include "engine/base/Strings.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {

const TextStyle style{.fontSize = 10};

// Trims each line, since a line's range includes the spaces or the break that end it, and shows an
// empty line as nothing between two bars.
std::string LinesOf(const TextLayout& layout) {
    std::vector<std::string> lines;
    for (const auto& line : layout.Lines()) {
        std::u32string characters;
        for (int at = line.first; at < line.end; ++at) characters += layout.Letters()[at].character;
        lines.push_back(Trim(EncodeUtf8(characters)));
    }
    return Join(lines, "|");
}

// No width is passed on, so the sample stays unwrapped and at its full size.
float WidthOf(std::string_view text) {
    return PreferredSize(text, style).x;
}

}

TEST(TextLayout, BreaksLinesBetweenWordsAndCutsOnlyWhatFitsNoLine) {
    // An empty `asWideAs` measures 0, which sets no limit: those rows break only where the text
    // itself does.
    const struct {
        const char *text, *asWideAs, *lines;
    } cases[] = {
        {"Собери это слово", "Собери это", "Собери это|слово"},
        {"Собери это слово", "Собери эт", "Собери|это слово"},
        {"кто-нибудь", "кто-нибу", "кто-|нибудь"},
        {"a 5\u00A0kg", "a 5 k", "a|5\u00A0kg"},
        {"mmmmm", "mm", "mm|mm|m"},
        {"mm", "i", "m|m"},
        {"one\n\ntwo<br>", "", "one||two|"},
        {"", "m", ""},
        {"1 < 2 <b>and</b> <odd> <color=what>", "", "1 < 2 and <odd> <color=what>"},
    };
    for (const auto& one : cases) EXPECT_EQ(LinesOf(TextLayout(one.text, style, {{}, {WidthOf(one.asWideAs), 0}})), one.lines);
}

TEST(TextLayout, KernsPairs) {
    const auto width = [](std::string_view text) { return PreferredSize(text, {.font = Typeface::Title, .fontSize = 10}).x; };
    // Half a unit is a twentieth of the font's size, far more than rounding could account for.
    EXPECT_LT(width("AV"), width("A") + width("V") - 0.5f);
    EXPECT_LT(width("ГА"), width("Г") + width("А") - 0.5f);
    EXPECT_FLOAT_EQ(width("НН"), 2 * width("Н"));
}

TEST(TextLayout, AlignsInItsBox) {
    const Box box{{100, 200}, {300, 400}};
    TextStyle aligned = style;
    EXPECT_LT(Distance(TextLayout("two\nlines", aligned, box).Bounds().Centre(), box.Centre()), 0.01f);
    aligned.align = TextAlign::Right;
    aligned.verticalAlign = VerticalAlign::Top;
    EXPECT_LT(Distance(TextLayout("two\nlines", aligned, box).Lines()[0].box.max, box.max), 0.01f);
    aligned.align = TextAlign::Left;
    aligned.verticalAlign = VerticalAlign::Bottom;
    aligned.lineSpacing = 2;
    // The two lines take 37.5, so the first begins at 237.5 and the second at 212.5, 12.5 above
    // the box's bottom at 200.
    EXPECT_LT(Distance(TextLayout("two\nlines", aligned, box).Lines()[1].box.min, box.min), 0.01f);
}

TEST(TextLayout, ShrinksRatherThanCutAWord) {
    TextStyle shrinking = style;
    shrinking.minFontSize = 2;
    const float width = WidthOf("Бегемот");
    // Half the width needs half the size; the search from 2 to 10 ends within 0.01 of it.
    EXPECT_NEAR(TextLayout("Бегемот", shrinking, {{}, {width / 2, 100}}).FontSize(), 5, 0.05f);
    // Exactly equal, because Shrink returns before it changes a size that fits.
    EXPECT_EQ(TextLayout("Бегемот", shrinking, {{}, {width, 100}}).FontSize(), 10);
    // Even at size 2 a line is 2.5 high, more than the 1 there is, so the least size remains.
    EXPECT_EQ(TextLayout("Бегемот", shrinking, {{}, {width, 1}}).FontSize(), 2);
}

TEST(TextLayout, WhatNeverFitsLosesItsMiddle) {
    TextStyle shortening = style;
    shortening.shortens = true;
    const auto linesIn = [&](std::string_view text, float lines) {
        // The height is given in whole lines, each 1.25 times the font's size.
        return LinesOf(TextLayout(text, shortening, {{}, {WidthOf("mmmmm"), lines * style.fontSize * 1.25f}}));
    };
    EXPECT_EQ(linesIn("mmmmm", 1), "mmmmm");
    // Four letters are kept, two from either end.
    EXPECT_EQ(linesIn("mmmmmmmm@mm.com", 1), "mm…om");
    // Seven are kept, four before the dots and three after. The dots no longer fit behind the
    // fourth letter and so begin the second line.
    EXPECT_EQ(linesIn("mmmmmmmmmmmmmm", 2), "mmmm|…mmm");
    EXPECT_EQ(linesIn("", 1), "");
}

TEST(TextLayout, TagsNestAndLinksAreFoundUnderAPoint) {
    const TextLayout layout("a<color=#FF0000>b<b><color=#0000FF>c</color>d</b></color> <link=\"terms\">e\nf</link>", style);
    // Without tags the letters are a, b, c, d, a space, e, the break and f, from 0 to 7.
    const auto& letters = layout.Letters();
    EXPECT_FALSE(letters[0].color);
    EXPECT_EQ(letters[2].color, Color::Hex(0x0000FF));
    // Closing the inner colour brings back the outer one for d, which is still bold.
    EXPECT_EQ(letters[3].color, Color::Hex(0xFF0000));
    EXPECT_NE(letters[3].font, letters[1].font);
    EXPECT_EQ(layout.LinkAt(letters[5].pen + Vector{1, 1}), "terms");
    EXPECT_EQ(layout.LinkAt(letters[7].pen + Vector{1, 1}), "terms");
    EXPECT_FALSE(layout.LinkAt(letters[0].pen + Vector{1, 1}));
    // A line is 12.5 high, so 20 below the baseline is outside the last line, though that line is
    // the nearest.
    EXPECT_FALSE(layout.LinkAt(letters[7].pen + Vector{1, -20}));
}

TEST(TextLayout, EveryCaretIsFoundAgainWhereItStands) {
    // Brings together a wrap, an empty line, a space at the very end and, with tags off, a <b>
    // that counts as three characters.
    const std::string typed = "ёж <b> и\n\nуж ";
    const TextLayout layout(typed, {.fontSize = 10, .tags = false}, {{}, {WidthOf("ёж ёж"), 0}});
    // Runs one past the last character, as a caret may also stand behind it.
    for (int index = 0; index <= int(CharacterCount(typed)); ++index)
        EXPECT_EQ(layout.CaretNearest(layout.Caret(index).Centre()), index);
}

TEST(Font, OutlineLiesEvenlyRoundItsLetter) {
    for (const Typeface typeface : {Typeface::Reading, Typeface::Title})
        for (const char32_t character : std::u32string(U"jЙд")) {
            const Box plain = Font::Of(typeface, true).Render(character, 100, 0).box;
            const Box outlined = Font::Of(typeface, true).Render(character, 100, 8).box;
            EXPECT_LT(Distance(plain.Centre(), outlined.Centre()), 0.012f);
            // An outline of 8 at size 100 adds 0.08 on each side, 0.16 in all; boxes are in shares
            // of the font's size.
            EXPECT_NEAR(outlined.Size().y - plain.Size().y, 0.16f, 0.022f);
        }
    EXPECT_NEAR(Font::Of(Typeface::Reading, false).Render('H', 100, 0).box.min.y, -0.02f, 0.011f);
}
