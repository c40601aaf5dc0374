/*
 * Loads the packaged configuration and tests for a language and fills in the cluster's address.
 * The two loaders choose a resource name; LoadWithHosts reads that text and passes it through
 * WithHosts with the host that AdminData gives at that moment. A resource that is not there is a
 * failure with its name.
 */
#include "app/config/ResourcesUtils.h"
#include "common/settings/AdminData.h"
#include "engine/base/Strings.h"
#include "engine/network/Url.h"

using namespace engine;

namespace app::ResourcesUtils {

namespace {

Result<std::string> LoadWithHosts(const Resources& resources, const std::string& name) {
    const std::optional<std::string> text = resources.Text(name);
    if (!text) return Failure{"there is no resource " + name};
    return WithHosts(*text, common::AdminData::Instance().ClusterHost());
}

}

std::string WithHosts(std::string text, const std::string& cluster) {
    constexpr std::string_view mark = ".cluster}";
    for (std::size_t end; (end = text.find(mark)) != text.npos;) {
        // Searches backwards for the nearest brace, so the braces of the JSON around the mark are
        // left alone.
        const std::size_t start = text.rfind('{', end);
        Result<Url> root = Url::Parse(cluster);
        // Without this break the same mark would be found again for ever. Plain "{cluster}" marks
        // are still replaced after the loop.
        if (!root || start == text.npos) break;
        // The piece cut out includes the dot that begins the mark: "{cdn.cluster}" has start 0 and
        // end 4 and gives "cdn.", ready to go before the host.
        root->host = text.substr(start + 1, end - start) + (root->IsLoopback() ? "localhost" : root->host);
        text.replace(start, end + mark.size() - start, TrimEnd(root->ToString(), "/"));
    }
    return Replace(text, "{cluster}", cluster);
}

const Resources& Packaged() {
    static const Resources resources(std::vector<std::filesystem::path>{"app/resources"});
    return resources;
}

Result<std::string> LoadBuildInConfig(Language language, const Resources& resources) {
    return LoadWithHosts(resources, language == Language::Rus ? "rus-remote-config-mock" : "eng-remote-config-mock");
}

Result<std::string> LoadBuildInTests(Language language, const Resources& resources) {
    return LoadWithHosts(resources, language == Language::Rus ? "default-tests-rus" : "default-tests-eng");
}

}
