// The hashes by which downloaded content is checked against its manifest.
#pragma once
#include <optional>
#include <string>

namespace app::HashHelper {

// 64 hexadecimal digits in lower case.
std::string GetHashSha256(std::string_view bytes);

// Letter case counts.
inline bool CompareHashSha256(std::optional<std::string_view> first, std::optional<std::string_view> second) {
    return first == second;
}

}
