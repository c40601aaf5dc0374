// One attempt to fetch the configured version of a bundle, and to install what has been fetched.
//
// Nothing is written into the installed folder: its successor is put together beside it and takes its place in one move.
// So the app may be killed at any moment, and what was fetched is found again at the next start.
#pragma once
#include "app/webcontent/BundleFolders.h"
#include "app/webcontent/IWebComponentContext.h"
#include "app/webcontent/WebComponentUpdateAnalytic.h"
#include "engine/flow/WorkGroup.h"

namespace app {

class ContentStore;
struct FetchFilesData;

// With the name that the installed manifest gives the bundle. Only an update file by file raises them.
struct BundleUpdateEvents {
    engine::Event<const std::string&> Start, Complete;
    engine::Event<const std::string&, float> Progress;
};

// Its tasks end with it.
class BundleUpgrade : public engine::Owner {
public:
    struct Tools {
        ContentStore& content;
        engine::WorkGroup& workers;
        const BundleUpdateEvents& events;
    };

    BundleUpgrade(Tools tools, const IWebComponentContext& context, BundleFolders folders, UpgradeStrategy strategy);
    ~BundleUpgrade() { EndAll(); }

    // Downloads the changed files, or the archive. `Archive` says that this was tried; TryUnzip finds out whether it came.
    engine::Task<UpgradeMode> TryDoUpgrade();
    // Each uses up what was downloaded, whether it succeeds or not.
    engine::Task<bool> TryUnzip();
    engine::Task<bool> FileByFileUpgrade();
    // Puts the installed manifest's dependencies into the bundle.
    engine::Task<bool> RunDependencyRezolve();
    bool LacksDependencies() const;

private:
    // For what no hash vouches for, the manifest and the dependencies: nobody on the way may be able to replace it.
    static bool IsTrustworthy(const std::string& rawUrl);

    engine::Task<std::optional<ZipDataManifest>> TryLoadLatestManifestAsync();
    engine::Task<UpgradeMode> DownloadChanges(FetchFilesData changes);
    engine::Task<bool> DownloadFiles(FileList files, float progressFrom);
    engine::Task<UpgradeMode> DownloadArchive(std::string reason);
    engine::Task<engine::Result<>> UpdatedByArchiveAsync();
    engine::Task<bool> DownloadWithRetries(std::string rawUrl, std::filesystem::path target, std::int64_t largest);
    engine::Task<bool> DownloadOrThrow(std::string rawUrl, std::filesystem::path target, std::int64_t largest);
    engine::Task<engine::Result<>> Download(std::string rawUrl, std::filesystem::path target, std::int64_t largest);
    engine::Task<bool> ApplyStagedFiles();
    engine::Result<> MoveNextIn(engine::Result<> assembled) const;

    const Tools tools;
    const WebBundleInfo info;
    const std::optional<ZipDataManifest> installed;
    const BundleFolders folders;
    const WebComponentUpdateAnalytic analytic;
};

}
