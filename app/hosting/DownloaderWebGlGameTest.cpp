/*
 * Runs the downloader, the launch helpers and the pack manager against a test server that can
 * refuse, stall or stop. The WebGames fixture publishes bundles, puts them into the global game
 * configuration and lets a test wait until a game's status is settled. The tests then check three
 * things together: the version or files that came out, the status a tile would show, and how many
 * requests the server saw. Several go on to a second round, with a newer version or a new manager
 * over the same storage, to show what outlives a failure or a restart.
 */
#include "app/hosting/DownloaderWebGlGame.h"
#include "app/content/UrlProtocols.h"
#include "app/hosting/AddressablesManager.h"
#include "app/hosting/GameHelper.h"
#include "app/hosting/WebGLGameStatuses.h"
#include "app/hosting/webgames/WebGlGameConfigLoader.h"
#include "app/webcontent/testing/TestWebContent.h"

using namespace engine;
using namespace app;
using namespace testing;

namespace {

// The configuration is global, so the destructor puts an empty one back; otherwise the games of
// one test would still be listed in the next.
struct WebGames : TestWebContent {
    ~WebGames() override { WebGlGameConfigLoader::Config = std::make_shared<GameConfig>(); }

    // Publishes a bundle for each id and replaces the whole configuration, so a game left out of a
    // later call is no longer offered. Calling it again with the same versions still counts as a
    // fresh list.
    void Offer(const TestFiles& versionsById) {
        GameConfig config;
        for (const auto& [id, version] : versionsById) {
            const WebBundleInfo info = Publish(TestBundle(id, version, {{"index.html", id}}));
            config.Games.push_back({.Id = id, .Build = Build{.Version = version, .ProtocolUrl = info.Zip, .ZipSize = 1}});
        }
        WebGlGameConfigLoader::Config = std::make_shared<GameConfig>(config);
    }
    WebGlGameStatus StatusOf(const std::string& id) { return statuses.GetStatusesDict().at(id); }
    // For games that have a status: the lookup in StatusOf has no answer for others.
    bool Settled(const std::string& id) {
        return scene.WaitUntil([&] { return !StatusOf(id).Downloading; });
    }

    // Declared before the downloader, which keeps a reference to it and must be destroyed first.
    WebGLGameStatuses statuses{content->client, *web};
    DownloaderWebGlGame downloader{*web, statuses};
};

// The request for "a" hangs, which holds up the whole queue. The second "a" is dropped because the
// first is still queued, and "bad" and "unknown" have no status to begin with. Once "a" is let go,
// "b" fails with 404, and "c" still gets its turn.
TEST_F(WebGames, DownloadOneAfterAnotherAndEveryEndSettlesTheStatus) {
    Offer({{"a", "1.0"}, {"b", "1.0"}, {"c", "1.0"}, {"bad", "soon"}});
    server.Misbehave("/a/1.0.zip", {.never = true});
    server.Misbehave("/b/1.0.zip", {.status = 404});
    for (const char* id : {"a", "b", "bad", "c", "a", "unknown"}) downloader.DownloadIfNotCached(id);
    ASSERT_TRUE(scene.WaitUntil([&] { return server.Count("/a/1.0.zip"); }));
    scene.Play(1);
    // One request after a second of play shows that "b" and "c" wait for "a" instead of loading
    // beside it.
    EXPECT_EQ(server.Count(), 1);
    // Three of the four offered games have a status; "bad" is missing, as "soon" is no version.
    // Those that merely wait are shown as downloading too.
    EXPECT_THAT(statuses.GetStatusesDict(), AllOf(SizeIs(3), Each(Pair(_, Field(&WebGlGameStatus::Downloading, true)))));

    server.Behave("/a/*");
    ASSERT_TRUE(Settled("c"));
    EXPECT_EQ(StatusOf("a"), (WebGlGameStatus{.NewVersion = "1.0", .CurrentVersion = "1.0"}));
    // Nothing of "b" is installed, so after the failure it still needs its download. Compare the
    // test below where an older version is there to run.
    EXPECT_EQ(StatusOf("b"), (WebGlGameStatus{.NewVersion = "1.0", .ForceUpgradeNeeded = true}));
    EXPECT_EQ(server.Count("/a/1.0.zip"), 1);
}

TEST_F(WebGames, ALaunchWaitsForTheGameAndLeavesNoTileDownloading) {
    Offer({{"a", "1.0"}, {"b", "1.0"}});
    server.Misbehave("/b/*", {.status = 404});
    bool shown = false;
    statuses.Changed.Subscribe(*scene.scope,
                               [&](const std::string&, const WebGlGameStatus& status) { shown |= status.Downloading; });
    EXPECT_EQ(ToText(scene.Await(downloader.PrepareGameBundleForLaunch("a"))), "1.0");
    EXPECT_FALSE(scene.Await(downloader.PrepareGameBundleForLaunch("b")));
    // The tile did show a download in between, so the check that follows is not met just because
    // the status never changed.
    EXPECT_TRUE(shown);
    EXPECT_FALSE(StatusOf("a").Downloading || StatusOf("b").Downloading);
    // With the version already there the task is done on return, without a turn of the scene.
    EXPECT_TRUE(downloader.PrepareGameBundleForLaunch("a").Done());

    Offer({{"a", "1.1"}});
    server.ForgetRequests();
    EXPECT_EQ(ToText(scene.Await(downloader.PrepareGameBundleForLaunch("a", true))), "1.0") << "offline, what is installed runs";
    EXPECT_EQ(server.Count(), 0);
    // The offline launch ran 1.0 but did not settle for it: the update to 1.1 is still due, and
    // the next launch online fetches it.
    EXPECT_TRUE(StatusOf("a").ForceUpgradeNeeded);
    EXPECT_EQ(ToText(scene.Await(downloader.PrepareGameBundleForLaunch("a"))), "1.1");
    EXPECT_EQ(StatusOf("a").CurrentVersion, "1.1");
}

TEST_F(WebGames, WhatIsInstalledRunsWhereTheServerRefusesTheNewerVersion) {
    Offer({{"a", "1.0"}});
    scene.Await(downloader.PrepareGameBundleForLaunch("a"));
    Offer({{"a", "1.1"}});
    EXPECT_TRUE(StatusOf("a").ForceUpgradeNeeded);
    server.Misbehave("/a/*", {.status = 503});
    downloader.DownloadIfNotCached("a");
    ASSERT_TRUE(Settled("a"));
    // The new version is known and could not be had, so the status names both versions but no
    // longer demands the upgrade.
    EXPECT_EQ(StatusOf("a"), (WebGlGameStatus{.NewVersion = "1.1", .CurrentVersion = "1.0"}));
    server.ForgetRequests();
    // This launch is not offline. It gets 1.0 without a request because the failed update lets the
    // game run as installed.
    EXPECT_EQ(ToText(scene.Await(downloader.PrepareGameBundleForLaunch("a"))), "1.0");
    EXPECT_EQ(server.Count(), 0);

    server.Behave();
    Offer({{"a", "1.1"}}); // as each start does
    EXPECT_TRUE(StatusOf("a").ForceUpgradeNeeded);
}

TEST_F(WebGames, ALaunchPlacesTheDependenciesThatAKillLeftOut) {
    Offer({{"a", "1.0"}});
    server.Serve("/font.ttf", "font");
    const Dependencies needs{{{"font.ttf", server.Url("/font.ttf")}}};
    // Lays down an installed 1.0 whose manifest names font.ttf, without the font itself. The
    // version matches the offered one, so the launch must look at the dependencies too and not
    // stop at the version.
    PutFiles(Persistent() / "a", TestBundle("a", "1.0", {{"index.html", "a"}}, needs));
    EXPECT_TRUE(scene.Await(downloader.PrepareGameBundleForLaunch("a")));
    EXPECT_EQ(FilesIn(Persistent() / "a")["font.ttf"], "font");
}

TEST_F(WebGames, TheListLosesItsHostileEntriesAndOutlivesABadFile) {
    UrlProtocols::SetProtocols(ProtocolMap{{"lists", server.Url()}});
    server.Serve("/good",
                 R"({"games": [{"id": "../x"}, {"id": "/etc"}, {"id": ""}, null, {"id": "kite", "orientation": "Horizontal"}]})");
    server.Serve("/bad", "<html>");
    // The order matters: the good list comes first, and after the unreadable and the missing one
    // "kite" must still be there from it.
    for (const char* list : {"good", "bad", "missing"}) {
        scene.Await(WebGlGameConfigLoader::Load(&*content, std::string("/fresh-cache/lists/") + list));
        EXPECT_THAT(WebGlGameConfigLoader::Config->Games, ElementsAre(Field(&GameData::Id, "kite"))) << list;
    }
    // The orientation is compared exactly, so "Horizontal" with a capital does not count. "memory"
    // is not in the list of web games and is therefore taken as horizontal.
    EXPECT_FALSE(GameHelper::IsWebGlGameHorizontal("kite"));
    EXPECT_TRUE(GameHelper::IsWebGlGameHorizontal("memory"));
}

TEST(GameHelper, ReadsOddLaunchParametersAsFarAsTheyGo) {
    const auto with = [](const char* params) { return *Json::Parse(Format(R"({{"params": {0}}})", params)); };
    const Json usual = with(R"([{"name": "gameIdIdentifyer", "value": {"text": "a"}}, {"name": " TYPE ", "text": "x"}, 3,
        {"name": "gameIdIdentifyer", "value": "{\"text\": \"b\"}"}, {"name": "type", "value": {"text": "y"}},
        {"name": "gyroscope", "value": {"text": "ON"}}, {"name": "gyroscope", "value": {"text": "off"}}])");
    // Both forms of the value count: an object, and a text that holds one. "g" becomes "g_a" and
    // then "g_a_b", and the bare 3 in the list is passed over.
    EXPECT_EQ(GameHelper::TryModifyGameId("g", usual), "g_a_b");
    // " TYPE " matches as well and gives "x" first; the later "type" replaces it with "y".
    EXPECT_EQ(GameParamsUtils::TryGetGameType(usual), "y");
    // Here the first entry decides, so the later "off" changes nothing.
    EXPECT_TRUE(GameParamsUtils::NeedsGyroscope(usual));
    // No parameters at all, a number in place of the list, and a type with two texts, of which
    // neither is taken.
    for (const Json& odd : {Json(), with("7"), with(R"([{"name": "type", "text": "x", "value": {"text": "y"}}])")}) {
        EXPECT_EQ(GameHelper::TryModifyGameId("g", odd), "g");
        EXPECT_EQ(GameParamsUtils::TryGetGameType(odd), "");
    }
}

TEST_F(WebGames, APackIsCheckedAndIsStillThereOffline) {
    const std::string pack = TestArchiveOf({{"IslandScene.json", "{}"}}), island = "island-cindral-game";
    // The entry describes the archive with "{}", while the server at first hands out another one
    // with "[]", so the first download must fail its check.
    Json entry = ToJson(FileDescriptor::Of(pack));
    entry.Set("url", server.Url("/pack.zip"));
    server.Serve("/catalog.json", Json(Json::Members{{"IslandScene", entry}}).Compact());
    server.Serve("/pack.zip", TestArchiveOf({{"IslandScene.json", "[]"}}));
    AddressablesManager packs(*content, network.ConnectionStatusManager());
    WebGlGameStatus shown;
    packs.StatusChanged.Subscribe(packs, [&](const std::string&, const WebGlGameStatus& status) { shown = status; });

    server.Misbehave("/catalog.json", {.status = 503, .times = 1});
    // One address is unusable and the other is refused once, yet the answer is true: start-up does
    // not depend on the catalogs.
    EXPECT_TRUE(scene.Await(packs.LoadCatalogs({"no url", server.Url("/catalog.json")})));
    EXPECT_EQ(packs.GetAdressablesGameStatuses()[island], WebGlGameStatus::GetAddressablesNotAvailableStatus());
    scene.Await(packs.CheckCatalogsAsync());
    EXPECT_EQ(shown, WebGlGameStatus::GetNeedForceUpgradeStatus()) << "the tile hears of it";
    // "cats_3" has a scene in the app but no entry in this catalog, so it stays unavailable after
    // the fetch.
    EXPECT_EQ(packs.GetAdressablesGameStatuses()["cats_3"], WebGlGameStatus::GetAddressablesNotAvailableStatus());
    scene.Await(packs.DownloadAssets(island));
    EXPECT_EQ(shown, WebGlGameStatus::GetNeedForceUpgradeStatus());
    server.Serve("/pack.zip", pack);
    scene.Await(packs.DownloadAssets(island));
    EXPECT_EQ(shown, WebGlGameStatus::GetUprgadeNotNeedStatus("0.0.0"));

    server.Stop();
    // A second manager over the same storage stands for the next start. With the server stopped,
    // both the catalog and the pack must come from the device.
    AddressablesManager nextStart(*content, network.ConnectionStatusManager());
    scene.Await(nextStart.LoadCatalogs({server.Url("/catalog.json")}));
    EXPECT_THAT(FilesIn(nextStart.FolderOf(island).value_or("")), ElementsAre(Pair("IslandScene.json", "{}")));
    nextStart.ClearCache();
    EXPECT_EQ(nextStart.IsNeedDownload(island), true);
    EXPECT_TRUE(nextStart.FolderOf(island)) << "it serves until the next is there";

    ASSERT_TRUE(server.Start());
    server.Misbehave("/pack.zip", {.status = 503});
    EXPECT_TRUE(nextStart.StatusOf(island).ForceUpgradeNeeded);
    scene.Await(nextStart.DownloadAssets(island));
    // The refused download leaves the old pack in use, so the status stops asking for an upgrade.
    EXPECT_EQ(nextStart.StatusOf(island), WebGlGameStatus::GetUprgadeNotNeedStatus("0.0.0"));
    AddressablesManager withoutLists(*content, network.ConnectionStatusManager());
    // No catalog was loaded here; an installed pack is enough to count as ready.
    EXPECT_EQ(withoutLists.StatusOf(island), WebGlGameStatus::GetUprgadeNotNeedStatus("0.0.0"));
}

TEST_F(WebGames, AFaultThatEndsTheLoadingOfPackListsIsReportedAndStopsNoStart) {
    server.Serve("/catalog.json", "{}");
    AddressablesManager packs(*content, network.ConnectionStatusManager());
    std::string error;
    // The subscriber throws in the middle of the loading. The wait must still end with true, and
    // the message must reach the error event.
    packs.OnCatalogLoaded.Subscribe(packs, [](const std::string&) { throw std::runtime_error("out of paper"); });
    packs.OnLoadCatalogsError.Subscribe(packs, [&](const std::string& text) { error = text; });
    EXPECT_TRUE(scene.Await(packs.LoadCatalogs({server.Url("/catalog.json")})));
    EXPECT_THAT(error, HasSubstr("with message: out of paper"));
}

}
