/*
 * Describes the game wrapper from the latest client data, or from the default data when the latest
 * has no config or no wrapper in it. Each answer reads the data again, apart from the folder name.
 */
#include "app/webcontent/WrapperContentUpdatingContext.h"
#include "app/config/ClientLatestData.h"
#include "app/webcontent/LocalAssetsHandler.h"

namespace app {

namespace {

ClientLatestVersionsConfig Latest() {
    // Callers dereference Wrapper unchecked, so the default config has to carry one.
    const auto& data = ClientLatestData::Instance;
    return data && data->Config && data->Config->Wrapper ? *data->Config : *ClientLatestData::GetDefault().Config;
}

}

std::string WrapperContentUpdatingContext::FolderName() {
    static std::string name;
    // An empty name is not kept, so the next call asks again.
    if (name.empty()) name = Latest().Wrapper->Name.value_or("");
    return name;
}

WebBundleInfo WrapperContentUpdatingContext::GetBundleInfo() const {
    return *Latest().Wrapper;
}

std::optional<AssetInfo> WrapperContentUpdatingContext::GetStreamingAssetInfoToUpdateFrom() const {
    return AssetInfo(LocalAssetsHandler::GameWrapperFolderName, "", true);
}

bool WrapperContentUpdatingContext::IsSupportedVersion(const std::string& version) const {
    // One copy for the whole search, so name and list belong together.
    const ClientLatestVersionsConfig latest = Latest();
    return std::ranges::any_of(latest.Supported, [&](const WebBundleInfo& bundle) {
        return bundle.Name == latest.Wrapper->Name && bundle.Version == version;
    });
}

}
