/*
 * Tests the loader against a local server with real archives, and the retry controller against
 * loaders whose outcome is scripted. The fixture publishes one archive per channel, and its tests
 * compare the requests that reach the server with the answers that reach the callback. The
 * controller tests advance the game's time by hand to bring the retries due.
 */
#include "app/sound/bundles/AudioDataLoader.h"
#include "app/content/ContentStore.h"
#include "app/content/testing/TestArchive.h"
#include "app/sound/bundles/BundleLoaderController.h"
#include "app/sound/databases/ChannelsAudioDatabase.h"
#include "app/sound/testing/TestAudio.h"
#include "devserver/DevServer.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

using namespace engine;
using namespace app;
using namespace testing;

namespace {

struct AudioBundles : TestAudio {
    // Packs an archive with a channel list and the one clip it names, and returns where to fetch
    // it. Publishing again replaces the archive under the same address and hash.
    FileConfig Publish(AudioChannelType type) {
        const std::string name = NameOf(type);
        const std::string list = R"({"Type": ")" + name + R"(", "Sounds": [{"Id": "x", "Clip": "clips/bundled"}]})";
        const std::string clip = *ReadFile(PackagedRoot() / "app/resources/sounds-storage-fx/click.ogg");
        PackTestArchive(host / (name + ".zip"), {{name + ".json", list}, {"clips/bundled.ogg", clip}});
        return {server.Url("/" + name + ".zip"), "1"};
    }

    void Load(AudioDataLoader& loader) {
        loader.Load([this](const ChannelList& list, bool success) {
            channels = list;
            answers.push_back(success);
        });
    }
    bool Settled(const ILoader& loader) {
        return game.WaitUntil([&] { return loader.Phase() != LoadingPhase::Loading; });
    }

    TemporaryFolder host;
    devserver::DevServer server{host.Path()};
    ContentStore content;
    // Publish writes into host and asks server for its address, so both must be declared above
    // this member. The order is that of the fields in AudioConfig.
    AudioConfig config{Publish(FX), Publish(Voice), Publish(Music), Publish(Ambient)};
    ChannelList channels;
    std::vector<bool> answers;
};

// Three runs: the first ends at Ambient, the second at Music, and the third gets through.
TEST_F(AudioBundles, AReloadGoesOnWithTheBundleThatFailed) {
    std::vector<LoadingPhase> phases;
    const auto watching = AudioDataLoader::OnLoadingPhaseChange.Subscribe([&](LoadingPhase phase) { phases.push_back(phase); });
    server.Misbehave("/Ambient.zip", {.status = 503, .times = 1});
    // Arrives without a download error, but cannot be unpacked.
    ASSERT_TRUE(WriteFile(host / "Music.zip", "no archive"));
    AudioDataLoader loader(content, config);
    Load(loader);
    ASSERT_TRUE(Settled(loader));
    loader.Reload();
    ASSERT_TRUE(Settled(loader));
    // The hash stays "1", so the new archive is fetched just because the bad copy was deleted
    // after the second run.
    Publish(Music);
    loader.Reload();
    ASSERT_TRUE(Settled(loader));

    std::vector<std::string> asked;
    for (const auto& request : server.Requests()) asked.push_back(request.path);
    // FX succeeded in the first run and is not asked for again. Voice comes last, so no request
    // for it is made until Music is in.
    EXPECT_THAT(asked, ElementsAre("/FX.zip", "/Ambient.zip", "/Ambient.zip", "/Music.zip", "/Music.zip", "/Voice.zip"));
    EXPECT_THAT(answers, ElementsAre(false, false, true));
    // The two reloads raise no second Loading, and the two failures raise nothing.
    EXPECT_THAT(phases, ElementsAre(LoadingPhase::Loading, LoadingPhase::Loaded));
    const auto of = [](AudioChannelType type) { return Pointee(Property(&IChannelDatabase::AudioType, type)); };
    EXPECT_THAT(channels, ElementsAre(of(FX), of(Ambient), of(Music), of(Voice)));
    audio.Initialise(std::make_shared<ExternalAudioDatabase>(channels));
    audio.PlayById({Voice, "x"});
    EXPECT_THAT(mixer.Sounding(), ElementsAre("bundled"));
}

// Four downloads for the first loader, and one for the second, whose Music has another hash: five
// in all.
TEST_F(AudioBundles, OnlyANewHashIsDownloadedAgain) {
    for (const char* hash : {"1", "2"}) {
        config.MusicBundle->Hash = hash;
        AudioDataLoader loader(content, config);
        Load(loader);
        ASSERT_TRUE(Settled(loader));
    }
    EXPECT_EQ(server.Count(), 5);
    EXPECT_EQ(server.Count("/Music.zip"), 2);
}

// The empty configuration fails at its first task without a request. The disposed loader may have
// sent one for FX before it was stopped, hence at most one.
TEST_F(AudioBundles, AMissingBundleFailsAndADisposedLoaderIsQuiet) {
    AudioDataLoader empty(content, {}), disposed(content, config);
    Load(empty);
    Load(disposed);
    disposed.Dispose();
    content.WaitUntilIdle();
    game.Play(0.1f);
    EXPECT_THAT(answers, ElementsAre(false));
    EXPECT_LE(server.Count(), 1);
}

// Reports at once how each reload came out.
struct ScriptedLoader : ILoader, Mortal {
    // The phase is Failed from the beginning, so a new loader puts itself on the controller's list
    // at once.
    ScriptedLoader() { BundleLoaderController::Instance()->HandleLoad(*this); }
    LoadingPhase Phase() const override { return phase; }
    void Reload() override {
        ++reloads;
        phase = nextOutcome;
        BundleLoaderController::Instance()->HandleLoad(*this);
    }

    LoadingPhase phase = LoadingPhase::Failed, nextOutcome = LoadingPhase::Failed;
    int reloads = 0;
};

// Both loaders fail at the start, and the controller stays with the first until it succeeds. Its
// three retries come 3 seconds apart, and a fourth wait brings no more.
TEST(BundleLoaderController, RetriesThreeTimesAndStartsAnewAfterASuccess) {
    TestScene game;
    const auto& controller = game.Make<BundleLoaderController>();
    ScriptedLoader first, second;
    // Puts the checks a little after the moments at which the retries are due.
    game.Play(0.1f);
    for (const int reloads : {1, 2, 3, 3}) {
        game.Play(3);
        EXPECT_EQ(first.reloads, reloads);
    }
    EXPECT_EQ(second.reloads, 0);

    first.nextOutcome = LoadingPhase::Loaded;
    first.Reload();
    // The success of the first starts the second without a wait. That reload fails, and its next
    // retry is due 3 seconds later.
    EXPECT_EQ(second.reloads, 1);
    game.Play(3.1f);
    EXPECT_EQ(second.reloads, 2);
    EXPECT_TRUE(controller.IsHaveFailedLoaders());
    common::RestartContainer::RestartAll();
    // Long enough for a retry scheduled before the restart to come due; the list is empty by then.
    game.Play(4);
    EXPECT_EQ(second.reloads, 2);
    EXPECT_FALSE(controller.IsHaveFailedLoaders());
}

// The first loader leaves a count of one scheduled retry behind. If that count stayed, the new
// loader would wait for a timer that has already run.
TEST(BundleLoaderController, ALoaderThatIsGoneHoldsNobodyUp) {
    TestScene game;
    game.Make<BundleLoaderController>();
    std::optional<ScriptedLoader> loader(std::in_place);
    loader.reset();
    game.Play(4);
    loader.emplace();
    game.Play(4);
    EXPECT_EQ(loader->reloads, 1);
}

}
