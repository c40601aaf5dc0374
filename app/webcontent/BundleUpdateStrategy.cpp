/*
 * Chooses how a bundle gets to the configured version, from what already lies on the device. The
 * tests run in order of priority and the first that fits wins, so moving one changes the outcome
 * for bundles that fit several. Each choice is logged with its reason. No state is kept, and the
 * costlier question of the packaged version is left to a callback.
 */
#include "app/webcontent/BundleUpdateStrategy.h"
#include "app/config/WebBundleInfo.h"
#include "app/webcontent/VersionNumber.h"
#include "common/log/Checks.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app::BundleUpdateStrategy {

namespace {

// Empty and unreadable texts both end as no value, each with its own warning. The role serves only
// to name the text in the first of them.
std::optional<VersionNumber> Read(const std::string& bundleName, const std::string& role, const std::string& text) {
    if (CheckWarning(text.empty(), Format("bundleName = {0}. {1} is null or empty string", bundleName, role)))
        return std::nullopt;
    const auto version = VersionNumber::Parse(text);
    if (!version)
        DebugTarv::LogWarningFormat(
            DebugTag::Client, "[BundleUpdateStrategy.IsSupportedVersion] bundleName = {0}. can not parse {1} to typeof Version",
            bundleName, text);
    return version;
}

}

UpgradeStrategy CalculateUpgradeStrategy(const std::optional<ZipDataManifest>& localManifest, const WebBundleInfo& info,
                                         const std::function<bool(const std::string&)>& isSupportedVersion,
                                         const std::function<std::string()>& getStreamingAssetsVersion, bool latestArchiveExist,
                                         bool fileByFileDirectoryExist) {
    using enum UpgradeStrategy;
    const auto use = [&](UpgradeStrategy strategy, const std::string& reason) {
        DebugTarv::Log(DebugTag::Client,
                       Format("[BundleUpdateStrategy.CalculateUpgradeStrategy] Bundle Name = {0}. {1}. Use UpgradeStrategy.{2}",
                              info.Name.value_or("empty_bundleName"), reason, strategy));
        return strategy;
    };
    // This comes before the look at the manifest, so a downloaded archive is used even when
    // nothing is installed yet.
    if (latestArchiveExist) return use(UnzipAndRun, "Latest archive exist");
    if (!localManifest) return use(ForceUpdate, "Parameter localManifest is null");

    const std::string local = localManifest->Version, wanted = info.Version.value_or("");
    // Versions are compared as text here, so "1.4" and "1.4.0" would count as different. A version
    // missing in the configuration is treated as an empty text.
    if (local == wanted) return use(UseLocal, Format("localManifest.Version {0} is equals config.Version {1}", local, wanted));
    if (fileByFileDirectoryExist) return use(FileByFile, "Exist directory of latest version");
    // The callback stands last, so it runs only when the other conditions hold. An empty wanted
    // version is ruled out first, as it would equal a packaged version that came back empty.
    if (!info.IsGame && getStreamingAssetsVersion && !wanted.empty() && getStreamingAssetsVersion() == wanted)
        return use(UpdateFromStreamingAssets,
                   Format("config.Version={0}, localManifest.Version={1}, streamingAssetsVersion={0}", wanted, local));
    // By now the installed version is known to differ and nothing fetched is at hand. What remains
    // is whether the old copy will do in the meantime.
    if (isSupportedVersion(local))
        return use(BackgroundUpdate,
                   Format("localManifest.Version {0} is in Supported versions. config.Version {1}", local, wanted));
    return use(ForceUpdate, "Other cases");
}

// With 1.4.2 installed, 1.4.9 gives true and 1.5.0 gives false. If either text can't be read the
// answer is false, and the latest version is not even read when the current one fails.
bool IsSupportedVersion(const std::string& bundleName, const std::string& currentVersion, const std::string& latestVersion) {
    const auto current = Read(bundleName, "currentVersion", currentVersion);
    const auto latest = current ? Read(bundleName, "latestVersion", latestVersion) : std::nullopt;
    return latest && current->parts[0] == latest->parts[0] && current->parts[1] == latest->parts[1];
}

}
