// Decides how a bundle is brought up to date. It changes nothing.
#pragma once
#include "app/webcontent/ZipDataManifest.h"
#include "engine/base/Names.h"
#include <functional>

namespace app {

struct WebBundleInfo;

NAMED_ENUM(UpgradeStrategy, UseLocal, ForceUpdate, BackgroundUpdate, UnzipAndRun, FileByFile, UpdateFromStreamingAssets);

namespace BundleUpdateStrategy {

// The packaged version is asked for only if it matters; a bundle without a packaged copy passes none.
UpgradeStrategy CalculateUpgradeStrategy(const std::optional<ZipDataManifest>& localManifest, const WebBundleInfo& info,
                                         const std::function<bool(const std::string&)>& isSupportedVersion,
                                         const std::function<std::string()>& getStreamingAssetsVersion, bool latestArchiveExist,
                                         bool fileByFileDirectoryExist);

// The same major and minor number.
bool IsSupportedVersion(const std::string& bundleName, const std::string& currentVersion, const std::string& latestVersion);

}

}
