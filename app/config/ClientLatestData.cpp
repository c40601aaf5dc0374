#include "app/config/ClientLatestData.h"
#include "app/content/ClientConfigUtil.h"
#include "app/content/UrlFormatHelper.h"
#include "common/log/DebugTarv.h"
#include "common/runtime/ApplicationUtils.h"
#include "common/settings/AdminData.h"
#include "engine/base/Strings.h"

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

std::string ClientLatestData::UrlToConfig() {
    return UrlFormatHelper::CombineUri({AdminData::Instance().ClusterHost(), "/latest/config", ApplicationUtils::Version()});
}

Task<> ClientLatestData::Load(ClientConfigUtil& configs) {
    std::optional<ClientLatestData> loaded;
    try {
        loaded = co_await configs.LoadDataOnlineFromUrl<ClientLatestData>(UrlToConfig());
    } catch (const std::exception& error) {
        DebugTarv::LogErrorFormat(DebugTag::Critical, "[ClientLatestData.Load] {0}", error.what());
    }
    Instance = std::make_shared<ClientLatestData>(loaded.value_or(GetDefault()));
    DebugTarv::Log(DebugTag::Client, "[ClientLatestData.Load] ClientLatestData is loaded: " + Instance->ToString());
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
    members("config", Config).Required();
}

}
