/*
 * Runs the remote sounds from description to playback against a development server that each test
 * starts for itself. The fixture points the packaged configuration at that server, and Install has
 * the description fetched and its clips loaded. Many tests then compare the ids in memory, from
 * Loaded, with the requests the server counted, which tells a download from a cached file. Faults
 * are staged with Misbehave and Serve, and often checked by the log lines they leave.
 */
#include "app/config/RemoteConfig.h"
#include "app/config/ResourcesUtils.h"
#include "app/content/ContentStore.h"
#include "app/content/UrlProtocols.h"
#include "app/network/BaseNetworkingService.h"
#include "app/sound/AudioContentManager.h"
#include "app/sound/AudioStartUp.h"
#include "app/sound/ModuleSounds.h"
#include "app/sound/testing/TestAudio.h"
#include "common/log/LogRecorder.h"
#include "devserver/DevServer.h"
#include "engine/sound/TestSounds.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

using namespace engine;
using namespace app;
using namespace testing;
namespace fs = std::filesystem;

namespace {

constexpr char englishDescription[] = "/main-cdn/audio/eng.json";

// The built-in configuration, against the hosts that developers serve.
struct RemoteSounds : TestAudio {
    RemoteSounds() {
        content.InjectDependencies(network.ConnectionStatusManager());
        manager.InjectDependencies(content);
        Configure("rus-remote-config-mock");
    }

    void Configure(const std::string& name) {
        // The name must be that of a packaged text, since the answer is used without a check.
        const auto config =
            RemoteConfig::CreateFromString(ResourcesUtils::WithHosts(*ResourcesUtils::Packaged().Text(name), server.Url()));
        UrlProtocols::SetProtocols(config->Client.Protocols);
        EXPECT_TRUE(manager.SetupUrls(*config->Client.LocalizedAudioConfig()));
    }

    bool Install(Language language = Language::Eng, bool offline = false) {
        return game.Await(InstallRemoteSounds(audio, manager, language, offline));
    }
    Result<> Prepare(std::vector<AudioClipData> clips) { return game.Await(audio.PrepareSounds(std::move(clips))); }

    // Ids of all channels go into one set, so an id present in two channels counts once.
    std::set<std::string> Loaded() const {
        std::set<std::string> ids;
        for (const auto& [type, channel] : audio.AudioDatabase()->AudioDatabase())
            for (const auto& [id, clip] : channel->Sounds()) ids.insert(id);
        return ids;
    }

    common::LogRecorder log;
    // The order of the members matters: network takes the address of server and content the path
    // of cache, so each is built after the one it uses.
    devserver::DevServer server{PackagedRoot() / "devserver/hosts"};
    BaseNetworkingService network{server.Url()};
    TemporaryFolder cache;
    ContentStore content{cache.Path()};
    // Instance() gives an object this fixture does not create, so the constructor sets its content
    // store and addresses anew for each test.
    AudioContentManager& manager = *AudioContentManager::Instance();
};

TEST_F(RemoteSounds, StartUpLoadsItsClipsAndNoOthers) {
    ASSERT_TRUE(Install(Language::Rus));
    EXPECT_THAT(Loaded(), SizeIs(26));
    EXPECT_EQ(server.Count("/sounds-storage/*"), 26);
    EXPECT_GT(audio.PlayById({Voice, "gravik_tap1_ru"}), 0);

    Configure("eng-remote-config-mock");
    ASSERT_TRUE(Install(Language::Eng));
    EXPECT_THAT(Loaded(), SizeIs(10));
    // 26 + 1 = 27: only one of the ten English clips needs a request, as the other nine were
    // fetched in the Russian round.
    EXPECT_EQ(server.Count("/sounds-storage/voice/en/*"), 1);
    EXPECT_EQ(server.Count("/sounds-storage/*"), 27);
}

TEST_F(RemoteSounds, CachedClipsComeInOneFrame) {
    ASSERT_TRUE(Install());
    const std::vector<AudioClipData> clips{{FX, "click"}, {FX, "fx_bubble_burst"}, {Music, "lol"}};
    ASSERT_TRUE(Prepare(clips));
    ASSERT_TRUE(audio.ReleaseSounds(clips));
    const std::size_t before = Loaded().size();
    const auto preparing = audio.PrepareSounds(clips);
    // Waiting stops as soon as one clip has appeared; that all three are there at that moment
    // shows they came in the same frame.
    ASSERT_TRUE(game.WaitUntil([&] { return Loaded().size() > before; }));
    EXPECT_EQ(Loaded().size(), before + clips.size());
}

TEST_F(RemoteSounds, ACachedDescriptionAndThePackagedFoldersNeedNoNetwork) {
    ASSERT_TRUE(game.Await(manager.PrepareContent(Language::Rus, false)));
    for (const std::string channel : {"fx", "music", "voice"}) {
        const std::string folder = "sounds-storage-" + channel;
        fs::copy(PackagedRoot() / "app/resources" / folder, cache / folder, fs::copy_options::recursive);
    }
    server.ForgetRequests();
    ASSERT_TRUE(Install(Language::Rus, true));
    EXPECT_THAT(Loaded(), SizeIs(26));
    EXPECT_EQ(server.Count(), 0);
}

TEST_F(RemoteSounds, ADescriptionThatFailsFallsBackToThePackagedSounds) {
    // Without braces, so that a case can put a Type in front; where none is given, the channel
    // counts as FX.
    const std::string file = R"("AudioFiles": [{"ClipId": "fx_click", "UrlToFile": "sounds-storage://fx/click.ogg"}])";
    const std::pair<std::string, const char*> cases[] = {
        {"<html>Please log in</html>", "deserialization error"},
        {"[]", "databases.Count!"},
        {R"([{"Type": "Ambient"}, {"Type": "Music"}, {"Type": "Voice"}, {"Type": "FX"}])", "databases.Count!"},
        {R"([{"Type": "Voice"}, {"Type": 1, )" + file + "}]", "listed twice"},
        {"[{" + file + "}]", "Don't have type -=Voice=-"},
        {"[{" + Replace(file, "sounds-storage", "elsewhere") + "}]", "'elsewhere' is not known"},
    };
    for (const auto& [description, reason] : cases) {
        SCOPED_TRACE(description);
        const common::LogRecorder lines;
        // Neither the last round's description nor its database may remain, or the sound at the
        // end would prove nothing about this round.
        fs::remove_all(content.downloader.FreshCacheRoot);
        audio.Initialise(nullptr);
        server.Serve(englishDescription, description);
        EXPECT_FALSE(Install());
        EXPECT_EQ(lines.Count(reason), 1);
        EXPECT_GT(audio.PlayById({FX, "click"}), 0);
    }
}

TEST_F(RemoteSounds, WithoutACopyTheDescriptionIsAskedForThreeTimes) {
    server.Misbehave(englishDescription, {.status = 503});
    EXPECT_FALSE(Install(Language::Eng, true));
    EXPECT_EQ(server.Count(englishDescription), 3);
    // Two failures and then an answer: the third try succeeds, even with offline set, as there is
    // no copy to use.
    server.Misbehave(englishDescription, {.status = 503, .times = 2});
    EXPECT_TRUE(Install(Language::Eng, true));
}

TEST_F(RemoteSounds, WithoutAnAddressNothingIsFetched) {
    // The empty map is refused and leaves the earlier one in place, so Rus still meets 'no
    // address' below, while Eng finds no entry.
    EXPECT_TRUE(manager.SetupUrls({{"rus", "no address"}}));
    EXPECT_FALSE(manager.SetupUrls({}));
    for (const Language language : {Language::Rus, Language::Eng, Language{}}) EXPECT_FALSE(Install(language));
    EXPECT_EQ(log.Count("'no address' is no URL"), 1);
    EXPECT_EQ(log.Count("urls not contains url with key eng"), 1);
    EXPECT_EQ(log.Count("localizedConfigUrl is null or empty string"), 2);
    EXPECT_EQ(server.Count(), 0);
}

TEST_F(RemoteSounds, ASnapshotReleasesExactlyWhatWasLoadedSince) {
    ASSERT_TRUE(Install());
    ASSERT_TRUE(Prepare({{FX, "click"}}));
    audio.ClearBeforeLastSnapshot();
    EXPECT_EQ(log.Count("last snapshot is null!"), 4);
    const auto before = Loaded();
    EXPECT_THAT(before, Contains("click"));

    audio.TakeSnapshot();
    for (int round = 0; round < 2; ++round) {
        ASSERT_TRUE(Prepare({{FX, "click"}, {Music, "lol"}, {Voice, " demo_voice "}}));
        // click was loaded before the snapshot, so three clips add two; the blanks around
        // demo_voice do not matter. The second round needs no new snapshot, as clearing keeps the
        // old one.
        EXPECT_THAT(Loaded(), SizeIs(before.size() + 2));
        audio.ClearBeforeLastSnapshot();
        EXPECT_EQ(Loaded(), before);
    }
    EXPECT_EQ(server.Count("/sounds-storage/music/lol.ogg"), 1);

    EXPECT_TRUE(audio.ReleaseSounds({{Music, "lol"}, {FX, "click"}}));
    EXPECT_THAT(Loaded(), Not(Contains("click")));
    EXPECT_FALSE(audio.ReleaseSounds({{Default, "click"}}));
}

TEST_F(RemoteSounds, AClipThatCannotBeHadSparesTheOthersAndIsTriedAgain) {
    ASSERT_TRUE(Install());
    server.Misbehave("/sounds-storage/fx/click.ogg", {.status = 404, .times = 1});
    server.Serve("/sounds-storage/music/lol.ogg", "no sound");
    // Success although only demo_voice of the five is added: with the 10 clips from start-up that
    // makes 11.
    EXPECT_TRUE(Prepare({{FX, "click"}, {Music, "lol"}, {FX, "unknown"}, {FX, "gravik_inactive1_ru"}, {Voice, "demo_voice"}}));
    EXPECT_THAT(Loaded(), AllOf(Contains("demo_voice"), SizeIs(11)));
    EXPECT_EQ(log.Count("не могу дать звук по ключу: click"), 1);
    EXPECT_EQ(log.Count("clip name is null or empty string from path:"), 1);
    EXPECT_EQ(log.Count("Don't have -="), 1);

    server.Serve("/sounds-storage/music/lol.ogg", *ReadFile(PackagedRoot() / "app/resources/sounds-storage-music/lol.ogg"));
    for (const auto& [type, id] : {std::pair{FX, "click"}, {Music, "lol"}}) {
        // A clip that is not loaded answers 0 and begins to load; the single play counted at the
        // end shows that this first request is not made up for later.
        EXPECT_EQ(audio.PlayById({type, id}), 0);
        ASSERT_TRUE(game.WaitUntil([&] { return Loaded().contains(id); })) << id;
        EXPECT_GT(audio.PlayById({type, id}), 0);
        EXPECT_EQ(mixer.TimesPlayed(id), 1);
    }
}

TEST_F(RemoteSounds, WhoWaitsForClipsIsAnsweredThoughTheDatabaseIsReplaced) {
    ASSERT_TRUE(Install());
    const auto preparing = audio.PrepareSounds({{FX, "click"}, {Music, "lol"}});
    audio.PlayById({Voice, "demo_voice"});
    audio.InitDefaultDatabase("Eng");
    EXPECT_TRUE(game.Await(preparing));
}

TEST_F(RemoteSounds, AModuleAddsItsOwnClips) {
    audio.Initialise(std::make_shared<LazyAudioDatabase>(content));
    UrlProtocols::SetConfig(Json::Members{{"pop", "sounds-storage://fx/fx_bubble_burst.ogg"}});
    // tap is listed twice and the first entry counts: the address and the clip checked below are
    // click's.
    const std::string module = R"([{"AudioFiles": [{"ClipId": "pop", "UrlToFile": "$pop"},
        {"ClipId": "tap", "UrlToFile": "sounds-storage://fx/click.ogg"}, {"ClipId": "tap", "UrlToFile": "sounds-storage://fx/no.ogg"}]}])";
    // Ids not yet added cannot be loaded, so this fails, whereas a broken text yields no clips and
    // succeeds, with one line in the log.
    EXPECT_FALSE(game.Await(PreloadModuleSounds(audio, module)));
    EXPECT_TRUE(game.Await(PreloadModuleSounds(audio, "{broken")));
    EXPECT_EQ(log.Count("Deserialization exception"), 1);

    AddSoundsOfModuleInDatabase(audio, module);
    // Here tap points to no.ogg, but the id is known already, so its first address stays.
    AddSoundsOfModuleInDatabase(audio, Replace(module, "click", "no"));
    EXPECT_THAT(Loaded(), IsEmpty());
    EXPECT_TRUE(game.Await(PreloadModuleSounds(audio, module)));
    EXPECT_TRUE(fs::exists(cache / "http-sounds-storage-localhost/fx/fx_bubble_burst.ogg"));
    EXPECT_EQ(*GetClipUrl(audio, FX, "tap"), Format("http://sounds-storage.localhost:{0}/fx/click.ogg", server.Port()));

    // tap is loaded already and keeps its clip, so click sounds and not other; own, which the
    // module's text does not name, is added.
    EXPECT_TRUE(PreloadClips(audio, {{"tap", TestTone("other", 1)}, {"own", TestTone("own", 1)}}, FX));
    for (const char* id : {"pop", "tap", "own"}) audio.PlayById({FX, id});
    EXPECT_THAT(mixer.Sounding(), ElementsAre("fx_bubble_burst", "click", "own"));

    EXPECT_FALSE(GetClipUrl(audio, Voice, "tap"));
    audio.InitDefaultDatabase("Eng");
    EXPECT_FALSE(GetClipUrl(audio, FX, "click"));
}

}
