/*
 * Turns percent escapes back into bytes in one pass from the left. What an escape yields is not
 * read again, so "%2541" becomes "%41".
 */
#include "engine/UrlEscapes.h"
#include "engine/Strings.h"
#include <charconv>

namespace engine {

namespace {

std::optional<char> EscapedByte(std::string_view text) {
    if (text.size() < 3 || text[0] != '%') return std::nullopt;
    unsigned char byte = 0;
    const char* end = text.data() + 3;
    // Both digits must be hexadecimal: in "%4G" the reading stops after the 4, short of `end`.
    if (std::from_chars(text.data() + 1, end, byte, 16).ptr != end) return std::nullopt;
    return char(byte);
}

}

std::string UnescapeUrl(std::string_view text) {
    std::string plain;
    while (!text.empty()) {
        const std::optional<char> escaped = EscapedByte(text);
        plain += escaped.value_or(text[0]);
        text.remove_prefix(escaped ? 3 : 1);
    }
    return plain;
}

std::string UrlDecode(std::string_view text) {
    // Plus signs are replaced first, so that one written as "%2B" survives.
    return UnescapeUrl(Replace(text, "+", " "));
}

}
