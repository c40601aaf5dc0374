// One bundle, as the updater sees it, for one preparation.
#pragma once
#include "app/config/WebBundleInfo.h"
#include "app/records/AssetInfo.h"
#include "app/webcontent/ZipDataManifest.h"
#include "engine/flow/Task.h"

namespace app {

// In place of a version: there is no copy that could be shown.
inline constexpr char NO_VERSION[] = "no_version";

class IWebComponentContext {
public:
    virtual ~IWebComponentContext() = default;

    // Of its folder in the persistent data.
    virtual std::string DirectoryName() const = 0;
    // The version that the configuration asks for.
    virtual WebBundleInfo GetBundleInfo() const = 0;
    // The copy that ships with the app.
    virtual std::optional<AssetInfo> GetStreamingAssetInfoToUpdateFrom() const { return std::nullopt; }
    // Whether this installed version may be shown while a newer one is fetched.
    virtual bool IsSupportedVersion(const std::string& version) const = 0;

    // Gets the version as soon as the bundle may be shown, which can be long before its update ends.
    const engine::Completion<std::string> Source;
    // What was installed when the preparation began.
    std::optional<ZipDataManifest> LocalManifest;
};

using WebComponentContext = std::shared_ptr<IWebComponentContext>;

}
