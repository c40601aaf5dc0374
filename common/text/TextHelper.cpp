/*
 * Measures text by its decoded characters, adding up their widths or comparing the lengths of
 * lines.
 */
#include "common/text/TextHelper.h"
#include "engine/base/Strings.h"
#include "engine/text/Font.h"
#include <algorithm>

using namespace engine;

namespace common {

float TextHelper::GetTextPixelWidth(std::string_view text, const Font& font, float fontSize) {
    float width = 0;
    for (const char32_t character : DecodeUtf8(text))
        if (font.Has(character)) width += font.Advance(character);
    return width * fontSize;
}

std::string TextHelper::GetMaxLine(std::string_view text) {
    // Of equal lines ranges::max returns the first, so the earlier one wins a tie.
    return std::ranges::max(Split(text, "\n"), {}, CharacterCount);
}

}
