/*
 * Keeps header lines as pairs of name and value, splits received lines and checks that a line can
 * be written out as one.
 */
#include "engine/network/HttpHeaders.h"
#include "engine/base/Strings.h"

namespace engine {

bool HttpHeaders::AddLine(std::string_view line) {
    // The first colon divides, so "Host: a:80" has the value "a:80".
    const auto colon = line.find(':');
    if (colon == line.npos || !IsHttpToken(line.substr(0, colon))) return false;
    Add(std::string(line.substr(0, colon)), Trim(line.substr(colon + 1)));
    return true;
}

std::optional<std::string> HttpHeaders::Find(std::string_view wanted) const {
    for (const auto& [name, value] : lines)
        if (EqualsIgnoringCase(name, wanted)) return value;
    return std::nullopt;
}

bool HttpHeaders::AreWellFormed() const {
    // The length is given because the zero byte would otherwise end the text.
    constexpr std::string_view breaks("\r\n\0", 3);
    return std::ranges::all_of(lines, [&](const Line& line) {
        return IsHttpToken(line.first) && line.second.find_first_of(breaks) == std::string::npos;
    });
}

bool IsHttpToken(std::string_view text) {
    const auto fits = [](char character) {
        return character > ' ' && character < 127 && !Contains("\"(),/:;<=>?@[\\]{}", {&character, 1});
    };
    return !text.empty() && std::ranges::all_of(text, fits);
}

}
