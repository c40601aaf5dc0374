// The packaged content that start-up has unpacked at its different steps.
#pragma once
#include "app/records/AssetInfo.h"
#include <vector>

namespace app {

class ILocalAssets {
public:
    virtual ~ILocalAssets() = default;

    // Asked once the configuration is there, as the list depends on its content hosts.
    virtual std::vector<AssetInfo> GetAssetsForHandling() const = 0;
    virtual AssetInfo WebGLGameWrapperAssetInfo() const = 0;
    virtual AssetInfo StaticDataGamesUrlsAssetInfo() const = 0;
};

}
