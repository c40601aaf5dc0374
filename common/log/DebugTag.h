// The tags that log lines carry. Each has a fixed bit in the admin settings' mask.
#pragma once
#include <string>
#include <vector>

namespace common::DebugTag {

inline constexpr char Native[] = "Native"; // all that is written to the engine's log
inline constexpr char Authorization[] = "Authorization";
inline constexpr char Server[] = "Server";
inline constexpr char Client[] = "Client";
inline constexpr char Bundle[] = "Bundle";
inline constexpr char UI[] = "UI";
inline constexpr char Localization[] = "Localization";
inline constexpr char ABTesting[] = "ABTesting";
inline constexpr char Critical[] = "Critical";
inline constexpr char Analytics[] = "Analytics";

inline std::vector<std::string> FilterTagsByMask(int mask) {
    const char* const byBit[] = {Native, Authorization, Server,    Client,   Bundle,   nullptr,
                                 UI,     Localization,  ABTesting, Critical, Analytics};
    std::vector<std::string> tags;
    for (std::size_t bit = 0; bit < std::size(byBit); bit++)
        if (byBit[bit] && (mask >> bit & 1)) tags.push_back(byBit[bit]);
    return tags;
}

inline std::vector<std::string> GetAllTags() {
    return FilterTagsByMask(-1);
}

}
