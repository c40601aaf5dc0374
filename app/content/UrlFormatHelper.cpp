/*
 * Builds addresses from text alone, without checking that they are valid.
 */
#include "app/content/UrlFormatHelper.h"
#include "engine/base/Random.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app {

// The random number makes repeated requests differ, so that a cache on the way is unlikely to
// answer with an old copy.
std::string UrlFormatHelper::GetCacheBustedConfigUrl(const std::string& baseUrl) {
    return Format("{0}?r={1}", baseUrl, RandomInteger(0, 10'000'000));
}

std::string UrlFormatHelper::CombineUri(const std::vector<std::string>& parts) {
    constexpr std::string_view slashes = "/\\";
    std::string combined;
    for (const std::string& part : parts) {
        if (IsBlank(part)) continue;
        // The last part is told by its place and keeps its closing slashes: "a/", " " and "/b/"
        // give "a/b/".
        const std::string piece = &part == &parts.back() ? part : TrimEnd(part, slashes);
        combined += combined.empty() ? piece : "/" + TrimStart(piece, slashes);
    }
    return combined;
}

// Unlike CombineUri this drops a closing slash: "a/" and "/b/" give "a/b".
std::string UrlUtilities::SafeCombinePath(std::string_view a, std::string_view b) {
    return TrimEnd(a, "/") + "/" + Trim(b, "/");
}

}
