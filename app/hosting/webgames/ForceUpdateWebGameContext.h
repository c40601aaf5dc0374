// A web game as a bundle. An older version of a game is never shown while the newer one is fetched.
#pragma once
#include "app/webcontent/IWebComponentContext.h"
#include "app/webcontent/VersionNumber.h"

namespace app {

class ForceUpdateWebGameContext : public IWebComponentContext {
public:
    // Fails if the game is not configured, or has no build with a version that can be read.
    static engine::Result<std::shared_ptr<ForceUpdateWebGameContext>> Of(const std::string& gameId);

    ForceUpdateWebGameContext(WebBundleInfo info, VersionNumber version)
        : ConfigVersion(std::move(version)), info(std::move(info)) {}

    std::string DirectoryName() const override { return *info.Name; }
    WebBundleInfo GetBundleInfo() const override { return info; }
    bool IsSupportedVersion(const std::string&) const override { return false; }

    const VersionNumber ConfigVersion;

private:
    const WebBundleInfo info;
};

}
