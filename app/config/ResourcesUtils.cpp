#include "app/config/ResourcesUtils.h"
#include "common/settings/AdminData.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app::ResourcesUtils {

namespace {

Result<std::string> LoadWithHosts(const Resources& resources, const std::string& name) {
    const std::optional<std::string> text = resources.Text(name);
    if (!text) return Failure{"there is no resource " + name};
    return Replace(*text, "{cluster}", common::AdminData::Instance().ClusterHost());
}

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
