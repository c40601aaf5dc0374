// Keeps web bundles current: decides what a bundle needs before it is shown, and has that done (see docs/hosting.md).
#pragma once
#include "app/webcontent/BundleUpgrade.h"
#include "engine/flow/TaskLock.h"

namespace app {

class WebComponentContentManager : public engine::Owner, public BundleUpdateEvents {
public:
    explicit WebComponentContentManager(ContentStore& content);
    ~WebComponentContentManager() { EndAll(); }

    // Completes the context's source, whatever happens; the task also covers an update that goes on in the background.
    // A bundle has one upgrade at a time: a second preparation waits for the first, unless the installed copy will do.
    engine::Task<> PrepareToShow(WebComponentContext context, bool calculateUpdateStrategy, bool convertBackgroundToForce);
    // Also reads the installed manifest into the context.
    static UpgradeStrategy PreCalculateUpgradeStrategy(IWebComponentContext& context, bool calculateUpdateStrategy = true,
                                                       bool convertBackgroundToForce = false);
    // Of the installed copy.
    static std::optional<ZipDataManifest> LoadCachedManifest(const std::string& directoryName);
    // Whether each file is there; it does not look into them.
    static bool VerifyContentByManifest(const std::optional<ZipDataManifest>& manifest, const std::filesystem::path& dir);

private:
    engine::Task<> ApplyStrategy(UpgradeStrategy strategy, WebComponentContext context, BundleFolders folders);
    engine::Task<bool> ForceUpdate(WebComponentContext context, BundleFolders folders);

    engine::WorkGroup workers;
    const BundleUpgrade::Tools tools;
    std::map<std::string, engine::TaskLock> upgrades; // by folder
};

}
