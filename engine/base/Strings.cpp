#include "engine/base/Strings.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <utility>

namespace engine {

namespace {

constexpr char32_t replacementCharacter = 0xFFFD;

bool IsEncodable(char32_t character) {
    return character <= 0x10FFFF && (character < 0xD800 || character > 0xDFFF);
}

// Takes the first character off a text that is not empty.
char32_t TakeCharacter(std::string_view& text) {
    const unsigned char lead = text.front();
    text.remove_prefix(1);
    if (lead < 0x80) return lead;
    const std::size_t following = lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : 1;
    if (lead < 0xC0 || lead > 0xF4 || text.size() < following) return replacementCharacter;
    char32_t character = lead & (0x3F >> following);
    for (const unsigned char byte : text.substr(0, following)) {
        if ((byte & 0xC0) != 0x80) return replacementCharacter;
        character = character << 6 | (byte & 0x3F);
    }
    constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
    if (character < smallest[following] || !IsEncodable(character)) return replacementCharacter;
    text.remove_prefix(following);
    return character;
}

std::string_view Skip(std::string_view text, std::size_t characters) {
    for (; characters > 0 && !text.empty(); characters--) TakeCharacter(text);
    return text;
}

struct Capitals {
    char32_t first, last, toSmall;
};
constexpr Capitals capitals[] = {{'A', 'Z', 32}, {U'À', U'Ö', 32}, {U'Ø', U'Þ', 32}, {U'Ѐ', U'Џ', 80}, {U'А', U'Я', 32}};

std::string EachChanged(std::string_view text, char32_t (*change)(char32_t)) {
    std::string changed;
    while (!text.empty()) changed += EncodeUtf8(change(TakeCharacter(text)));
    return changed;
}

template <class Test> std::string_view WithoutLeading(std::string_view text, Test unwanted) {
    for (std::string_view rest = text; !rest.empty() && unwanted(TakeCharacter(rest));) text = rest;
    return text;
}

template <class Test> std::string_view WithoutTrailing(std::string_view text, Test unwanted) {
    std::size_t kept = 0;
    for (std::string_view rest = text; !rest.empty();)
        if (!unwanted(TakeCharacter(rest))) kept = text.size() - rest.size();
    return text.substr(0, kept);
}

auto IsOneOf(std::string_view characters) {
    return [all = DecodeUtf8(characters)](char32_t character) { return all.find(character) != all.npos; };
}

template <class T> std::optional<T> Parsed(std::string_view text) {
    std::string digits = Trim(text);
    if (digits.starts_with('+') && !digits.starts_with("+-")) digits.erase(0, 1);
    T number{};
    const char* end = digits.data() + digits.size();
    const auto [stop, error] = std::from_chars(digits.data(), end, number);
    if (error != std::errc() || stop != end) return std::nullopt;
    return number;
}

template <class T> std::string Shortest(T number) {
    const bool everyday = number == 0 || (std::abs(number) >= T(1e-4) && std::abs(number) < T(1e15));
    const auto notation = everyday ? std::chars_format::fixed : std::chars_format::scientific;
    char digits[64];
    return {digits, std::to_chars(digits, std::end(digits), number, notation).ptr};
}

struct Places {
    std::size_t whole = 0, fewestDecimals = 0, mostDecimals = 0;
};

Places PlacesOf(std::string_view pattern) {
    constexpr int most = 20;
    const auto given = [&](int otherwise) {
        return std::size_t(std::clamp(ParseInt(pattern.substr(1)).value_or(otherwise), 0, most));
    };
    if (pattern.starts_with('D') || pattern.starts_with('d')) return {given(1), 0, 0};
    if (pattern.starts_with('F') || pattern.starts_with('f')) return {1, given(2), given(2)};
    const std::string_view whole = pattern.substr(0, pattern.find('.'));
    const std::string_view decimals = pattern.substr(std::min(whole.size() + 1, pattern.size()), most);
    return {std::size_t(std::ranges::count(whole, '0')), std::size_t(std::ranges::count(decimals, '0')), decimals.size()};
}

// The inside of a placeholder: "index", "index,width", either with ":pattern".
std::optional<std::string> Filled(std::string_view inside, std::span<const FormatArgument> arguments) {
    const std::size_t colon = inside.find(':');
    const std::vector<std::string> numbers = Split(inside.substr(0, colon), ",");
    const std::optional<int> index = ParseInt(numbers[0]);
    const std::optional<int> width = numbers.size() > 1 ? ParseInt(numbers[1]) : 0;
    constexpr int widest = 1000;
    if (!index || std::size_t(*index) >= arguments.size() || !width || *width < -widest || *width > widest) return std::nullopt;

    const FormatArgument& argument = arguments[*index];
    const bool patterned = colon != inside.npos && argument.number;
    const std::string text = patterned ? NumberText(*argument.number, inside.substr(colon + 1)) : argument.text;
    if (*width == 0) return text;
    const std::string padding(std::max(0, std::abs(*width) - int(CharacterCount(text))), ' ');
    return *width < 0 ? text + padding : padding + text;
}

}

std::u32string DecodeUtf8(std::string_view text) {
    std::u32string characters;
    while (!text.empty()) characters += TakeCharacter(text);
    return characters;
}

std::string EncodeUtf8(std::u32string_view characters) {
    std::string text;
    for (const char32_t character : characters) text += EncodeUtf8(character);
    return text;
}

std::string EncodeUtf8(char32_t character) {
    if (character < 0x80) return std::string(1, char(character));
    if (!IsEncodable(character)) character = replacementCharacter;
    const int following = character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
    std::string bytes(1, char(0xFF80 >> following | character >> 6 * following));
    for (int place = following - 1; place >= 0; place--) bytes += char(0x80 | (character >> 6 * place & 0x3F));
    return bytes;
}

std::size_t CharacterCount(std::string_view text) {
    return DecodeUtf8(text).size();
}

std::string Substring(std::string_view text, std::size_t first, std::size_t count) {
    text = Skip(text, first);
    text.remove_suffix(Skip(text, count).size());
    return std::string(text);
}

char32_t ToLower(char32_t character) {
    for (const auto [first, last, toSmall] : capitals)
        if (character >= first && character <= last) return character + toSmall;
    return character;
}

char32_t ToUpper(char32_t character) {
    for (const auto [first, last, toSmall] : capitals)
        if (character >= first + toSmall && character <= last + toSmall) return character - toSmall;
    return character;
}

bool IsLetter(char32_t character) {
    const bool extendedLatin = character >= U'ß' && character <= 0x24F && character != U'÷';
    const bool cyrillic = character >= 0x400 && character <= 0x52F && (character < 0x482 || character > 0x489);
    return ToLower(character) != ToUpper(character) || extendedLatin || cyrillic;
}

bool IsSpace(char32_t character) {
    constexpr std::u32string_view others = U" \t\n\v\f\r\x85\xA0\u1680\u2028\u2029\u202F\u205F\u3000";
    return (character >= 0x2000 && character <= 0x200A) || others.find(character) != others.npos;
}

std::string ToLower(std::string_view text) {
    return EachChanged(text, ToLower);
}

std::string ToUpper(std::string_view text) {
    return EachChanged(text, ToUpper);
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    if (a.size() != b.size()) return false;
    while (!a.empty() && !b.empty())
        if (ToLower(TakeCharacter(a)) != ToLower(TakeCharacter(b))) return false;
    return a.empty() && b.empty();
}

std::string Trim(std::string_view text) {
    return std::string(WithoutTrailing(WithoutLeading(text, IsSpace), IsSpace));
}

std::string Trim(std::string_view text, std::string_view characters) {
    return TrimEnd(TrimStart(text, characters), characters);
}

std::string TrimStart(std::string_view text, std::string_view characters) {
    return std::string(WithoutLeading(text, IsOneOf(characters)));
}

std::string TrimEnd(std::string_view text, std::string_view characters) {
    return std::string(WithoutTrailing(text, IsOneOf(characters)));
}

bool IsBlank(std::string_view text) {
    return WithoutLeading(text, IsSpace).empty();
}

std::vector<std::string> Split(std::string_view text, std::string_view separator) {
    std::vector<std::string> pieces;
    for (std::size_t at; !separator.empty() && (at = text.find(separator)) != text.npos;) {
        pieces.emplace_back(text.substr(0, at));
        text.remove_prefix(at + separator.size());
    }
    pieces.emplace_back(text);
    return pieces;
}

std::vector<std::string> SplitNonEmpty(std::string_view text, std::string_view separator) {
    std::vector<std::string> pieces = Split(text, separator);
    std::erase(pieces, "");
    return pieces;
}

std::string Join(const std::vector<std::string>& pieces, std::string_view separator) {
    std::string text;
    for (const std::string& piece : pieces) {
        if (&piece != &pieces.front()) text += separator;
        text += piece;
    }
    return text;
}

std::string Replace(std::string_view text, std::string_view piece, std::string_view replacement) {
    return Join(Split(text, piece), replacement);
}

std::optional<std::int64_t> ParseInteger(std::string_view text) {
    return Parsed<std::int64_t>(text);
}

std::optional<int> ParseInt(std::string_view text) {
    return Parsed<int>(text);
}

std::optional<double> ParseNumber(std::string_view text) {
    const std::optional<double> number = Parsed<double>(text);
    return number && std::isfinite(*number) ? number : std::nullopt;
}

std::string NumberText(double number) {
    return Shortest(number);
}

std::string NumberText(float number) {
    return Shortest(number);
}

std::string NumberText(double number, std::string_view pattern) {
    const Places places = PlacesOf(pattern);
    const double units = std::round(std::abs(number) * std::pow(10, places.mostDecimals));
    if (!std::isfinite(units)) return Shortest(number);
    std::string digits = units == 0 ? "" : Split(std::to_string(units), ".").front();
    const std::size_t needed = places.whole + places.mostDecimals;
    if (digits.size() < needed) digits.insert(0, needed - digits.size(), '0');

    const std::string whole = digits.substr(0, digits.size() - places.mostDecimals);
    std::string decimals = digits.substr(whole.size());
    while (decimals.size() > places.fewestDecimals && decimals.ends_with('0')) decimals.pop_back();
    return (number < 0 && units != 0 ? "-" : "") + whole + (decimals.empty() ? "" : ".") + decimals;
}

std::string FormatAll(std::string_view format, std::span<const FormatArgument> arguments) {
    std::string text;
    while (!format.empty()) {
        const bool escaped = format.starts_with("{{") || format.starts_with("}}");
        const std::size_t end = !escaped && format.starts_with('{') ? format.find('}') : format.npos;
        const auto filled = end == format.npos ? std::nullopt : Filled(format.substr(1, end - 1), arguments);
        if (filled) text += *filled;
        else text += format.front();
        format.remove_prefix(filled ? end + 1 : escaped ? 2 : 1);
    }
    return text;
}

}
