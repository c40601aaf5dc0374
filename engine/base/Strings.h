// Work on UTF-8 texts. Lengths and cuts count characters, never bytes.
#pragma once
#include "engine/base/Names.h"
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A byte that is no UTF-8 reads as U+FFFD.
std::u32string DecodeUtf8(std::string_view text);
std::string EncodeUtf8(std::u32string_view characters);
std::string EncodeUtf8(char32_t character);
std::size_t CharacterCount(std::string_view text);
// What lies beyond the text's end is left out.
std::string Substring(std::string_view text, std::size_t first, std::size_t count = std::string::npos);

// Letters and their case are known for Latin and Cyrillic.
char32_t ToLower(char32_t character);
char32_t ToUpper(char32_t character);
bool IsLetter(char32_t character);
bool IsSpace(char32_t character);
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);

// Without white space, or without the given characters, at the ends.
std::string Trim(std::string_view text);
std::string Trim(std::string_view text, std::string_view characters);
std::string TrimStart(std::string_view text, std::string_view characters);
std::string TrimEnd(std::string_view text, std::string_view characters);
bool IsBlank(std::string_view text);
inline bool IsNullOrEmpty(const std::optional<std::string>& text) {
    return !text || text->empty();
}
inline bool Contains(std::string_view text, std::string_view piece) {
    return text.find(piece) != text.npos;
}

// Empty pieces are kept: the empty text gives one.
std::vector<std::string> Split(std::string_view text, std::string_view separator);
std::vector<std::string> SplitNonEmpty(std::string_view text, std::string_view separator);
std::string Join(const std::vector<std::string>& pieces, std::string_view separator);
std::string Replace(std::string_view text, std::string_view piece, std::string_view replacement);

// The whole text, white space around it aside, must be the number; the decimal mark is the point.
std::optional<std::int64_t> ParseInteger(std::string_view text);
std::optional<int> ParseInt(std::string_view text);
std::optional<double> ParseNumber(std::string_view text);

// The fewest digits that read back as the same number.
std::string NumberText(double number);
std::string NumberText(float number);
// Patterns: "D3" (digits at least), "F2" (decimals), or places as in "00", "0.0#" and "#.##", where # leaves a needless 0 out.
std::string NumberText(double number, std::string_view pattern);

// "True" or "False", a number, a member's name, what ToString() says; the empty text for what is absent.
template <class T> std::string ToText(const T& value) {
    if constexpr (std::is_same_v<T, bool>) return value ? "True" : "False";
    else if constexpr (std::is_same_v<T, char>) return std::string(1, value);
    else if constexpr (std::is_same_v<T, char32_t>) return EncodeUtf8(value);
    else if constexpr (std::is_integral_v<T>) return std::to_string(value);
    else if constexpr (std::is_floating_point_v<T>) return NumberText(value);
    else if constexpr (NamedEnum<T>) return NameOf(value);
    else if constexpr (std::is_enum_v<T>) return std::to_string(std::int64_t(value));
    else if constexpr (requires { value.ToString(); }) return value.ToString();
    else if constexpr (std::is_constructible_v<std::string, const T&>) return std::string(value);
    else if constexpr (requires { value.Plain(); }) return value.Plain();
    else return value ? ToText(*value) : std::string();
}

struct FormatArgument {
    template <class T> FormatArgument(const T& value) : text(ToText(value)) {
        if constexpr (std::is_arithmetic_v<T>) number = double(value);
    }
    std::string text;
    std::optional<double> number;
};

std::string FormatAll(std::string_view format, std::span<const FormatArgument> arguments);

// Format("{0} of {1,3} at {2:#.##}", …): index, width, number pattern. "{{" and "}}" are braces; a bad placeholder stays.
template <class... Values> std::string Format(std::string_view format, const Values&... values) {
    const std::initializer_list<FormatArgument> arguments{FormatArgument(values)...};
    return FormatAll(format, arguments);
}

}
