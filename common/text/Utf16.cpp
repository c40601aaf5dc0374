/*
 * Converts between UTF-8 and UTF-16 by way of whole characters, splitting those above U+FFFF into
 * pairs of units and joining them again.
 */
#include "common/text/Utf16.h"
#include "engine/base/Strings.h"

namespace common {

namespace {

// A character from `firstPaired` on takes a high and a low unit, with ten of its bits in each.
constexpr char32_t firstPaired = 0x10000, firstHigh = 0xD800, firstLow = 0xDC00;
constexpr char32_t halfSize = 0x400;

bool IsHalf(char32_t unit, char32_t first) {
    return unit >= first && unit < first + halfSize;
}

}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    for (const char32_t character : engine::DecodeUtf8(text)) {
        if (character < firstPaired) {
            units += char16_t(character);
        } else {
            // For U+1F600 the difference is 0xF600: divided by 0x400 it gives 0x3D, so the high
            // unit is 0xD83D, and the remainder 0x200 makes the low unit 0xDE00.
            units += char16_t(firstHigh + (character - firstPaired) / halfSize);
            units += char16_t(firstLow + (character - firstPaired) % halfSize);
        }
    }
    return units;
}

std::string FromUtf16(std::u16string_view units) {
    std::u32string characters;
    for (const char32_t unit : units) {
        // A high unit waits as the last character until the next unit shows whether it is paired.
        // A joined character is at least 0x10000, so it is not taken for a high unit again.
        const bool completesPair = IsHalf(unit, firstLow) && !characters.empty() && IsHalf(characters.back(), firstHigh);
        if (completesPair) characters.back() = firstPaired + (characters.back() - firstHigh) * halfSize + (unit - firstLow);
        else characters += unit;
    }
    return engine::EncodeUtf8(characters);
}

}
