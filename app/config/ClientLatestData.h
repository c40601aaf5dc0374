// Which web bundles go with this version of the app, as the content server tells it.
#pragma once
#include "app/config/WebBundleInfo.h"

namespace app {

struct ClientLatestVersionsConfig {
    std::string ToString() const;

    std::optional<std::string> ClientVersion;
    std::optional<WebBundleInfo> Wrapper;
    std::vector<WebBundleInfo> Supported;
    void Describe(engine::JsonMembers& members);
};

struct ClientLatestData {
    // For when no document can be read: a wrapper without version or archive.
    static ClientLatestData GetDefault();
    std::string ToString() const;

    std::optional<std::string> Version;
    std::optional<ClientLatestVersionsConfig> Config;
    void Describe(engine::JsonMembers& members);
};

}
