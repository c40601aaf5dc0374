// Puts addresses together from their parts.
#pragma once
#include <string>
#include <vector>

namespace app {

namespace UrlFormatHelper {

// With a random query, so that no cache on the way answers in the server's place.
std::string GetCacheBustedConfigUrl(const std::string& baseUrl);
// The parts that are not blank, with one "/" between.
std::string CombineUri(const std::vector<std::string>& parts);
inline std::string AddDraftSuffix(std::string url) {
    return url;
}

}

namespace UrlUtilities {
std::string SafeCombinePath(std::string_view a, std::string_view b);
}

}
