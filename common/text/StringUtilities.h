// Small operations on texts that screens and services share. Lengths count characters.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace common {

namespace StringUtilities {

// A letter, a digit or "_".
bool IsWordCharacter(char32_t character);
// name@label followed by endings of two or three characters.
bool IsValidEmail(std::string_view email);
std::vector<std::string> SplitToChunks(std::string_view text, int chunkSize);
std::vector<std::string> SplitToThousandCharChunks(std::string_view text);
// A negative length means no limit; the "..." comes on top of the length.
std::string Clamp(std::optional<std::string_view> text, int maxLength, bool addEllipsisWhenOverflow = false);

}

namespace StringParser {
std::optional<int> ParseStringToInt(std::optional<std::string_view> text);
}

// "a-b-c" of "abc".
std::string SeparateBy(std::string_view text, std::string_view separator);

}
