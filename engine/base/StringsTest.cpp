/*
 * Checks the text helpers with inputs where bytes and characters differ, and where padding,
 * rounding or leftover braces show.
 */
#include "engine/base/Strings.h"
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {
NAMED_ENUM(Weather, Sun, Rain);
}

TEST(Strings, CountsAndCutsCharactersNotBytes) {
    EXPECT_EQ(CharacterCount("aЁ€😀"), 4u);
    EXPECT_EQ(EncodeUtf8(DecodeUtf8("aЁ€😀")), "aЁ€😀");
    EXPECT_EQ(Substring("Привет", 1, 3), "рив");
    EXPECT_EQ(Substring("Привет", 9), "");
    // Each bad byte gives its own U+FFFD. The literal is split because "\xAFa" would take the a as
    // a hex digit.
    EXPECT_EQ(DecodeUtf8("\xC0\xAF"
                         "a\xD0"),
              U"\uFFFD\uFFFDa\uFFFD"); // an overlong slash, a cut letter
}

TEST(Strings, ChangesCaseTrimsAndSplits) {
    EXPECT_EQ(ToUpper("ёжик, zoé 1"), "ЁЖИК, ZOÉ 1");
    EXPECT_EQ(ToLower("ЁЖИК, ZOÉ ×"), "ёжик, zoé ×");
    EXPECT_TRUE(EqualsIgnoringCase("Сlient", "сLIENT"));
    EXPECT_EQ(Trim("\u00A0 а б\n"), "а б");
    EXPECT_EQ(Trim("«/а/б»", "«»/"), "а/б");
    EXPECT_THAT(Split(",a,,b", ","), ElementsAre("", "a", "", "b"));
    // What was put in is not searched again, or this would never end.
    EXPECT_EQ(Replace("aaa", "a", "aa"), "aaaaaa");
    EXPECT_EQ(Replace("abc", "", "x"), "abc");
}

TEST(Strings, ParsesOnlyWholeTextsAsNumbers) {
    EXPECT_EQ(ParseInt(" +12 "), 12);
    EXPECT_EQ(ParseNumber("-1.5e1"), -15);
    // 3000000000 is well formed but lies beyond int's 2147483647.
    for (const char* text : {"", "1x", "1.5", "+-1", "3000000000"}) EXPECT_FALSE(ParseInt(text)) << text;
    EXPECT_FALSE(ParseNumber("nan"));
}

TEST(Strings, Formats) {
    EXPECT_EQ(Format("{1} {0} {2} {3} [{4}] {5}", "a", true, 0.1f, Weather::Rain, std::optional<int>(), 1e6),
              "True a 0.1 Rain [] 1000000");
    EXPECT_EQ(Format("{{{0}}} {1} {x} {", 1), "{1} {1} {x} {");
    // A half rounds away from zero, so -2.5 gives -3; "#.##" leaves nothing at all of 0.
    EXPECT_EQ(Format("{0:D2} {0:00} {0,3}|{0,-3}| {1:#.##} {1:F1} {2:0.} {3:#.##}|", 7, 0.504, -2.5, 0),
              "07 07   7|7  | .5 0.5 -3 |");
}
