/*
 * Puts packaged assets and game archives in front of the handler and checks what ends up in the
 * persistent data. One test runs on the real package; the others fill a package folder of their
 * own. Each test hands a list to the handler, waits in the scene, then compares states and files.
 * The configuration of packaged games is shared static state, so a test that needs it sets it
 * before asking about a game.
 */
#include "app/config/ClientLatestData.h"
#include "app/config/ConfigService.h"
#include "app/config/StreamingAssetsGamesLatestData.h"
#include "app/content/UrlProtocols.h"
#include "app/records/AppIdentity.h"
#include "app/webcontent/Package.h"
#include "app/webcontent/testing/TestWebContent.h"

using namespace engine;
using namespace app;
using namespace testing;
using enum AssetsHandleState;

namespace {

using LocalAssets = TestWebContent;

TEST_F(LocalAssets, TheBuildPackagesAllThatStartUpAsksFor) {
    common::ApplicationUtils::SetStreamingAssetsPath(PackageFolder());
    common::ApplicationUtils::SetVersion(AppIdentity::Instance().Version);
    ConfigService config(Language::Eng);
    ASSERT_TRUE(config.GenerateDefault());
    UrlProtocols::SetProtocols(config.Config()->Client.Protocols);

    LocalAssetsHandler& assets = web->localAssets;
    std::vector<AssetInfo> all = assets.GetAssetsForHandling();
    // The wrapper and the games' data are added by hand, so that one run covers them together with
    // the handler's own list.
    all.insert(all.end(), {assets.WebGLGameWrapperAssetInfo(), assets.StaticDataGamesUrlsAssetInfo()});
    scene.Await(assets.HandleListAssets(all));
    for (const AssetInfo& asset : all) {
        EXPECT_EQ(assets.GetStateFor(asset.AssetFolderName), Success) << asset.AssetFolderName;
        const auto manifest = WebComponentContentManager::LoadCachedManifest(asset.AssetFolderName);
        EXPECT_TRUE(WebComponentContentManager::VerifyContentByManifest(manifest, asset.DownloadedFolderPath()));
    }
    scene.Await(StreamingAssetsGamesLatestData::Load());
    EXPECT_TRUE(StreamingAssetsGamesLatestData::Config);
}

TEST_F(LocalAssets, AFailureLeavesNothingAndTheListGoesOn) {
    // The second name climbs out of the target folder. The entry "a" in front of it is good, yet
    // must not remain either.
    const std::string halfGood = TestArchiveOf({{"a", "fine"}, {"z/../../b", "outside"}});
    PutFiles(package.Path(), {{"broken.zip", halfGood}});
    PutFiles(package / "video", TestBundle("video", "1.0", {{"kept", "packaged"}, {"deep/new", "packaged"}}));
    // Only the file is there, without a manifest, so nothing shows that a package has brought it,
    // and it has to stay.
    PutFiles(Persistent(), {{"video/kept", "mine"}});

    LocalAssetsHandler& assets = web->localAssets;
    // The good folder comes last, to show that three failures before it don't end the list.
    scene.Await(assets.HandleListAssets({{"broken", "", true}, {"missing", "", true}, {"..", "", false}, {"video", "", false}}));
    for (const char* folder : {"broken", "missing", ".."})
        EXPECT_EQ(assets.GetStateFor(folder), AssetsHandleState::Error) << folder;
    EXPECT_EQ(assets.GetStateFor("video"), Success);
    EXPECT_THAT(FilesIn(Persistent()),
                ElementsAre(Pair("video/deep/new", "packaged"), Pair("video/kept", "mine"), Key("video/manifest.json")));
}

TEST_F(LocalAssets, AnEarlierBuildsFilesFollowThePackageAndAServersStay) {
    const auto startsWith = [&](const TestFiles& packaged) {
        PutFiles(package / "video", TestBundle("video", "1.0", packaged));
        scene.Await(web->localAssets.HandleListAssets({{"video", "", false}}));
    };
    startsWith({{"changed", "old"}, {"gone", "old"}, {"served", "old"}, {"same", "old"}});
    // The file now differs from what the first manifest says of it, which marks it as not the
    // package's own.
    PutFiles(Persistent(), {{"video/served", "from a server"}});
    // The second round starts with an unchanged package and must change nothing. "gone" is no
    // longer listed, but it is left alone.
    for (int start = 0; start < 2; ++start) startsWith({{"changed", "new"}, {"served", "new"}, {"same", "old"}, {"more", "new"}});
    EXPECT_THAT(FilesIn(Persistent()),
                ElementsAre(Pair("video/changed", "new"), Pair("video/gone", "old"), Key("video/manifest.json"),
                            Pair("video/more", "new"), Pair("video/same", "old"), Pair("video/served", "from a server")));
    // Works only if the earlier round has also replaced the manifest: "changed" must be known
    // there as "new".
    startsWith({{"changed", "newest"}});
    EXPECT_EQ(FilesIn(Persistent())["video/changed"], "newest");
}

TEST_F(LocalAssets, UnpacksAPackagedGameOnlyInTheVersionAskedFor) {
    StreamingAssetsGamesLatestData::Config = std::make_shared<StreamingAssetsGamesConfig>(StreamingAssetsGamesConfig{
        .GamesData = {{.GameId = "dots", .Version = "1.0.0"}, {.GameId = "lost", .Version = "1.0.0"}}});
    PutFiles(package.Path(), {{"games-storage/dots.zip", TestArchiveOf(TestBundle("dots", "1.0.0", {}))}});
    LocalAssetsHandler& assets = web->localAssets;
    // The version 1.0 has two parts and is not equal to 1.0.0.
    EXPECT_FALSE(assets.CanUnzipGame("dots", {{1, 0}}));
    EXPECT_TRUE(assets.CanUnzipGame("dots", {{1, 0, 0}}));
    // "lost" is in the configuration, but no archive for it has been put into the package.
    EXPECT_FALSE(scene.Await(assets.TryUnzipGame("lost")));

    // Not awaited yet, so that the request for "dots" comes while the whole list is being handled.
    // Both have to finish.
    const auto all = assets.HandleGamesArchives();
    EXPECT_TRUE(scene.Await(assets.TryUnzipGame("dots")));
    scene.Await(all);
    EXPECT_FALSE(assets.CanUnzipGame("dots", {{1, 0, 0}}));
}

}
