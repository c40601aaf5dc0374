/*
 * Runs bundle updates against a test server and compares the files that are left on disk. The
 * fixture publishes a bundle, fetches it through the prefetcher as the app does, and collects the
 * analytic records. To look into the middle of an update, the program brings its own rename and
 * unlinkat, which ask a watch before they act. The watch is global, so the fixture takes it away
 * at its end. Two plain tests check the choice of strategy and the sizing of downloads without a
 * server.
 */
#include "app/content/UrlProtocols.h"
#include "app/webcontent/FetchFilesData.h"
#include "app/webcontent/testing/TestWebContent.h"
#include <fcntl.h>
#include <sys/syscall.h>

using namespace engine;
using namespace app;
using namespace testing;
namespace fs = std::filesystem;

namespace {

// Is called before each file is moved or removed, on whichever thread; answers whether that may succeed.
std::function<bool(const std::string& path)> beforeFileOperation;
// Recursive, because a watch runs with the lock held and may itself move or remove files on the
// same thread.
std::recursive_mutex watching;

template <class... Arguments> int Watched(const char* path, long call, Arguments... arguments) {
    const std::lock_guard held(watching);
    // Taken out while it runs, so that file operations made by the watch itself are not watched in
    // turn.
    const auto watch = std::exchange(beforeFileOperation, nullptr);
    const bool allowed = !watch || watch(path);
    beforeFileOperation = watch;
    // Goes to the kernel directly, since calling the library function by its name would end up
    // here again.
    if (allowed) return int(syscall(call, arguments...));
    errno = EIO;
    return -1;
}

void Watch(decltype(beforeFileOperation) watch) {
    // Waits for a watch that is running on another thread. Once this returns, the old one is not
    // called any more, and what it refers to may go.
    const std::lock_guard held(watching);
    beforeFileOperation = std::move(watch);
}

}

// A definition in the program takes precedence over the one in the shared C library, so calls from
// other libraries arrive here too. With flags of 0, renameat2 does what rename does.
extern "C" int rename(const char* from, const char* to) noexcept {
    return Watched(from, SYS_renameat2, AT_FDCWD, from, AT_FDCWD, to, 0);
}

extern "C" int unlinkat(int folder, const char* path, int flags) noexcept {
    // The path may be relative to the folder, so a watch can get a bare name.
    return Watched(path, SYS_unlinkat, folder, path, flags);
}

namespace {

struct Page : IWebComponentContext {
    std::string DirectoryName() const override { return *info.Name; }
    WebBundleInfo GetBundleInfo() const override { return info; }
    std::optional<AssetInfo> GetStreamingAssetInfoToUpdateFrom() const override { return packaged; }
    // One answer for every version: the test decides whether an old copy may be shown.
    bool IsSupportedVersion(const std::string&) const override { return oldWillDo; }

    WebBundleInfo info;
    bool oldWillDo = false;
    std::optional<AssetInfo> packaged;
};

// Unchanged from first to second, it makes up most of the bundle, so that an update by single
// files pays. The rewritten bundle lacks it, shares no content with the others and is worth an
// archive.
const std::string big(1000, 'x');
const TestFiles first = TestBundle("page", "1.0.0", {{"index.html", "one"}, {"art/big.svg", big}, {"old.js", "old"}});
const TestFiles second = TestBundle("page", "1.0.1", {{"index.html", "two"}, {"art/big.svg", big}, {"js/a b.js", "new"}});
const TestFiles rewritten = TestBundle("page", "2.0.0", {{"index.html", "three"}, {"all.js", "different"}});

struct Updater : TestWebContent {
    // Watches refer to local variables of the tests, and must not be called after those are gone.
    ~Updater() override { Watch(nullptr); }

    Task<std::string> Fetch(const WebBundleInfo& info, bool oldWillDo = false, std::optional<AssetInfo> packaged = {}) {
        const auto page = std::make_shared<Page>();
        page->info = info;
        page->oldWillDo = oldWillDo;
        page->packaged = packaged;
        // The id is the same for all, so fetches that overlap join each other.
        return web->preFetcher.Fetch(page, "page", true, false);
    }
    std::string Prepare(const WebBundleInfo& info) { return scene.Await(Fetch(info)); }
    static TestFiles Installed() { return FilesIn(Persistent() / "page"); }

    std::vector<std::string> Asked() const {
        std::vector<std::string> paths;
        for (const auto& request : server.Requests()) paths.push_back(request.path);
        return paths;
    }

    std::vector<std::string> actions;
    Subscription records = WebComponentUpdateAnalytic::Event.Subscribe([this](const std::string&, const Json& record) {
        // Cuts the first 15 characters off the action and adds the method, as in "Finish Archive".
        // The trim removes the space that an empty method leaves.
        actions.push_back(Trim(record["Action"].AsText().substr(15) + " " + record["Method"].Plain()));
    });
};

TEST(BundleUpdateStrategy, TakesTheFirstRuleThatApplies) {
    using enum UpgradeStrategy;
    // The rows set rules against each other. A waiting archive comes before all else. Without an
    // installed copy, neither a staged folder nor the package counts. A staged folder goes before
    // a package of the right version, and a game is not taken from the package. In the last row
    // "1" is no version, so it can't be a supported one.
    const struct {
        const char *local, *packaged;
        bool archive, staged, game;
        UpgradeStrategy expected;
    } cases[] = {
        {nullptr, "", true, false, false, UnzipAndRun},      {"1.4.7", "", true, false, false, UnzipAndRun},
        {nullptr, "1.4.7", false, true, false, ForceUpdate}, {"1.4.7", "1.4.7", false, true, false, UseLocal},
        {"1.4.0", "1.4.7", false, true, false, FileByFile},  {"1.3.0", "1.4.7", false, false, false, UpdateFromStreamingAssets},
        {"1.3.0", "1.4.7", false, false, true, ForceUpdate}, {"1.4", "1.3.0", false, false, false, BackgroundUpdate},
        {"1", "", false, false, false, ForceUpdate}};
    const TestLog log;
    for (const auto& one : cases) {
        const auto local = one.local ? std::optional(ZipDataManifest{.Version = one.local}) : std::nullopt;
        const auto supported = [](const std::string& had) { return BundleUpdateStrategy::IsSupportedVersion("a", had, "1.4.7"); };
        EXPECT_EQ(
            BundleUpdateStrategy::CalculateUpgradeStrategy(
                local, {"a", "1.4.7", "a.zip", 1, one.game}, supported, [&] { return one.packaged; }, one.archive, one.staged),
            one.expected)
            << &one - cases;
    }
}

TEST(FetchFilesData, TakesTheArchiveFromNineTenthsOn) {
    const auto changing = [](std::int64_t size) {
        // Both files together are always 1000 bytes, of which "size" bytes are new: 900 is exactly
        // nine tenths and still goes by files, 901 goes by archive.
        const FileDescriptor kept{"a", 1000 - size};
        return FetchFilesData({.Files = {{"kept", kept}}}, {.Files = {{"kept", kept}, {"new", {"b", size}}}});
    };
    EXPECT_FALSE(changing(900).BetterUpdateWithArchive());
    EXPECT_TRUE(changing(901).BetterUpdateWithArchive());
    const FileDescriptor huge{"a", INT64_MAX};
    // Two such sizes add up to 2^64 - 2 and just fit into 64 bits. The third would wrap around to
    // a small number, so the sum has to stop at the largest value.
    EXPECT_EQ(FetchFilesData({}, {.Files = {{"a", huge}, {"b", huge}, {"c", huge}}}).RequiredDiskSpaceBytes, UINT64_MAX);
}

TEST_F(Updater, InstallsByArchiveThenFetchesOnlyWhatChanged) {
    const WebBundleInfo info = Publish(first);
    // The second fetch joins the first, which is why the records below show just one download and
    // one install.
    const auto one = Fetch(info), another = Fetch(info);
    EXPECT_EQ(scene.Await(one), "1.0.0");
    EXPECT_EQ(scene.Await(another), "1.0.0");
    EXPECT_EQ(Installed(), first);
    EXPECT_THAT(actions, ElementsAre("FilesStart Archive", "FilesFinish Archive", "Start Archive", "Finish Archive"));

    // The next call finds version 1.0.0 installed and must not ask the server; the list of
    // requests below would show it.
    server.ForgetRequests();
    EXPECT_EQ(Prepare(info), "1.0.0");
    EXPECT_EQ(Prepare(Publish(second)), "1.0.1");
    EXPECT_EQ(Installed(), second);
    // The big file is not among the requests, since it has not changed. The order counts as well:
    // index.html is asked for last.
    EXPECT_THAT(Asked(), ElementsAre("/page/1.0.1/manifest.json", "/page/1.0.1/js/a b.js", "/page/1.0.1/index.html"));

    EXPECT_EQ(Prepare(Publish(rewritten)), "2.0.0");
    EXPECT_EQ(server.Count("/page/2.0.0.zip"), 1);
    // Counts all of the persistent data, so a forgotten archive or work folder would show up.
    EXPECT_EQ(FilesIn(Persistent()).size(), rewritten.size()) << "something was left behind";
}

TEST_F(Updater, ShowsASupportedVersionAtOnceAndUpdatesItOnceBehind) {
    Prepare(Publish(first));
    const WebBundleInfo info = Publish(second);
    // Holds the download up in the middle, so that the following fetches meet an upgrade that is
    // under way.
    server.Misbehave("/page/1.0.1/index.html", {.never = true});
    EXPECT_TRUE(Fetch(info, true).Done());
    ASSERT_TRUE(scene.WaitUntil([&] { return server.Count("/page/1.0.1/index.html"); }));
    // The first fetch has its answer already, so this one is not joined to it. It finds the folder
    // locked, and may show the old copy without waiting.
    EXPECT_TRUE(Fetch(info, true).Done());
    // The old copy will not do here, so this one has to wait for the lock.
    const auto forced = Fetch(info);
    scene.Play(1);
    EXPECT_EQ(Installed(), first);

    server.Behave();
    EXPECT_EQ(scene.Await(forced), "1.0.1");
    EXPECT_EQ(Installed(), second);
    // The manifest, the script and the page, once each: the waiting fetch has installed what the
    // background update had downloaded.
    EXPECT_EQ(server.Count("/page/1.0.1/*"), 3);
}

TEST_F(Updater, TriesAFileAgainAndThenTheArchive) {
    Prepare(Publish(first));
    const WebBundleInfo info = Publish(second);
    // Three refusals and then a good answer make the four requests that are counted below.
    server.Misbehave("/page/1.0.1/js/*", {.status = 503, .times = 3});
    // Answers without an error but with the wrong content, however often it is asked, so only the
    // archive can bring this version.
    server.Serve("/page/1.0.1/index.html", "bad");
    EXPECT_EQ(Prepare(info), "1.0.1");
    EXPECT_EQ(Installed(), second);
    EXPECT_EQ(server.Count("/page/1.0.1/js/*"), 4);
    EXPECT_EQ(server.Count("/page/1.0.1.zip"), 1);
}

// A host that sends more than the manifest allows, or a manifest without end, costs neither disk nor memory.
TEST_F(Updater, TakesNothingLongerThanItMayBe) {
    Prepare(Publish(first));
    const WebBundleInfo info = Publish(second);
    // One byte more than the largest document allowed.
    const std::string endless(largestDocument + 1, ' ');
    std::uintmax_t largestSeen = 0;
    // Looks at files just before they are moved or removed, which also catches temporary ones that
    // are gone by the end.
    Watch([&](const std::string& path) {
        std::error_code gone;
        if (const auto size = fs::file_size(path, gone); !gone) largestSeen = std::max(largestSeen, size);
        return true;
    });
    for (const std::string path : {"/page/1.0.1/manifest.json", "/page/1.0.1/index.html"}) {
        server.Serve(path, endless);
        Prepare(info);
        EXPECT_LT(largestSeen, endless.size()) << path;
        // Puts the right answers back for the next round.
        Publish(second);
    }
    auto manifest = *FromJsonText<ZipDataManifest>(second.at(ManifestFileName));
    // The manifest now claims 1 << 30 bytes, or 1 GiB, for each file. Not one page may be
    // requested on the strength of that.
    for (auto& [name, file] : manifest.Files) file.Size = 1 << 30;
    server.Serve("/page/1.0.1/manifest.json", ToJsonText(manifest));
    const int before = server.Count("/page/1.0.1/*.html");
    Prepare(info);
    EXPECT_EQ(server.Count("/page/1.0.1/*.html"), before);
}

TEST_F(Updater, RemovesArchivesOfVersionsThatTheConfigurationHasLeft) {
    // Archive names join the folder and the version, with "_" for the dots. "page21_0_0.zip"
    // belongs to page2 in version 1.0.0, though it also starts with "page" and a digit.
    PutFiles(Persistent() / "Temp", {{"page1_0_0.zip", "left"}, {"page21_0_0.zip", "of page2"}, {"pages1_0_0.zip", "of pages"}});
    EXPECT_EQ(Prepare(Publish(second)), "1.0.1");
    EXPECT_THAT(FilesIn(Persistent() / "Temp"),
                ElementsAre(Pair("page21_0_0.zip", "of page2"), Pair("pages1_0_0.zip", "of pages")));
}

TEST_F(Updater, RefusesAnArchiveThatIsNotThePublishedOne) {
    const WebBundleInfo info = Publish(first);
    // Three kinds of forgery: a file of the right length with other content, a file that the
    // manifest does not list, and the manifest of another version.
    for (const auto& [name, text] :
         TestFiles{{"index.html", "eno"}, {"more.js", ""}, {"manifest.json", second.at("manifest.json")}}) {
        TestFiles forged = first;
        forged[name] = text;
        server.Serve("/page/1.0.0.zip", TestArchiveOf(forged));
        EXPECT_EQ(Prepare(info), NO_VERSION) << name;
        // Neither the archive nor a half unpacked folder may remain.
        EXPECT_THAT(FilesIn(Persistent()), IsEmpty()) << name;
    }
    EXPECT_EQ(Prepare(Publish(first)), "1.0.0");
}

TEST_F(Updater, KeepsTheOldCopyWithoutNetworkOrIfTheNewCannotBeMovedIn) {
    Prepare(Publish(first));
    // Lets every operation pass except those on the folder from which the new copy is moved in.
    Watch([](const std::string& path) { return !path.ends_with("page_temp"); });
    // The second bundle comes by single files and the rewritten one by archive, so both ways of
    // installing run into the failure.
    for (const TestFiles& bundle : {second, rewritten}) {
        Prepare(Publish(bundle));
        EXPECT_EQ(Installed(), first);
    }
    EXPECT_THAT(actions, Not(Contains("Finish FileByFile")));
    server.Stop();
    // The answer names the configured version, although the files are still the old ones.
    EXPECT_EQ(Prepare(Publish(second)), "1.0.1");
    EXPECT_EQ(Installed(), first);
}

TEST_F(Updater, WritesNothingOutsideTheBundle) {
    PutFiles(Persistent(), {{"precious", "mine"}});
    // Three bad folder names and one bad version. They are refused before the server is asked for
    // anything.
    for (const auto& [name, version] : TestFiles{{"", "1.0"}, {"..", "1.0"}, {"a/b", "1.0"}, {"page", "../.."}})
        EXPECT_EQ(Prepare({name, version, Publish(first).Zip.value(), 1, false}), NO_VERSION) << name;
    EXPECT_EQ(server.Count(), 0);

    Prepare(Publish(first));
    // The link leads from the bundle back to the persistent data, so "link/precious" reaches the
    // file without any ".." in its name.
    fs::create_directory_symlink("..", Persistent() / "page/link");
    for (const std::string name : {"../precious", "../../../../precious", "link/precious"}) {
        // The big file is the same as in the installed bundle, which leaves only the bad name to
        // be fetched.
        const WebBundleInfo info = Publish(TestBundle("page", "1.0.2", {{"art/big.svg", big}, {name, "theirs"}}));
        Prepare(info);
        EXPECT_EQ(ReadFile(Persistent() / "precious").Or(""), "mine") << name;
    }
    // The place of a dependency comes from the bundle too, and is held to the same rule as a file
    // name.
    Prepare(Publish(TestBundle("page", "1.0.3", {{"a", "b"}}, Dependencies{{{"../precious", server.Url("/page/1.0.0.zip")}}})));
    EXPECT_EQ(ReadFile(Persistent() / "precious").Or(""), "mine");
}

TEST_F(Updater, PlacesEveryDependencyAfterEveryInstall) {
    server.Serve("/font.ttf", "font");
    // One address for two places: it is downloaded once and placed twice.
    const Dependencies needs{{{"a/font.ttf", server.Url("/font.ttf")}, {"b/font.ttf", server.Url("/font.ttf")}}};
    const auto placed = [] { return Installed()["a/font.ttf"] + Installed()["b/font.ttf"]; };
    Prepare(Publish(TestBundle("page", "1.0", {{"big", big}, {"index.html", "one"}}, needs)));
    EXPECT_EQ(placed(), "fontfont");
    Prepare(Publish(TestBundle("page", "1.1", {{"big", big}, {"index.html", "two"}}, needs)));
    // A request for the single page proves that this install went file by file, unlike the first
    // one.
    EXPECT_EQ(server.Count("/page/1.1/index.html"), 1);

    const TestFiles waiting = TestBundle("page", "1.2", {{"index.html", "three"}}, needs);
    // The third way: an archive that already waits in Temp is unpacked without a download.
    PutFiles(Persistent(), {{"Temp/page1_2.zip", TestArchiveOf(waiting)}});
    EXPECT_EQ(Prepare(Publish(waiting)), "1.2");
    EXPECT_EQ(placed(), "fontfont");
    // One request for three versions with two places each; the rest came from the cache.
    EXPECT_EQ(server.Count("/font.ttf"), 1);
}

// Each would come from the cache, were it accepted; so nothing leaves this machine either way.
TEST_F(Updater, TakesNoDependencyThatCouldBeReplacedOnTheWay) {
    for (const auto& [scheme, version] : TestFiles{{"http", "1.0"}, {"https", "1.1"}}) {
        const std::string url = scheme + "://cdn.test/more.js";
        PutFiles(Persistent(), {{*ProtocolUrlResolver::UrlToPath(url), "code"}});
        Prepare(Publish(TestBundle("page", version, {{"index.html", scheme}}, Dependencies{{{"more.js", url}}})));
        // Only the dependency is refused. The versions differ so that the second round really
        // installs.
        EXPECT_EQ(Installed().contains("more.js"), scheme == "https") << scheme;
    }
}

TEST_F(Updater, LeavesAWholeBundleWheneverItIsKilled) {
    for (const TestFiles& next : {second, rewritten}) {
        fs::remove_all(Persistent());
        // The round before has stopped the server.
        ASSERT_TRUE(server.Start());
        Prepare(Publish(first));
        const WebBundleInfo info = Publish(next);
        std::set<TestFiles> moments;
        // Records all files as they are before each move or removal, which is what a kill at that
        // moment would leave. Equal moments are kept once.
        Watch([&](const std::string&) { return moments.insert(FilesIn(Persistent())), true; });
        Prepare(info);
        Watch(nullptr);
        // Guards the test itself: with too few moments the loop below would prove little.
        ASSERT_GT(moments.size(), 5u);

        // From here on, repair has to do with what is on disk.
        server.Stop();
        for (const TestFiles& left : moments) {
            fs::remove_all(Persistent());
            PutFiles(Persistent(), left);
            // Builds the app's side anew, as a start after the kill would, so that replaced
            // folders are repaired.
            Restart();
            // Checked before the preparation, as the start alone must leave one whole version, and
            // again after it.
            EXPECT_THAT(Installed(), AnyOf(first, next));
            EXPECT_NE(Prepare(info), NO_VERSION);
            EXPECT_THAT(Installed(), AnyOf(first, next));
        }
    }
}

TEST_F(Updater, TakesANewVersionFromThePackageAndKeepsDownloadedAssets) {
    // The protocol's address gives the assets their folder name, "http-assets-test".
    UrlProtocols::SetProtocols(ProtocolMap{{"squidex-assets", "http://assets.test"}});
    const TestFiles downloaded = TestBundle("assets", "1.0", {{"a", "newer"}, {"b", "added"}});
    PutFiles(package.Path(),
             {{"page.zip", TestArchiveOf(second)},
              {"squidex-assets.zip", TestArchiveOf(TestBundle("assets", "1.0", {{"a", "older"}, {"c", "packaged"}}))}});
    PutFiles(Persistent() / "page", first);
    const fs::path assets = Persistent() / "http-assets-test";
    PutFiles(assets, downloaded);
    const auto prepare = [&] {
        // The archive name leads nowhere, so the new version can come only from the package.
        return scene.Await(Fetch({"page", "1.0.1", "nowhere.zip", 1, false}, false, AssetInfo("page", "", true)));
    };

    // The manifest still lists "b", so the merge fails. The update then stops before the page,
    // which keeps its old version.
    fs::remove(assets / "b");
    prepare();
    EXPECT_EQ(FilesIn(assets)["a"], "newer");
    EXPECT_EQ(Installed(), first);

    PutFiles(assets, downloaded);
    EXPECT_EQ(prepare(), "1.0.1");
    EXPECT_EQ(Installed(), second);
    EXPECT_THAT(FilesIn(assets), IsSupersetOf({Pair("a", "newer"), Pair("b", "added"), Pair("c", "packaged")}));
    // The merged manifest lists a, b and c, not just what was packaged.
    EXPECT_EQ(WebComponentContentManager::LoadCachedManifest("http-assets-test")->Files.size(), 3u);
}

}
