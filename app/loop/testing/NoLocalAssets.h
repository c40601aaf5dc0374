// For tests and tools that run the app loop without packaged content.
#pragma once
#include "app/loop/ILocalAssets.h"

namespace app {

struct NoLocalAssets : ILocalAssets {
    std::vector<AssetInfo> GetAssetsForHandling() const override { return {}; }
    AssetInfo WebGLGameWrapperAssetInfo() const override { return {"nothing", "", false}; }
    AssetInfo StaticDataGamesUrlsAssetInfo() const override { return {"nothing", "", false}; }
};

}
