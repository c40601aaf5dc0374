// Brings the content that ships with the app into the persistent data, so that the first start needs no network.
#pragma once
#include "app/loop/ILocalAssets.h"
#include "app/webcontent/VersionNumber.h"
#include "engine/base/Names.h"
#include "engine/flow/Event.h"
#include "engine/flow/TaskLock.h"
#include "engine/flow/WorkGroup.h"

namespace app {

NAMED_ENUM(AssetsHandleState, None, Handling, Success, Error);

class LocalAssetsHandler : public ILocalAssets, public engine::Owner {
public:
    // The host of the packaged pictures that no protocol names.
    static constexpr char assetsCdnRoot[] = "https://assets.example.test";

    using Text = const std::string&;
    using OnProgress = std::function<void(Text folder, float fraction)>;

    static constexpr char GameWrapperFolderName[] = "game-wrapper";

    LocalAssetsHandler();
    ~LocalAssetsHandler() { EndAll(); }

    // Whether it succeeded, and the folder; after each attempt to unpack an archive.
    engine::Event<bool, Text> OnUnzipComplete;
    // Of TryUnzipGame, with the game's id.
    engine::Event<Text> Start, Complete;
    engine::Event<Text, float> Progress;
    // HandleGamesArchives has unpacked some.
    engine::Event<> GamesUnpacked;

    std::vector<AssetInfo> GetAssetsForHandling() const override;
    AssetInfo WebGLGameWrapperAssetInfo() const override { return {GameWrapperFolderName, "", true}; }
    AssetInfo StaticDataGamesUrlsAssetInfo() const override { return {"json-storage-staticdatagamesurls", "", false}; }
    // Named after a content host, so only known once the configuration is.
    static AssetInfo CLOUD_SQUIDEX_ROOT_DIRECTORY();

    // One after another. A failure shows in the folder's state, and the list goes on.
    engine::Task<> HandleListAssets(std::vector<AssetInfo> assetInfos, OnProgress onProgress = {});
    AssetsHandleState GetStateFor(Text folderName) const;
    // Waits for Success or Error, also of a folder that nobody has asked for yet. True for Success.
    engine::Task<bool> Handled(std::string folderName);
    // Waits for the last of GetAssetsForHandling, whose names may have changed with the configuration since.
    engine::Task<> FirstListHandled();

    // Unpacks every packaged web game that is not installed.
    engine::Task<> HandleGamesArchives();
    // Whether the package has this version of a game that is not installed.
    static bool CanUnzipGame(Text gameId, const VersionNumber& configVersion);
    engine::Task<bool> TryUnzipGame(std::string gameId);
    static bool IsBuildInGame(Text gameId);

    // The version of the packaged copy; empty if it cannot be read.
    static std::string GetManifestFile(const AssetInfo& assetInfo);

private:
    engine::Task<> Handle(AssetInfo info, OnProgress onProgress);
    engine::Task<> HandleZipAsset(AssetInfo info, OnProgress onProgress);
    engine::Task<> HandleDirectoryAssets(AssetInfo info, OnProgress onProgress);

    std::map<std::string, AssetsHandleState> handledAssets;
    std::map<std::string, engine::TaskLock> locks; // by folder
    engine::WorkGroup workers;
};

}
