/*
 * Maps a web address back to a file in the package by finding the protocol root that it lies under
 * and putting the protocol's name in place of that root.
 */
#include "app/content/PackagedContent.h"
#include "app/content/UrlProtocols.h"
#include "common/runtime/ApplicationUtils.h"
#include "common/settings/AdminData.h"
#include "engine/base/Strings.h"
#include "engine/network/Url.h"
#include "engine/storage/Files.h"

using namespace engine;

namespace app::PackagedContent {

// A folder of that name counts as nothing, and so does a file that cannot be examined.
std::optional<std::filesystem::path> Find(const std::string& name) {
    const std::filesystem::path package = common::ApplicationUtils::StreamingAssetsPath();
    const auto file = package.empty() ? std::nullopt : FileBelow(package, name);
    std::error_code ignored;
    return file && is_regular_file(*file, ignored) ? file : std::nullopt;
}

std::optional<std::filesystem::path> CopyOf(const std::string& address) {
    const Result<Url> url = Url::Parse(address);
    if (!url) return std::nullopt;
    ProtocolMap roots = UrlProtocols::Protocols();
    roots.emplace(CLUSTER, common::AdminData::Instance().ClusterHost());
    for (const auto& [name, root] : roots) {
        if (!UrlProtocols::LiesUnder(*url, root)) continue;
        // The root loses its last slash so that the rest keeps its first: under a root with the
        // path "/assets/", "/assets/catalog/a%20b.svg" leaves "/catalog/a%20b.svg", which is
        // looked up as "main-cdn/catalog/a b.svg". If it is not there, the next root that fits is
        // tried.
        const std::string below = url->path.substr(TrimEnd(Url::Parse(root)->path, "/").size());
        if (const auto file = Find(name + PercentDecode(below))) return file;
    }
    return std::nullopt;
}

}
