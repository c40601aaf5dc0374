#include "app/config/ClientLatestData.h"
#include "common/runtime/ApplicationUtils.h"
#include "engine/Strings.h"

using namespace engine;
using namespace common;

namespace app {

std::string ClientLatestVersionsConfig::ToString() const {
    std::vector<std::string> supported;
    for (const WebBundleInfo& bundle : Supported) supported.push_back(bundle.ToString());
    return Format("[ClientLatestVersionsConfig] ClientVersion = {0};\nWrapper = {1};\nSupported = {2}", ClientVersion, Wrapper,
                  Join(supported, ";"));
}

void ClientLatestVersionsConfig::Describe(JsonMembers& members) {
    members("clientVersion", ClientVersion);
    members("gameWrapper", Wrapper);
    members("supported", Supported);
}

ClientLatestData ClientLatestData::GetDefault() {
    WebBundleInfo wrapper;
    wrapper.Name = "game-wrapper";
    const std::string version = ApplicationUtils::Version();
    return {version, ClientLatestVersionsConfig{version, wrapper, {wrapper}}};
}

std::string ClientLatestData::ToString() const {
    return Format("[ClientLatestData] Version = {0}; \n Config = {1}", Version, Config);
}

void ClientLatestData::Describe(JsonMembers& members) {
    members("version", Version);
    members("config", Config);
}

}
