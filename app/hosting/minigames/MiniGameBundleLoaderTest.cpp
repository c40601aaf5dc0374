/*
 * Takes the loader through one failed and one successful load against a local server. The file
 * served is at first plain text under an archive's name, and is then replaced by a real archive.
 * The test never calls Reload itself: it waits for the phase to leave Failed, which is the
 * controller's work, and then for Loaded.
 */
#include "app/hosting/minigames/MiniGameBundleLoader.h"
#include "app/config/ClientConfig.h"
#include "app/content/ContentStore.h"
#include "app/content/testing/TestArchive.h"
#include "app/sound/bundles/BundleLoaderController.h"
#include "devserver/DevServer.h"
#include "engine/TestScene.h"

using namespace engine;
using namespace app;

TEST(MiniGameBundleLoader, ABrokenBundleIsFetchedAgainAndThenUnpacked) {
    TestScene game;
    // Load looks the controller up through Instance() and carries on without one, so it has to
    // exist before the first failure for a second try to follow.
    game.Make<BundleLoaderController>();
    const TemporaryFolder host;
    devserver::DevServer server(host.Path());
    ASSERT_TRUE(WriteFile(host / "match.zip", "no archive"));
    FileNameConfig listed;
    listed.Name = "match";
    listed.Url = server.Url("/match.zip");
    // The list holds only "match", while Math asks for "funnyMath".
    EXPECT_FALSE(MiniGameFileNameHelper::FilterFileNameByType({listed}, MiniGameType::Math, {}));

    ContentStore content;
    MiniGameBundleLoader loader(content, nullptr);
    int failures = 0, completions = 0;
    const Subscription watching = MiniGameBundleLoader::OnDownloadFailed.Subscribe([&] { ++failures; });
    loader.DownloadBundle(MiniGameFileNameHelper::FilterFileNameByType({listed}, MiniGameType::Fishes, {}).value(),
                          [&] { ++completions; });
    ASSERT_TRUE(game.WaitUntil([&] { return loader.Phase() == LoadingPhase::Failed; }));
    std::filesystem::remove(host / "match.zip");
    PackTestArchive(host / "match.zip", {{"match.json", "{}"}});
    ASSERT_TRUE(game.PlayUntil([&] { return loader.Phase() != LoadingPhase::Failed; }));
    ASSERT_TRUE(game.WaitUntil([&] { return loader.Phase() == LoadingPhase::Loaded; }));
    // The first try adds one failure and no completion, the second one completion and no failure.
    EXPECT_EQ(std::pair(failures, completions), std::pair(1, 1));
    EXPECT_EQ(ReadFile(loader.Folder() / "match.json").Or(""), "{}");
    EXPECT_FALSE(BundleLoaderController::Instance()->IsHaveFailedLoaders());
}
