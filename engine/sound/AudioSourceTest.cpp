/*
 * Plays clips through a source and the Mixer in a test scene, where the output is mixed in memory
 * and can be measured. The fixture makes one source and two tones; a test starts sounds, lets time
 * pass with Play, Frame or PlayUntil, and then looks at loudness, names or elapsed time. Sound
 * moves on only in those calls, so sounds started in a row set off together. Levels are mostly
 * checked as a ratio to one measured earlier, which keeps the tone's own strength out of the
 * numbers.
 */
#include "engine/sound/AudioSource.h"
#include "engine/TestScene.h"
#include "engine/flow/Threads.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/TestSounds.h"
#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct Sound : testing::Test {
    float SecondsUntilSilent() {
        const double start = game.App().GetClock().realTime;
        EXPECT_TRUE(game.PlayUntil([&] { return !source.IsPlaying(); }));
        return float(game.App().GetClock().realTime - start);
    }
    // The mixer tells the loudness of the last frame only. A tenth of a second is six frames at
    // sixty a second, as long as a cut-off source is left to fade, so its remains are gone from
    // the result.
    float SettledLoudness() {
        game.Play(0.1f);
        return mixer.Loudness();
    }

    TestScene game{"engine/sound/test-resources"};
    Mixer& mixer = Mixer::Current();
    AudioSource& source = game.Make<AudioSource>();
    const AudioClip second = TestTone("second", 1), tenSeconds = TestTone("ten", 10);
    // A tolerance of one frame and a hair, since the end of a sound is noticed only when a frame
    // is over.
    static constexpr float frame = 1.01f / 60;
};

}

TEST_F(Sound, EndsOnTheVirtualClock) {
    // The order matters, as all cases share one source and each inherits its clip, loop and pitch.
    // "From a time" still has the ten-second clip, so 10 - 7 = 3 seconds are left. "Loop let go"
    // has the one-second clip from "delayed": after 5.25 seconds it is 0.25 into its sixth round,
    // and 0.75 remain. Pitch comes last because it stays at 4, where ten seconds take 2.5.
    const struct {
        const char* name;
        std::function<void()> start;
        float seconds;
    } cases[] = {
        {"short", [&] { source.Play(second); }, 1},
        {"longer than what is decoded ahead", [&] { source.Play(tenSeconds); }, 10},
        {"from a time", [&] { source.SetTime(7), source.Play(); }, 3},
        {"from the start again", [&] { source.Play(), game.Play(2), source.Play(); }, 10},
        {"moved while it plays", [&] { source.Play(), game.Play(1), source.SetTime(9.5f); }, 0.5f},
        {"delayed", [&] { source.clip = second, source.PlayDelayed(0.5f); }, 1.5f},
        {"paused", [&] { source.Play(), game.Play(0.25f), source.Pause(), game.Play(3), source.Resume(); }, 0.75f},
        {"loop let go", [&] { source.loop = true, source.Play(), game.Play(5.25f), source.loop = false; }, 0.75f},
        {"one-shot never loops", [&] { source.loop = true, source.PlayOneShot(second); }, 1},
        {"missing clip", [&] { source.loop = false, source.Play({}); }, 0},
        {"time stands still", [&] { game.scope->GetClock().scale = 0, source.Play(second); }, 1},
        {"pitch", [&] { source.pitch = 4, source.Play(tenSeconds); }, 2.5f},
    };
    for (const auto& one : cases) {
        one.start();
        EXPECT_NEAR(SecondsUntilSilent(), one.seconds, frame) << one.name;
    }
}

// The clip has 1320 samples, 33 whole waves of 40, so its end joins its start smoothly and a dip
// in loudness can only be a gap. The 0.1 seconds of settling and the 1.9 of watching make 2; 18
// rounds take 1.98, which leaves the source 0.02 into the next.
TEST_F(Sound, LoopsWithoutAGap) {
    source.loop = true;
    source.Play(TestTone("short", 0.11f));
    const float full = SettledLoudness();
    EXPECT_FALSE(game.PlayUntil([&] { return mixer.Loudness() < full * 0.95f; }, 1.9f));
    EXPECT_NEAR(source.Time(), std::fmod(2.f, 0.11f), 0.001f);
}

TEST_F(Sound, TheNextClipFollowsWithoutAGap) {
    source.Play(second);
    const float full = SettledLoudness();
    // The one-second clip is queued as four pieces of 0.25 seconds. When the first has been
    // played, 0.75 are left, which is less than the one second that EndsSoon asks for. Two seconds
    // of watching from there cross the seam and end before both clips do, at 3.
    ASSERT_TRUE(game.PlayUntil([&] { return source.EndsSoon(); }));
    source.PlayNext(TestTone("next", 2));
    EXPECT_FALSE(game.PlayUntil([&] { return mixer.Loudness() < full * 0.95f; }, 2));
    SecondsUntilSilent();
    EXPECT_NEAR(game.App().GetClock().unscaledTime, 3, 2 * frame);

    source.Play(second);
    ASSERT_TRUE(game.PlayUntil([&] { return source.EndsSoon(); }));
    source.PlayNext(tenSeconds);
    game.Frame();
    // The seam still lies ahead, so the position counted from the next clip's start is negative.
    // Holding the sound seeks to that position, which is raised to 0: the rest of the first clip
    // is dropped, and all ten seconds are left.
    source.Pause();
    game.Play(2);
    source.Resume();
    EXPECT_NEAR(SecondsUntilSilent(), 10, frame) << "after a pause it begins at once";
}

TEST_F(Sound, ChangedClipWaitsForTheNextPlayAndOneShotsOverlap) {
    source.Play(tenSeconds);
    source.clip = second;
    source.PlayOneShot(TestTone("shot", 2));
    game.Play(1.5f);
    EXPECT_THAT(mixer.Sounding(), ElementsAre("ten", "shot"));
    EXPECT_NEAR(source.Time(), 1.5f, 0.001f);
    // Only the main sound is replaced. The one-shot keeps its place and is not started again, and
    // the new sound goes behind it.
    source.Play();
    EXPECT_THAT(mixer.Sounding(), ElementsAre("shot", "second"));
    EXPECT_EQ(mixer.TimesPlayed("shot"), 1);
}

TEST_F(Sound, CopiesThatSetOffTogetherAreHeardAsOneButEndEachForItself) {
    AudioSource &soft = game.Make<AudioSource>(), &loud = game.Make<AudioSource>();
    soft.volume = 0.5f;
    soft.Play(second);
    const float half = SettledLoudness();
    // Started anew, so that this sound and the two one-shots set off in the same instant. Of the
    // three only a full one is heard, twice as loud as the half before.
    soft.Play(second);
    loud.PlayOneShot(second);
    loud.PlayOneShot(second);
    EXPECT_NEAR(SettledLoudness() / half, 2, 0.02f);
    EXPECT_EQ(mixer.Sounding().size(), 3u);
    loud.Stop();
    EXPECT_NEAR(SettledLoudness() / half, 1, 0.01f);
    source.volume = 0.5f;
    // This one begins 0.2 seconds after the soft one, far more than the 0.03 that make a copy.
    // That is 60 whole waves of the 300 Hz tone, so the two halves add up to exactly double.
    source.Play(second);
    EXPECT_NEAR(SettledLoudness() / half, 2, 0.02f) << "a later one is no copy";
    EXPECT_TRUE(game.PlayUntil([&] { return !soft.IsPlaying(); }, 1));
    EXPECT_TRUE(source.IsPlaying());
}

TEST_F(Sound, LevelsMultiply) {
    source.group = "Music";
    source.Play(tenSeconds);
    const float full = SettledLoudness();
    ASSERT_GT(full, 0.1f);
    mixer.SetDecibels("Voice", -40);
    source.volume = 0.5f;
    EXPECT_NEAR(SettledLoudness() / full, 0.5f, 0.01f);
    // A level of -6.02 dB is a factor of one half. With the volume that gives 0.5 * 0.5 * 0.5 =
    // 0.125, and the -40 dB of the other group must not show. At distance 3, between 1 and 5, half
    // of that is left.
    mixer.SetDecibels("Music", -6.02f);
    mixer.SetDecibels(Mixer::master, -6.02f);
    EXPECT_NEAR(SettledLoudness() / full, 0.125f, 0.01f);
    source.spatialBlend = 1;
    source.maxDistance = 5;
    source.object->position = {3, 0};
    EXPECT_NEAR(SettledLoudness() / full, 0.0625f, 0.01f);
    source.mute = true;
    EXPECT_LT(SettledLoudness(), 1e-4f);
    EXPECT_TRUE(source.IsPlaying());
}

TEST_F(Sound, AFadeTakesThePlaceOfTheOneBefore) {
    mixer.Fade(Mixer::master, Mixer::silence, 2);
    game.Play(1);
    EXPECT_NEAR(mixer.Decibels(Mixer::master), -40, 2);
    mixer.Fade(Mixer::master, 0, 1);
    // Longer than either fade had to go, so a first one still running would have pulled the level
    // back down to silence.
    game.Play(3);
    EXPECT_EQ(mixer.Decibels(Mixer::master), 0);
}

TEST_F(Sound, WaitsWhileTheAppIsPaused) {
    source.Play(second);
    game.Play(0.5f);
    game.SetPaused(true);
    game.Play(2);
    EXPECT_LT(mixer.Loudness(), 1e-4f);
    game.SetPaused(false);
    EXPECT_NEAR(SecondsUntilSilent(), 0.5f, frame);
}

TEST_F(Sound, StopsWithItsObjectAndItsScope) {
    const std::function<void(Object&)> endings[] = {[](Object& object) { object.SetActive(false); },
                                                    [](Object& object) { object.Destroy(); },
                                                    [](Object& object) { object.GetScope().End(); }};
    for (const auto& end : endings) {
        AudioSource& one = game.Make<AudioSource>();
        one.Play(tenSeconds);
        one.PlayOneShot(tenSeconds);
        EXPECT_GT(SettledLoudness(), 0.1f);
        end(*one.object);
        // Playing after the end must start nothing. The next frame still holds the fading rest,
        // and six more bring exactly 0.
        one.Play();
        game.Frame();
        EXPECT_GT(mixer.Loudness(), 0) << "cut off at full wave, it ticks";
        EXPECT_EQ(SettledLoudness(), 0);
    }
}

TEST_F(Sound, WhatFadesOutMakesRoomForWhatBegins) {
    // In the second turn 200 fading sources and 200 new ones would need 400. The fading ones have
    // to give way, or some new sounds would get no source and count as over.
    for (int turn = 0; turn < 2; ++turn) {
        source.Stop();
        for (int i = 0; i < 200; ++i) source.PlayOneShot(second); // of the 256 that OpenAL plays at once
        game.Frame();
        EXPECT_EQ(mixer.Sounding().size(), 200u);
    }
}

TEST_F(Sound, ComesFromFilesAndBytes) {
    game.Load(R"({"AudioSource": {"clip": "move", "playOnStart": true}})");
    EXPECT_GT(SettledLoudness(), 0.001f);
    EXPECT_THAT(mixer.Sounding(), ElementsAre("move"));

    const auto file = *game.scope->resources.Find("move", {".ogg"});
    const auto clip = game.Await(OnWorker([file] { return AudioClip::FromFile(file); }));
    ASSERT_TRUE(clip);
    source.Play(*clip);
    EXPECT_NEAR(SecondsUntilSilent(), clip->Length(), frame);

    EXPECT_FALSE(AudioClip::FromBytes("page", "<html>Not found</html>"));
    EXPECT_FALSE(AudioClip::FromBytes("nothing", ""));
    game.Load(R"({"AudioSource": {"clip": "mvoe", "playOnStart": true}})");
    EXPECT_THAT(game.TakeFaults(), ElementsAre(HasSubstr("no sound 'mvoe'")));
}
