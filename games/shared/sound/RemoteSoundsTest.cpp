/*
 * Checks against a mock host what RemoteSounds fetches, plays and reports when clips come late,
 * fail or cannot be had. The fixture serves a small clip list, and each test first calls Begin,
 * which starts the host and the visit and fetches that list. The tests then count requests and
 * played clips, or make the host misbehave on the voice files while the list stays reachable.
 */
#include "games/shared/sound/RemoteSounds.h"
#include "devserver/DevServer.h"
#include "engine/sound/Mixer.h"
#include "games/shared/Shared.h"
#include "games/shared/testing/GameTest.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace {

struct SoundsFromTheHost : GameTest {
    SoundsFromTheHost()
        : GameTest(
              {"probe", {"games/shared/test-resources", "games/shared/resources"}, "Root", "mock_dto", AddSharedComponents}) {
        // Both blocks hold a "one", but with different files, so a mix-up of channels shows in the
        // request counts.
        host->Content().Serve("/main-cdn/audio/eng.json", R"([
            { "Type": 1, "AudioFiles": [{ "ClipId": "one", "UrlToFile": "content://voice/en/one.ogg" },
                                        { "ClipId": "two", "UrlToFile": "content://voice/en/two.ogg" },
                                        { "ClipId": "lost", "UrlToFile": "" }] },
            { "Type": "FX", "AudioFiles": [{ "ClipId": "three", "UrlToFile": "content://voice/en/three.ogg" },
                                           { "ClipId": "one", "UrlToFile": "content://voice/en/two.ogg" }] }])");
    }
    bool Begin() {
        host->Start();
        sounds = &RemoteSounds::Of(*host->scope);
        game.Await(Visit::Of(*host->scope).Begin());
        return game.Await(sounds->FetchList());
    }
    int Popups() const { return host->Count("game.bi.show_connection_error_popup"); }

    RemoteSounds* sounds = nullptr;
};

}

TEST_F(SoundsFromTheHost, AClipIsFetchedOnceAndDoesNotBeginAfterItsStop) {
    ASSERT_TRUE(Begin());
    sounds->Play(Channel::FX, "three", true);
    sounds->Stop(Channel::FX, "three");
    // Waits until the clip is there; had the stop been forgotten, it would sound in the next
    // frame.
    game.Await(sounds->Prepare(Channel::FX, {"three"}));
    game.Frame();
    EXPECT_FALSE(sounds->Busy(Channel::FX));
    EXPECT_GT(sounds->Play(Channel::FX, "three"), 0);
    game.Frame();
    EXPECT_EQ(game.Get<Mixer>().Played().size(), 1u);
    // The first Play and Prepare share one download, and the second Play finds the clip at hand.
    EXPECT_EQ(host->Content().Count("/voice/*"), 1);
}

TEST_F(SoundsFromTheHost, EachChannelHasItsOwnClipOfAName) {
    ASSERT_TRUE(Begin());
    for (const Channel channel : {Channel::Voice, Channel::FX}) game.Await(sounds->Prepare(channel, {"one"}));
    // Only the FX "one" lies in two.ogg; if the voice clip were reused for it, the count would be
    // 0.
    EXPECT_EQ(host->Content().Count("/voice/en/two.ogg"), 1);
}

TEST_F(SoundsFromTheHost, SpeechesWaitOrAreDroppedAndEndEvenWithoutTheirClips) {
    ASSERT_TRUE(Begin());
    std::string ended;
    sounds->Say({.ids = {"one", "lost", "two"}, .onEnd = [&] { ended += "first "; }});
    // Without force it is dropped while the first is spoken, so its onEnd is not called.
    sounds->Say({.ids = {"one"}, .onEnd = [&] { ended += "dropped "; }});
    sounds->Say({.ids = {"lost"}, .force = true, .onEnd = [&] { ended += "silent"; }});
    ASSERT_TRUE(game.WaitUntil([&] { return !sounds->Busy(Channel::Voice); }));
    EXPECT_EQ(ended, "first silent");
    EXPECT_EQ(game.Get<Mixer>().Played().size(), 2u);
}

TEST_F(SoundsFromTheHost, AnOutageBringsOnePopupAndClipsAreTriedAgain) {
    ASSERT_TRUE(Begin());
    host->Content().Misbehave("/voice/*", {.status = 503});
    game.Await(sounds->Prepare(Channel::Voice, {"one", "two"}));
    EXPECT_EQ(Popups(), 1);
    host->Content().Behave();
    // A clip that arrives ends the outage, so the failure of "lost" below brings a second popup.
    game.Await(sounds->Prepare(Channel::Voice, {"one"}));
    EXPECT_GT(sounds->Play(Channel::Voice, "one"), 0);
    game.Await(sounds->Prepare(Channel::Voice, {"lost"}));
    EXPECT_EQ(Popups(), 2);
}

TEST_F(SoundsFromTheHost, ASilentOneIsWaitedForOnceAndNotForLong) {
    ASSERT_TRUE(Begin());
    sounds->packagedStandIns = true;
    host->Content().Misbehave("/voice/*", {.never = true});
    const double begin = game.App().GetClock().realTime;
    for (const char* id : {"one", "two"}) game.Await(sounds->Prepare(Channel::Voice, {id}));
    // Two seconds for both clips, not four: after the first silence the second clip is not waited
    // for.
    EXPECT_NEAR(game.App().GetClock().realTime - begin, 2, 0.2);
    EXPECT_GT(sounds->Play(Channel::Voice, "two"), 0);
    EXPECT_EQ(Popups(), 0);
}
