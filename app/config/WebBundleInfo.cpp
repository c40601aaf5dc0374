/*
 * Holds a web bundle's data and derives the addresses of its folder and manifest from that of its
 * ZIP. The constructor reports bad values, while reading from JSON through Describe goes past
 * those checks.
 */
#include "app/config/WebBundleInfo.h"
#include "common/log/Checks.h"
#include "engine/base/Strings.h"

using namespace engine;
using common::CheckCritical;

namespace app {

WebBundleInfo::WebBundleInfo(std::string name, std::string version, std::string zip, std::int64_t zipSizeBytes, bool isGame)
    : Name(name), Version(version), Zip(zip), ZipSizeBytes(zipSizeBytes), IsGame(isGame) {
    // The condition names the trouble, not the demand: a message is logged when it is true.
    CheckCritical(name.empty(), "name is null or empty string");
    CheckCritical(version.empty(), "version is null or empty string");
    CheckCritical(zip.empty(), "zip is null or empty string");
    CheckCritical(zipSizeBytes < 1, name + "  zipSizeBytes <= 0 ");
}

const std::string& WebBundleInfo::Url() const {
    constexpr std::string_view ending = ".zip";
    // While Zip is absent the result stays empty and is tried again at the next call. Once it is
    // set, a later change of Zip has no effect, so fill in Zip first.
    if (url.empty() && Zip) url = Zip->ends_with(ending) ? Zip->substr(0, Zip->size() - ending.size()) : *Zip;
    return url;
}

std::string WebBundleInfo::Manifest() const {
    return Url() + "/manifest.json";
}

std::string WebBundleInfo::ToString() const {
    return Format("[WebBundleInfo] Name = {0}; Version = {1}; Zip = {2}; ZipSizeBytes = {3};\n", Name, Version, Zip,
                  ZipSizeBytes);
}

// IsGame is not in the JSON, so whoever reads a bundle from a document must set it separately.
void WebBundleInfo::Describe(JsonMembers& members) {
    members("name", Name);
    members("version", Version);
    members("zip", Zip);
    members("zipSize", ZipSizeBytes);
}

}
