// The game wrapper as a bundle: the latest client data names its version, and the older ones that may still be used.
#pragma once
#include "app/webcontent/IWebComponentContext.h"

namespace app {

class WrapperContentUpdatingContext : public IWebComponentContext {
public:
    static WebComponentContext Build() { return std::make_shared<WrapperContentUpdatingContext>(); }
    // The first name that the client data gave it, for the rest of the run.
    static std::string FolderName();

    std::string DirectoryName() const override { return FolderName(); }
    WebBundleInfo GetBundleInfo() const override;
    std::optional<AssetInfo> GetStreamingAssetInfoToUpdateFrom() const override;
    bool IsSupportedVersion(const std::string& version) const override;
};

}
