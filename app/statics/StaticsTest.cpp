/*
 * Tests the loaders and caches of static content against a local server, in a scene with a data
 * folder of its own. Most of them change what the server offers between two requests, or count the
 * requests, to tell a cached answer from a fetched one.
 */
#include "app/config/UrlData.h"
#include "app/content/ContentStore.h"
#include "app/content/UrlProtocols.h"
#include "app/content/testing/TestArchive.h"
#include "app/data/testing/TestDataFolder.h"
#include "app/statics/CachedStaticDataHelper.h"
#include "app/statics/CachedWebDownloadClient.h"
#include "app/statics/ResourcesDownloadManager.h"
#include "app/statics/StaticContentLoader.h"
#include "devserver/DevServer.h"
#include "engine/TestScene.h"
#include "kit/WebDownloader.h"

using namespace app;
using namespace engine;

namespace {

struct Statics : testing::Test {
    // The members are built before this body runs, so the server already has its address.
    Statics() { UrlProtocols::SetProtocols(ProtocolMap{{"json-storage", server.Url()}}); }
    // The addresses are static and would otherwise reach into the next test.
    ~Statics() override { UrlData::Urls.reset(); }

    // Declared first and so destroyed last, after all that may still use its files.
    TestDataFolder data;
    TestScene game;
    devserver::DevServer server;
    ContentStore content;
};

}

TEST_F(Statics, AConfigurationIsFetchedOnceTheAddressesAreKnownAndKeptForEachLanguage) {
    Language language = Language::Rus;
    StaticContentLoader loader(content.downloader, [&] { return language; });
    int loaded = 0;
    loader.Load([&](bool success) { loaded += success; });
    // The load is still waiting for the addresses, so no key is handled yet.
    EXPECT_FALSE(game.Await(loader.GetConfig("math")));

    // "math" is known and has an address, "video" has an address but is no known key, and
    // "reading" is known but has no address here. Only the first may be handled.
    UrlData::Urls = std::make_shared<Urls>(
        *FromJsonText<Urls>(R"({"StaticDataGamesUrls": {"math": "json-storage://a/math.json", "video": "json-storage://a/v"}})"));
    UrlData::UrlDataLoaded.Raise();
    loader.Load([&](bool success) { loaded += success; });
    // One call came from the waiting callback when the event was raised, the other at once from
    // the second Load.
    EXPECT_EQ(loaded, 2);
    EXPECT_FALSE(loader.IsHandlingType("video"));
    EXPECT_FALSE(loader.IsHandlingType("reading"));

    // The broken document must be deleted from the cache, or the good one served next would not be
    // fetched.
    server.Serve("/a/math.json", "{ broken");
    EXPECT_FALSE(game.Await(loader.GetConfig("math")));
    server.Serve("/a/math.json", "1");
    EXPECT_EQ(game.Await(loader.GetConfig("math")), Json(1));
    server.Serve("/a/math.json", "2");
    // The server offers 2 by now, but the cached 1 is answered.
    EXPECT_EQ(game.Await(loader.GetConfig("math")), Json(1));
    language = Language::Eng;
    // The other language has its own cache path, still empty, so this one is fetched and gets the
    // 2.
    EXPECT_EQ(game.Await(loader.GetConfig("math")), Json(2));
}

TEST(Urls, WhatIsMissingIsBuiltIn) {
    // An absent map and a null one must both leave the built-in addresses in place.
    for (const char* text : {"{}", R"({"StaticDataGamesUrls": null})"}) {
        const Urls urls = *FromJsonText<Urls>(text);
        EXPECT_EQ(urls.StaticDataUrls.at("syntax"), "json-storage://staticdatagamesurls/syntax.json");
        EXPECT_TRUE(urls.LintaroLoggingWSUrl.ends_with("/logging/connect"));
    }
}

TEST_F(Statics, AGamesDownloadIsCachedAndAlwaysAnswers) {
    CachedWebDownloadClient client(content.downloader);
    server.Serve("/a.txt", "hello");
    // Two spellings of one address, which share a cache file: hence the single request counted
    // below.
    for (const char* url : {"json-storage://a.txt", "/cache/json-storage/a.txt"})
        EXPECT_EQ(game.Await(client.Download(url)), "hello");
    EXPECT_EQ(server.Count(), 1);
    // A file that the server lacks, unknown protocols and texts that are no address: each must end
    // in an empty answer.
    for (const char* url : {"json-storage://missing", "/cache/unknown/a.txt", "unknown://a.txt", "$nothing", ""})
        EXPECT_EQ(game.Await(client.Download(url)), std::nullopt) << url;
}

TEST_F(Statics, ALoginPageInAPicturesPlaceIsNotKept) {
    const auto client = std::make_shared<CachedWebDownloadClient>(content.downloader);
    kit::WebDownloader downloader(client);
    const auto loaded = [&] { return game.Await(downloader.DownloadAsync<Sprite>("json-storage://a.svg")).has_value(); };
    server.Serve("/a.svg", "<html>Log in to the hotel's network</html>");
    // The client alone does not look at what it fetched, so the page gets into the cache.
    EXPECT_TRUE(game.Await(client->Download("json-storage://a.svg"))); // cached by an earlier start
    server.Serve("/a.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="2" height="2"/>)");
    EXPECT_TRUE(loaded());
    EXPECT_TRUE(loaded());
    // One request for the page and one for the picture. The first load had to drop the cached page
    // and fetch anew; the second was served from the cache.
    EXPECT_EQ(server.Count(), 2);
}

TEST_F(Statics, ABundleIsSharedAndTriedAnewAfterAFailure) {
    ResourcesDownloadManager bundles(content.downloader);
    // This downloads well but cannot be unpacked, so both the archive and the failed task must
    // make way for the next try.
    server.Serve("/b.zip", "no archive");
    EXPECT_FALSE(game.Await(bundles.LoadResources(server.Url("/b.zip"))));

    PackTestArchive(data / "b.zip", {{"one.json", "1"}, {"two.json", "2"}});
    server.Serve("/b.zip", *ReadFile(data / "b.zip"));
    const auto two = bundles.GetResource<JsonFile>(server.Url("/b.zip"), "two");
    // Nothing has been awaited since the request, so its load is still under way.
    EXPECT_FALSE(bundles.AllAssetsDownloaded());
    EXPECT_EQ(game.Await(bundles.GetResources<JsonFile>(server.Url("/b.zip"), ".json")).size(), 2u);
    // Not awaited itself: it shares the load that the line above waited for.
    EXPECT_EQ(*two.Answer()->json, Json(2));
    EXPECT_TRUE(bundles.AllAssetsDownloaded());
    // The failed archive took one request, and the two calls after it shared the other.
    EXPECT_EQ(server.Count(), 2);
}

TEST_F(Statics, TheStoredBundleCountsOnlyForTheHashThatItWasWrittenWith) {
    using namespace CachedStaticDataHelper;
    Save("first", R"({"Reward": {"Configuration": {"List": [{"Id": 4}]}}})");
    EXPECT_EQ(Load("first").value().Reward->Configuration->List->at(0).Id, 4);
    EXPECT_FALSE(Load("second"));

    // A folder that is not empty takes the file's place, so the next write must fail.
    std::filesystem::remove(GetFilePath());
    std::filesystem::create_directories(GetFilePath() + "/in-the-way");
    Save("second", "{}");
    // The failed Save must leave the old hash, since "second" was not written.
    EXPECT_EQ(GetCachedHash(), "first");
}
