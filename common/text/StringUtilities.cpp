/*
 * Tests and cuts UTF-8 text by characters, so that a cut does not fall inside one. Email addresses
 * are split at "@" and "." and each piece is checked against the word characters. Chunks and
 * clamped texts are taken with Substring, after which sizes in bytes tell how far to move on or
 * whether something was cut.
 */
#include "common/text/StringUtilities.h"
#include "engine/base/Strings.h"
#include <algorithm>

using namespace engine;

namespace common {

namespace {

bool IsWord(std::string_view text, std::u32string_view alsoAllowed = U"") {
    return !text.empty() && std::ranges::all_of(DecodeUtf8(text), [&](char32_t character) {
        return StringUtilities::IsWordCharacter(character) || alsoAllowed.find(character) != alsoAllowed.npos;
    });
}

// Counts characters, not bytes: "рф" takes four bytes but has a length of two.
bool IsEnding(std::string_view label) {
    const std::size_t length = CharacterCount(label);
    return length >= 2 && length <= 3 && IsWord(label);
}

}

bool StringUtilities::IsWordCharacter(char32_t character) {
    return IsLetter(character) || (character >= '0' && character <= '9') || character == '_';
}

// By hand: the library's regular expressions overflow the stack on long input.
bool StringUtilities::IsValidEmail(std::string_view email) {
    const std::vector<std::string> halves = Split(email, "@");
    if (halves.size() != 2 || !IsWord(halves[0], U".-")) return false;
    const std::vector<std::string> labels = Split(halves[1], ".");
    // The first label may hold hyphens, the endings may not: "mail-box.com" passes, "b.r-u" fails.
    return labels.size() >= 2 && IsWord(labels[0], U"-") && std::all_of(labels.begin() + 1, labels.end(), IsEnding);
}

std::vector<std::string> StringUtilities::SplitToChunks(std::string_view text, int chunkSize) {
    std::vector<std::string> chunks;
    while (!text.empty()) {
        // At least one character a time: with a size of zero the text would not get shorter and
        // the loop would not end.
        chunks.push_back(Substring(text, 0, std::max(chunkSize, 1)));
        // The chunk's size is in bytes, which is what remove_prefix takes.
        text.remove_prefix(chunks.back().size());
    }
    return chunks;
}

std::vector<std::string> StringUtilities::SplitToThousandCharChunks(std::string_view text) {
    return SplitToChunks(text, 1000);
}

std::string StringUtilities::Clamp(std::optional<std::string_view> text, int maxLength, bool addEllipsisWhenOverflow) {
    if (!text) return {};
    const std::string kept = Substring(*text, 0, maxLength < 0 ? std::string::npos : maxLength);
    // Fewer bytes kept than given means that something was cut, so a text of exactly the maximum
    // length gets no dots.
    return addEllipsisWhenOverflow && kept.size() < text->size() ? kept + "..." : kept;
}

std::optional<int> StringParser::ParseStringToInt(std::optional<std::string_view> text) {
    return ParseInt(text.value_or(""));
}

std::string SeparateBy(std::string_view text, std::string_view separator) {
    // Chunks of one character are joined, so the separator falls between characters and not at the
    // ends.
    return Join(StringUtilities::SplitToChunks(text, 1), separator);
}

}
