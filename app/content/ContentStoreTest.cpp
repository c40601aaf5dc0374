/*
 * Runs a whole content store against a local server that can be told to fail, stall or hold back
 * its answers. The fixture keeps the store in a temporary folder: downloads land in its fresh
 * folder or straight in the cache, and ClearFreshCache moves the fresh files over. Tasks are
 * awaited through the scene, while blocking calls hold up the calling thread. Where timing
 * matters, a test waits for a known state, such as a number of waiting callers, before it lets the
 * server go on. The server's request count then shows whether a transfer was shared, repeated or
 * spared.
 */
#include "app/content/ContentStore.h"
#include "app/content/UrlProtocols.h"
#include "app/network/BaseNetworkingService.h"
#include "common/log/LogRecorder.h"
#include "devserver/DevServer.h"
#include "engine/TestScene.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include <csignal>
#include <gmock/gmock.h>
#include <sys/wait.h>

using namespace engine;
using namespace app;
using namespace testing;
namespace fs = std::filesystem;

namespace {

struct Content : Test {
    Content() {
        server.Serve("/dir/a.json", "[2]");
        Restart();
    }

    // Stands for the next start of the app: emplace first destroys the old store, which cancels
    // its transfers and waits for them, then builds another on the same folder.
    void Restart() {
        store.emplace(folder / "content");
        store->InjectDependencies(connection);
        store->downloader.inactivityTimeout = 600; // a busy machine is no silent server
    }

    void GoOnline() {
        network.StartUp();
        // A failed ASSERT leaves this function only, and the calling test goes on.
        ASSERT_TRUE(scene.WaitUntil([&] { return connection.Status() == GameConnectionStatus::Online; }));
        network.Dispose();
        // Later counts start from 0, without the requests it took to get online.
        server.ForgetRequests();
    }

    std::vector<fs::path> FreshFiles() const {
        std::vector<fs::path> files;
        // With an error code, a fresh folder that does not exist gives an empty list instead of an
        // exception.
        std::error_code absent;
        for (const auto& entry : fs::recursive_directory_iterator(store->downloader.FreshCacheRoot, absent))
            if (entry.is_regular_file()) files.push_back(entry);
        return files;
    }

    static void Put(const fs::path& file, std::string_view text) { ASSERT_TRUE(WriteFile(file, text)); }
    static std::string Text(const fs::path& file) { return ReadFile(file).Or("missing"); }

    // The order counts: the network needs the server's address, and the store, declared after what
    // it uses, is destroyed before the connection manager that has to outlast it.
    TestScene scene;
    common::LogRecorder log;
    TemporaryFolder folder;
    devserver::DevServer server;
    BaseNetworkingService network{server.Url()};
    ConnectionStatusManager& connection = network.ConnectionStatusManager();
    std::optional<ContentStore> store;

    // Scheme and host make up one folder name, with dashes for the dots. The two paths below are
    // built from this one, so it has to be declared before them.
    const std::string url = server.Url("/dir/a.json"), path = "http-127-0-0-1/dir/a.json";
    const std::string cached = folder / "content" / path, fresh = folder / "content/fresh" / path;
};

TEST_F(Content, ManyThreadsShareOneTransferAndItsOutcome) {
    // The failure goes first because it leaves no file. After a success the cached copy would
    // answer, and the second round would send no request.
    for (const int status : {503, 0}) {
        server.ForgetRequests();
        server.Misbehave("/dir/*", {.never = true, .status = status});
        std::vector<std::future<Result<>>> outcomes;
        for (int i = 0; i < 16; ++i) {
            const auto download = [=, this] {
                // The queries differ, from "?r=0" to "?r=15", and still the callers share one
                // transfer.
                return store->downloader.DownloadAndCacheBlocking(url + "?r=" + ToText(i), cached);
            };
            outcomes.push_back(std::async(std::launch::async, download));
        }
        // All 16 must have joined before the server answers. A latecomer would find the failed
        // transfer over and could start a second one.
        EXPECT_TRUE(scene.WaitUntil([&] { return store->downloader.WaitingCount() == 16 && server.Count() > 0; }));
        server.Behave();
        for (auto& outcome : outcomes) EXPECT_EQ(outcome.get().Why(), status ? "HTTP 503" : "");
        EXPECT_EQ(server.Count(), 1);
        EXPECT_EQ(Text(cached), status ? "missing" : "[2]");
    }
    // The copy is there by now, so this call succeeds without a request and the count stays at 1.
    EXPECT_TRUE(scene.Await(store->downloader.DownloadAndCache(url, cached)));
    EXPECT_EQ(server.Count(), 1);
}

TEST_F(Content, ADownloadThatWasKilledMidwayIsNeverServed) {
    // Only the first request stalls, so that the download after the kill can succeed.
    server.Misbehave("/dir/*", {.stall = true, .times = 1});
    // The child has a copy of the store but only the calling thread, hence the blocking call in
    // it.
    const pid_t earlierRun = fork();
    if (earlierRun == 0) {
        store->requests.RequireWebDependencyCacheBlocking(url, 0, false);
        _exit(0);
    }
    // The stall comes after half the body, here 1 byte of 3, so the kill hits a file that is
    // really incomplete.
    EXPECT_TRUE(scene.WaitUntil([&] { return FreshFiles().size() == 1 && Text(FreshFiles()[0]) == "["; }));
    kill(earlierRun, SIGKILL);
    // Makes sure that the process is gone before its leftovers are looked at.
    waitpid(earlierRun, nullptr, 0);

    EXPECT_TRUE(scene.Await(store->downloader.ClearFreshCache()));
    EXPECT_FALSE(fs::exists(fs::path(cached).parent_path()));
    // With true at the end, a missing copy answers with an empty path. With false, the same call
    // downloads into the fresh folder.
    EXPECT_EQ(store->requests.RequireWebDependencyCacheBlocking(url, 0, true), "");
    EXPECT_EQ(store->requests.RequireWebDependencyCacheBlocking(url, 0, false), fresh);
    EXPECT_EQ(Text(fresh), "[2]");
}

TEST_F(Content, AFailureIsClassifiedAndReportedAndSparesTheOldCopy) {
    std::string heard;
    std::vector<std::string> messages;
    WebClientHelper& client = store->client;
    // Assigns where the other listeners append, so each request begins a new record.
    client.HttpRequestStarted.Subscribe([&](auto& host, auto& file) { heard = host + file; }).Keep();
    client.DownloadBegin.Subscribe([&](auto&) { heard += " begin"; }).Keep();
    client.DownloadComplete.Subscribe([&](bool success, auto&) { heard += " " + ToText(success); }).Keep();
    const auto hearResponse = [&](auto& it) { heard += Format(" {0} {1}{2}", it.result, it.statusCode, it.errorBody); };
    client.HttpResponseArrived.Subscribe(hearResponse).Keep();
    client.DownloadingFailed.Subscribe([&](const Json& failure) { messages.push_back(failure["msg"].AsText()); }).Keep();

    Put(cached, "[1]");
    // The reports are the success flag, the result, then status code and error body without a
    // space between. A timeout has neither of the last two, which leaves the space at the end.
    const std::pair<devserver::Trouble, std::string> cases[] = {
        {{.status = 404}, "False HttpError 404"},
        {{.cutOff = true}, "False NetworkError webException.Status = ReceiveFailure"},
        {{.stall = true}, "False UnknownError "},
    };
    for (const auto& [trouble, report] : cases) {
        server.Misbehave("/dir/*", trouble);
        // One second makes the stalled case fail soon; the others get 30, so that they fail for
        // their own reason and not by a timeout.
        store->downloader.inactivityTimeout = trouble.stall ? 1 : 30;
        EXPECT_FALSE(store->downloader.DownloadAlwaysBlocking(url, cached));
        EXPECT_EQ(heard, "http://127.0.0.1/dir/a.json begin " + report);
        EXPECT_EQ(Text(cached), "[1]");
        EXPECT_THAT(client.DownloadingFiles(), IsEmpty());
    }
    // Three failures give exactly three messages, and only the text of the last, the timeout, is
    // checked.
    EXPECT_THAT(messages, ElementsAre(_, _, HasSubstr("Failed to download file, timeout reached: 00:00:01. url=" + url)));
    EXPECT_EQ(scene.Logged("newStatus=Offline, reason=SystemDependenciesDownloaderFailed. url=" + url), 1);

    messages.clear();
    store->downloader.inactivityTimeout = 30;
    // Here a single failed call gives two messages, the second with the timeout as hours, minutes
    // and seconds.
    EXPECT_FALSE(store->downloader.DownloadAndCacheBlocking(server.Url("/missing"), fresh));
    EXPECT_THAT(messages, ElementsAre(StartsWith("[WebClientHelper.DownloadFileAsync]"), HasSubstr(R"("timeout":"00:00:30")")));
}

TEST_F(Content, ARunningDownloadShowsItsProgressAndEndsQuietlyWithTheStore) {
    Put(cached, "[1]");
    server.Serve("/dir/a.json", "0123456789");
    server.Misbehave("/dir/*", {.late = 0.6, .stall = true});
    std::atomic<int> reported = 0;
    store->client.ProgressPercentage.Subscribe([&](auto&, auto& status) { reported = int(status->ProgressPercentage); }).Keep();
    const auto download = store->downloader.DownloadAlways(url, cached);
    // The server stalls after 5 of the 10 bytes, so the progress stays at 50 while the checks
    // below run.
    ASSERT_TRUE(scene.WaitUntil([&] { return reported == 50; }));
    const auto status = store->client.DownloadingFiles().at(url);
    EXPECT_EQ(status->Percentage(), 0.5);
    // The old copy exists, but it does not count as downloaded while its replacement is under way.
    EXPECT_FALSE(store->downloader.IsDownloaded(url, cached));

    // The destructor returns only after the workers are done, so the status, kept alive by its
    // shared pointer, is final on the next line.
    store.reset();
    EXPECT_TRUE(status->IsComplete && status->IsCanceled);
    EXPECT_FALSE(scene.Await(download));
    // A cancelled transfer must not be taken for a lost connection.
    EXPECT_EQ(connection.Status(), GameConnectionStatus::None);
}

TEST_F(Content, ASetIsAnsweredWholeThoughOneDownloadFails) {
    const auto paths = scene.Await(store->downloader.DownloadAllDependencies({server.Url("/missing"), url}));
    // The failed address keeps its entry, so a caller can look up whatever it asked for. Only an
    // address that cannot be used at all, as below, fails the whole set.
    EXPECT_THAT(*paths, UnorderedElementsAre(Pair(url, cached), Key(server.Url("/missing"))));
    EXPECT_EQ(Text(cached), "[2]");
    EXPECT_EQ(log.Count("Exception on load. Message: HTTP 404"), 1);
    EXPECT_FALSE(scene.Await(store->downloader.DownloadAllDependencies({"no address"})));
}

TEST_F(Content, ALargeSetTakesTurnsAndLetsASingleRequestPass) {
    // There must be more files than a set may transfer at once, or none would have to wait.
    constexpr int atOnce = SystemDependenciesDownloader::mostTransfersOfASet, files = 48;
    server.Serve("/set/*", "piece");
    server.Misbehave("/set/*", {.never = true});
    std::vector<std::string> urls;
    for (int i = 0; i < files; ++i) urls.push_back(server.Url("/set/" + ToText(i)));
    const auto downloading = store->downloader.DownloadAllDependencies(urls);
    ASSERT_TRUE(scene.WaitUntil([&] { return store->downloader.WaitingCount() == atOnce && server.Count() >= atOnce; }));
    // The set has used up its turns and its answers are held back, yet a request from outside the
    // set gets through.
    EXPECT_TRUE(scene.Await(store->downloader.DownloadAlways(url, cached)));
    EXPECT_THAT(store->client.DownloadingFiles(), SizeIs(atOnce));

    server.Behave();
    const auto paths = scene.Await(downloading);
    for (const std::string& address : urls) EXPECT_EQ(Text(paths->at(address)), "piece");
}

TEST_F(Content, SingleRequestsTakeTurnsToo) {
    constexpr int atOnce = SystemDependenciesDownloader::mostTransfersAtOnce, files = 2 * atOnce;
    server.Misbehave("/set/*", {.never = true});
    for (int i = 0; i < files; ++i) store->downloader.DownloadAlways(server.Url("/set/" + ToText(i)), folder / ToText(i));
    // Every single request counts as waiting, even without a turn, so this reaches the number of
    // files. A set holds its surplus back itself, and its count stops at the limit.
    ASSERT_TRUE(scene.WaitUntil([&] { return store->downloader.WaitingCount() == files && server.Count() >= atOnce; }));
    EXPECT_THAT(store->client.DownloadingFiles(), SizeIs(atOnce));
}

TEST_F(Content, AnEmptyAnswerNeverReplacesAGoodCopy) {
    Put(cached, "[1]");
    server.Serve("/dir/a.json", "");
    // With no copy in the fresh folder the empty answer is accepted, but promotion then leaves the
    // good file alone. Straight over a good copy, the same answer counts as a failure.
    ASSERT_TRUE(store->downloader.DownloadAlwaysBlocking(url, fresh));
    EXPECT_TRUE(scene.Await(store->downloader.ClearFreshCache()));
    EXPECT_EQ(Text(cached), "[1]");
    EXPECT_FALSE(store->downloader.DownloadAlwaysBlocking(url, cached));
    EXPECT_EQ(Text(cached), "[1]");
}

TEST_F(Content, PromotionLeavesOnlyWhatItCouldNotMoveOrIsUnfinished) {
    const fs::path cache = store->downloader.CacheRoot, from = store->downloader.FreshCacheRoot;
    // With nothing to promote, the answer is success.
    EXPECT_TRUE(scene.Await(store->downloader.ClearFreshCache()));
    Put(cached, "old");
    Put(cache / "blocked", "a file where a folder should be");
    for (const fs::path& file : {from / path, from / "blocked/a", from / "z/b", from / "z/.partial-1", from / "z/.partial-2"})
        Put(file, "new");
    const fs::path abandoned[] = {cache / "games/.partial-3", CacheFolder() / "packs/.partial-4"};
    for (const fs::path& file : abandoned) Put(file, "half an archive");
    // Two days make a partial file an abandoned one, while the recent .partial-1 might still be
    // written. The finished file is aged too, to show that age does not keep it from being moved.
    for (const fs::path& file : {from / "z/.partial-2", abandoned[0], abandoned[1], from / path})
        fs::last_write_time(file, fs::file_time_type::clock::now() - std::chrono::days(2));

    // False because "blocked/a" needs a folder where a file stands; the other files are moved all
    // the same.
    EXPECT_FALSE(scene.Await(store->downloader.ClearFreshCache()));
    // The abandoned files outside the fresh folder may be removed after the answer, so the checks
    // wait for that.
    store->WaitUntilIdle();
    for (const fs::path& file : abandoned) EXPECT_FALSE(fs::exists(file)) << file;
    EXPECT_EQ(Text(cached), "new");
    EXPECT_EQ(Text(cache / "z/b"), "new");
    EXPECT_THAT(FreshFiles(), UnorderedElementsAre(from / "blocked/a", from / "z/.partial-1"));

    fs::remove(cache / "blocked");
    fs::remove(from / "z/.partial-1");
    EXPECT_TRUE(scene.Await(store->downloader.ClearFreshCache()));
    EXPECT_EQ(Text(cache / "blocked/a"), "new");
    // Once the last file has moved, the emptied fresh folder goes as well.
    EXPECT_FALSE(fs::exists(from));
}

TEST_F(Content, ACachedCopyIsAnsweredAtOnceAndRefreshedOnlyOnRequest) {
    Put(cached, "[1]");
    // An empty fresh file is passed over with a warning, and the older cached copy answers.
    Put(fresh, "");
    EXPECT_EQ(scene.Await(store->requests.RequireWebDependencyCache(url, 1, false)), cached);
    EXPECT_EQ(scene.Await(store->requests.RequireWebDependencyFreshCache(url, 1, true)), cached);
    store->WaitUntilIdle();
    EXPECT_EQ(server.Count(), 0);
    EXPECT_EQ(log.Count("zero file size! path: " + fresh), 1);

    server.Misbehave("/dir/*", {.never = true});
    // The server holds its answer, so this can only return by giving the cached copy and
    // refreshing in the background. The next call finds the new one in the fresh folder, which
    // goes before the cache.
    EXPECT_EQ(scene.Await(store->requests.RequireWebDependencyFreshCache(url, 1, false)), cached);
    server.Behave();
    store->WaitUntilIdle();
    EXPECT_EQ(scene.Await(store->requests.RequireWebDependencyCache(url, 1, false)), fresh);
    EXPECT_EQ(Text(fresh), "[2]");
}

TEST_F(Content, ARetryHappensOnlyWhileTheAppIsNotKnownToBeOffline) {
    // Without a connection manager the answer is none. The count of 2 below, a failure and its
    // retry, shows that this store sent no request.
    EXPECT_EQ(ContentStore(folder / "unconnected").requests.RequireWebDependencyCacheBlocking(url, 1, false), std::nullopt);
    server.Misbehave("/dir/*", {.status = 500, .times = 1});
    EXPECT_EQ(store->requests.RequireWebDependencyCacheBlocking(url, 1, false), fresh);
    EXPECT_EQ(server.Count(), 2);

    GoOnline();
    // One retry is allowed here too, but after having been online the failure is not followed by a
    // second request.
    EXPECT_EQ(store->requests.RequireWebDependencyCacheBlocking(server.Url("/missing"), 1, false), std::nullopt);
    EXPECT_EQ(server.Count(), 1);
    EXPECT_EQ(log.Count("осталось попыток скачивания: 1"), 2);
}

TEST_F(Content, AConfigurationComesFromThePackageAndFromTheNextStartOnFromTheCache) {
    const auto load = [&] { return scene.Await(store->configs.LoadDataOnlineFromUrl<std::vector<int>>(url)); };
    common::ApplicationUtils::SetStreamingAssetsPath(folder / "package");
    // Nothing is packaged yet, so the first load has no answer, but it starts the download that
    // the second one finds.
    EXPECT_EQ(load(), std::nullopt);
    EXPECT_EQ(log.Count("there is no copy of " + url), 1);
    store->WaitUntilIdle();
    EXPECT_THAT(load(), Optional(ElementsAre(2)));
    // The mapping below turns the server's "/dir" into "lists", so the packaged copy of
    // "/dir/a.json" is looked up as "lists/a.json".
    Put(folder / "package/lists/a.json", "[0]");
    UrlProtocols::SetProtocols(ProtocolMap{{"lists", server.Url("/dir")}}); // found by this name, whatever its host is called

    // From here on, answers can come only from the device.
    server.Stop();
    Restart();
    store->downloader.ClearFreshCache();
    EXPECT_THAT(load(), Optional(ElementsAre(2)));
    // A cached file that does not read as the wanted type gives way to the packaged one, hence 0
    // and not 2.
    Put(cached, "<html>a hotel's login page</html>");
    EXPECT_THAT(load(), Optional(ElementsAre(0)));
}

}
