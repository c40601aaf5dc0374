// Which web bundles go with this version of the app, as the content server tells it.
#pragma once
#include "app/config/WebBundleInfo.h"
#include "engine/flow/Task.h"

namespace app {

class ClientConfigUtil;

struct ClientLatestVersionsConfig {
    std::string ToString() const;

    std::optional<std::string> ClientVersion;
    std::optional<WebBundleInfo> Wrapper;
    std::vector<WebBundleInfo> Supported;
    void Describe(engine::JsonMembers& members);
};

struct ClientLatestData {
    // None before the first Load. For the main thread.
    inline static std::shared_ptr<const ClientLatestData> Instance;

    static std::string UrlToConfig();
    // From the cache, else from the package, else the default. It neither fails nor waits for the network.
    static engine::Task<> Load(ClientConfigUtil& configs);
    // For when no document can be read: a wrapper without version or archive.
    static ClientLatestData GetDefault();
    std::string ToString() const;

    std::optional<std::string> Version;
    std::optional<ClientLatestVersionsConfig> Config;
    void Describe(engine::JsonMembers& members);
};

}
