/*
 * Plays tones of known length through the sound service and checks on a test mixer what sounded,
 * when and how loud, and which end callbacks came. The fixture gives each channel the same ids,
 * and clip names in capitals keep clip and id apart in the results. A typical test asks for
 * sounds, lets time run with game.Play, and compares the mixer's records and the ended list with
 * what the lengths add up to.
 */
#include "app/sound/databases/ChannelDatabase.h"
#include "app/sound/databases/ChannelsAudioDatabase.h"
#include "app/sound/testing/TestAudio.h"
#include "app/sound/views/MiniGameAudioViewBase.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/TestSounds.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"

using namespace engine;
using namespace app;
using namespace testing;

namespace {

// The tests rely on the packaged list of deleted clips holding this id.
constexpr char deleted[] = "gravik_inactive1_ru";
using Names = std::vector<std::string>;

// Every channel has "a", "b" and "c" of one second and "long" of ten; their clips are named in capitals.
struct Sound : TestAudio {
    Sound() {
        ChannelList channels;
        for (const AudioChannelType type : audioChannels) {
            const auto channel = std::make_shared<ChannelDatabase>(type);
            for (const std::string id : {"a", "b", "c", "long"})
                channel->AddClip(id, TestTone(ToUpper(id), id == "long" ? 10 : 1));
            // Known but empty, as while a clip loads: HasClip finds it, and a phrase made of it
            // takes no time yet still reports its end.
            channel->AddClip("loading", {});
            channels.push_back(channel);
        }
        audio.Initialise(std::make_shared<ExternalAudioDatabase>(channels));
    }

    float Say(const std::string& id, bool force = false) { return audio.PlayById({Voice, id, false, NoteEnd(id), force}); }
    // The id is copied into the callback, which runs long after this call has returned.
    std::function<void()> NoteEnd(std::string id) {
        return [this, id] { ended.push_back(id); };
    }
    Names Played() const {
        Names names;
        for (const PlayedSound& sound : mixer.Played()) names.push_back(sound.clip);
        return names;
    }
    // Counts sounds from 0 and measures from the start of the first one on record.
    double SecondsToStartOf(int sound) const { return mixer.Played().at(sound).at - mixer.Played().front().at; }
    AudioSource& SourceOf(AudioChannelType type) const { return *audio.GetAudioSourceByType(type)->front(); }

    Names ended;
};

TEST_F(Sound, TheVoiceTable) {
    // Each case acts half a second into "a" and then has three seconds. That is enough for "A",
    // "C", "B" in a row, but the unforced "long" between them must be dropped, or its ten seconds
    // would outlast the case.
    const struct {
        const char* what;
        std::function<void()> whileASounds;
        Names played, ended;
    } cases[] = {
        {"idle plays", [] {}, {"A"}, {"a"}},
        {"busy drops", [&] { EXPECT_EQ(Say("b"), 1); }, {"A"}, {"a"}},
        {"forced queues in order", [&] { Say("c", true), Say("long"), Say("b", true); }, {"A", "C", "B"}, {"a", "c", "b"}},
        {"stop empties", [&] { Say("b", true), audio.StopChannel(Voice); }, {"A"}, {}},
        {"restart empties", [&] { Say("b", true), common::RestartContainer::RestartAll(); }, {"A"}, {}},
        {"stopped by id still ends", [&] { audio.StopPlayClip(Voice, "a"); }, {"A"}, {"a"}},
        {"unless another comes first", [&] { audio.StopPlayClip(Voice, "a"), Say("b"); }, {"A", "B"}, {"b"}},
        {"a clip that is loading ends at once", [&] { Say("loading", true), Say("b", true); }, {"A", "B"}, {"a", "loading", "b"}},
        {"a dropped loop does not catch on", [&] { audio.PlayById({Voice, "b", true}); }, {"A"}, {"a"}},
    };
    // The second round stops the game clock: voices must run, queue and end just the same at a
    // time scale of 0.
    for (const float timeScale : {1.f, 0.f}) {
        game.scope->GetClock().scale = timeScale;
        for (const auto& one : cases) {
            SCOPED_TRACE(one.what);
            mixer.ForgetPlayed();
            ended.clear();
            Say("a");
            game.Play(0.5f);
            EXPECT_EQ(audio.GetChannelStatus(Voice), AudioChannelStatus::Busy);
            one.whileASounds();
            game.Play(3);
            EXPECT_EQ(Played(), one.played);
            EXPECT_EQ(ended, one.ended);
            EXPECT_EQ(audio.GetChannelStatus(Voice), AudioChannelStatus::Free);
        }
    }
}

TEST_F(Sound, APhraseAskedForInAnEndCallbackCutsNothingOff) {
    audio.PlayById({Voice, "a", false, [&] { Say("c"); }});
    Say("b", true);
    game.Play(4);
    EXPECT_THAT(ended, ElementsAre("b", "c"));
    // The sounds follow without a gap: "a" from 0, the queued "b" from 1, and "c", asked for when
    // "a" ended, from 2.
    EXPECT_NEAR(SecondsToStartOf(2), 2, 0.1);
}

TEST_F(Sound, APhraseAskedForTheMomentAnotherFallsSilentCostsNoEndCallback) {
    Say("a");
    // Stops at the first moment the channel reports Free. What is asked for right then must not
    // displace the end callback of "a".
    ASSERT_TRUE(game.PlayUntil([&] { return audio.GetChannelStatus(Voice) == AudioChannelStatus::Free; }));
    Say("loading");
    // Not forced, yet it is played and not dropped, because "loading" has no length that could
    // keep the channel busy.
    Say("b");
    game.Play(2);
    EXPECT_THAT(ended, ElementsAre("a", "loading", "b"));
}

TEST_F(Sound, ASequenceWaitsWhileTheAppIsPausedOrTurnedDown) {
    // Two ways to make voices wait: pausing the app, and turning the master group down to silence.
    const std::function<void(bool)> ways[] = {[&](bool waits) { game.SetPaused(waits); },
                                              [&](bool waits) { mixer.SetDecibels(Mixer::master, waits ? Mixer::silence : 0); }};
    for (const auto& letWait : ways) {
        ended.clear();
        audio.PlayVoiceSequence({"a", "b", "c"}, 0, NoteEnd("all"), false);
        game.Play(0.5f);
        letWait(true);
        game.Play(5);
        letWait(false);
        game.Play(0.2f);
        // Only 0.5 + 0.2 seconds of "a" have sounded, so the first word must still be running
        // after five seconds of waiting.
        EXPECT_THAT(mixer.Sounding(), ElementsAre("A"));
        game.Play(2.5f);
        // 0.7 + 2.5 makes 3.2 seconds of sounding time for three seconds of words. Had the wait
        // cut or skipped a word, the callback would be missing or early.
        EXPECT_THAT(ended, ElementsAre("all"));
    }
}

TEST_F(Sound, ALoopingPhraseGivesWayToTheNext) {
    audio.PlayById({Voice, "a", true});
    // The one-second "a" is in its third round by now, which shows that it loops.
    game.Play(2.5f);
    EXPECT_THAT(mixer.Sounding(), ElementsAre("A"));
    audio.PlayVoiceSequence({"b", "c"}, 0, NoteEnd("all"), true);
    // Leaves room for the rest of the current round of "a" and for the two seconds of "b" and "c".
    game.Play(4);
    EXPECT_THAT(ended, ElementsAre("all"));
}

TEST_F(Sound, ASequenceKeepsItsPausesAndSkipsDeletedClips) {
    EXPECT_EQ(audio.PlayVoiceSequence({deleted}, 0, NoteEnd("none"), false), 0);
    // One unknown word spoils the whole sequence, and its end callback does not come either.
    EXPECT_EQ(audio.PlayVoiceSequence({"a", "unknown"}, 0, NoteEnd("broken"), false), 0);
    // 1 + 0.5 + 1: the deleted word adds neither a length nor a second pause.
    EXPECT_EQ(audio.PlayVoiceSequence({"a", deleted, "b"}, 0.5f, NoteEnd("all"), false), 2.5f);
    // The sequence lasts 2.5 seconds, so the callback must be missing at 2.4 and present at 2.7.
    game.Play(2.4f);
    EXPECT_THAT(ended, IsEmpty());
    game.Play(0.3f);
    EXPECT_THAT(ended, ElementsAre("all"));
    EXPECT_THAT(Played(), ElementsAre("A", "B"));
    EXPECT_NEAR(SecondsToStartOf(1), 1.5, 0.04);
}

TEST_F(Sound, NoOtherPhraseGetsInBetweenTwoWordsThatFollowAtOnce) {
    audio.PlayVoiceSequence({"a", "b", "c"}, 0, NoteEnd("all"), false);
    game.Play(1.5f);
    // Starting from 1.5 seconds, this finds the moment at about 2 where "b" has fallen silent and
    // "c" has not begun. The channel reports Free there, but "long" must still be turned away.
    ASSERT_TRUE(game.PlayUntil([&] { return audio.GetChannelStatus(Voice) == AudioChannelStatus::Free; }, 1));
    Say("long");
    game.Play(2);
    EXPECT_THAT(Played(), ElementsAre("A", "B", "C"));
    EXPECT_THAT(ended, ElementsAre("all"));
}

TEST_F(Sound, APhraseThatBeginsInAPauseEndsTheSequence) {
    audio.PlayVoiceSequence({"a", "b"}, 0.5f, {}, false);
    // "a" ends at 1 and "b" is due at 1.5, so 1.2 lies in the pause. The caller's clip takes the
    // channel, and "b" is never said.
    game.Play(1.2f);
    audio.PlayVoiceClip(TestTone("own", 1));
    game.Play(2);
    EXPECT_THAT(Played(), ElementsAre("A", "own"));
}

TEST_F(Sound, MusicAndAmbienceCrossFade) {
    for (const AudioChannelType type : {Music, Ambient}) {
        audio.PlayById({type, "long"});
        game.Play(0.5f);
        // A fade lasts one second, so half the volume is reached after half a second.
        EXPECT_NEAR(SourceOf(type).volume, 0.5, 0.05);
        game.Play(1);
        audio.PlayById({type, "a", true, NoteEnd("a")});
        game.Play(0.75f);
        EXPECT_THAT(mixer.Sounding(), ElementsAre("LONG"));
        // The old sound fades out before the new one begins: 0.75 seconds into the change "LONG"
        // is down to a quarter and "A" is not heard yet.
        EXPECT_NEAR(SourceOf(type).volume, 0.25, 0.05);
        game.Play(3);
        EXPECT_THAT(mixer.Sounding(), ElementsAre("A"));
        EXPECT_EQ(mixer.Played().back().group, NameOf(type));

        audio.StopChannelSmoothly(type);
        game.Play(0.5f);
        EXPECT_NEAR(SourceOf(type).volume, 0.5, 0.05);
        game.Play(0.6f);
        EXPECT_THAT(mixer.Sounding(), IsEmpty());
        // After the fade the source has its full volume back, so the next sound does not inherit
        // the silence.
        EXPECT_EQ(SourceOf(type).volume, 1);
    }
    // "a" was given a callback, but these channels do not call it.
    EXPECT_THAT(ended, IsEmpty());
}

TEST_F(Sound, MusicThatIsChangedAndThenStoppedStaysSilent) {
    // Each action comes in the middle of a change from "long" to "a". It must also cancel the
    // waiting "a", while a later request for "b", even right after a stop, still has to be played.
    const std::pair<std::function<void()>, Names> cases[] = {
        {[&] { audio.StopChannel(Music); }, {}},
        {[&] { audio.StopChannelSmoothly(Music); }, {}},
        {[&] { audio.StopAllAudio(); }, {}},
        {[&] { audio.StopAllAudioSmoothly(); }, {}},
        {[&] { audio.StopPlayClip(Music, "a"); }, {}},
        {[&] { audio.PauseSound(Music, "a"); }, {}},
        {[&] { audio.Restart(); }, {}},
        {[&] { audio.PlayById({Music, "b", true}); }, {"B"}},
        {[&] { audio.StopAllAudioSmoothly(), audio.PlayById({Music, "b", true}); }, {"B"}},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(&one - cases);
        audio.StopAllAudio();
        audio.PlayById({Music, "long"});
        game.Play(1);
        // Drops "LONG" from the record, so Played lists just what starts after the change was
        // asked for.
        mixer.ForgetPlayed();
        audio.PlayById({Music, "a", true});
        // Half of the fade-out is over and "a" has not started, so the action meets a change that
        // is still under way.
        game.Play(0.5f);
        one.first();
        game.Play(2.5f);
        EXPECT_EQ(Played(), one.second);
        EXPECT_EQ(mixer.Sounding(), one.second);
    }
}

TEST_F(Sound, ASmoothStopOfASilentChannelSparesTheNextPhrase) {
    Say("a");
    game.Play(1.5f);
    // "a" ended half a second ago. A fade that started anyway would run on into "long" and pull
    // its volume down.
    audio.StopAllAudioSmoothly();
    Say("long");
    game.Play(2);
    EXPECT_THAT(mixer.Sounding(), ElementsAre("LONG"));
    EXPECT_EQ(SourceOf(Voice).volume, 1);
}

TEST_F(Sound, ASmoothStopSparesWhatIsAskedForDuringIt) {
    for (const AudioChannelType type : {Voice, FX}) {
        audio.PlayById({type, "a", true});
        // The voice channel also gets a phrase that waits behind the looping "a"; the stop must
        // clear both.
        if (type == Voice) audio.PlayById({type, "c", true, {}, true});
        audio.StopAllAudioSmoothly();
        game.Play(0.5f);
        audio.PlayById({type, "b", false, NoteEnd("b")});
        // 1.3 seconds after the stop the looping "a" must be gone, while "b", asked for during the
        // fade, keeps its full volume.
        game.Play(0.8f);
        EXPECT_THAT(mixer.Sounding(), ElementsAre("B"));
        EXPECT_EQ(SourceOf(type).volume, 1);
        game.Play(1);
        EXPECT_THAT(mixer.Sounding(), IsEmpty());
    }
    // One entry for two rounds, because the effects channel does not call end actions.
    EXPECT_THAT(ended, ElementsAre("b"));
}

TEST_F(Sound, AStallDoesNotDelayTheNextWord) {
    audio.PlayVoiceSequence({"a", "b"}, 0, {}, false);
    // A single frame that lasts a whole second and so covers all of "a". The next word must begin
    // within the following 0.1 seconds.
    game.Engine::Frame(1);
    game.Play(0.1f);
    EXPECT_THAT(Played(), ElementsAre("A", "B"));
}

TEST_F(Sound, EffectsOverlapUntilThePoolIsFull) {
    // Counting from 1 leaves one source of the pool free, which "long" then takes.
    for (int i = 1; i < audio.MaxFxChannels(); ++i) audio.PlayById({FX, "a", false, NoteEnd("a")});
    audio.PlayById({FX, "long"});
    // The pool is full, so "b" is dropped, yet the call still answers with its length.
    EXPECT_EQ(audio.PlayById({FX, "b"}), 1);
    EXPECT_EQ(mixer.TimesPlayed("B"), 0);
    EXPECT_EQ(audio.GetChannelStatus(FX), AudioChannelStatus::Busy);

    // Pausing by id reaches all the copies of "a" at once, and paused sounds do not count as
    // sounding.
    audio.PauseSound(FX, "a");
    EXPECT_THAT(mixer.Sounding(), ElementsAre("LONG"));
    audio.UnPauseSound(FX, "a");
    audio.StopPlayClip(FX, "long");
    // Stopping "long" gave back one source, which is enough for the channel to be Free while the
    // copies of "a" still run.
    EXPECT_EQ(audio.GetChannelStatus(FX), AudioChannelStatus::Free);
    const AudioClip own = TestTone("own", 5);
    audio.PlayClip({FX, own});
    EXPECT_THAT(mixer.Sounding(), SizeIs(audio.MaxFxChannels()));
    // The copies of "a" last one second and are over; the five-second clip is the one left.
    game.Play(1.5f);
    EXPECT_THAT(mixer.Sounding(), ElementsAre("own"));
    audio.StopPlayClip(FX, own);
    EXPECT_THAT(mixer.Sounding(), IsEmpty());
    EXPECT_THAT(ended, IsEmpty());
}

TEST_F(Sound, ASoundFollowsItsObjectAndTheChannelOutlivesIt) {
    for (const bool byTrigger : {true, false}) {
        Object& bee = game.App().AddEmptyScene("Another scope").Add("Bee");
        AudioSystemTrigger trigger;
        audio.PlayById3D({Voice, "long"}, bee, {.spatialBlend = 1, .minDistance = 1, .maxDistance = 10, .pitch = 2}, trigger);
        game.Play(0.2f);
        EXPECT_GT(mixer.Loudness(), 0.1f);
        // Twice the maximum distance of 10, so the sound must fade to nothing as its object moves
        // away.
        bee.position = {20, 0};
        game.Play(0.2f);
        EXPECT_LT(mixer.Loudness(), 0.001f);

        if (byTrigger) trigger.RaiseTrigger();
        else bee.Destroy();
        game.Frame();
        EXPECT_THAT(mixer.Sounding(), IsEmpty());
        Say("a");
        trigger.RaiseTrigger(); // it has no say over a later sound
        // Shows that nothing of the 3D settings stuck. At the old pitch of 2 the one-second tone
        // would be over after 0.5 seconds, and at the old position it would be silent.
        game.Play(0.8f);
        EXPECT_GT(mixer.Loudness(), 0.1f);
        audio.StopAllAudio();
    }
}

TEST_F(Sound, WhatIsMissingIsSilence) {
    EXPECT_EQ(audio.PlayById({FX, deleted}), 0);
    // A deleted clip is passed over without the complaint that an unknown one gets below.
    EXPECT_EQ(game.Logged("Don't have"), 0);
    EXPECT_EQ(audio.PlayById({FX, "unknown"}), 0);
    EXPECT_EQ(game.Logged("Don't have -=unknown=- in database -=FX=-"), 1);
    EXPECT_EQ(audio.PlayById({Default, "a"}), 0);
    EXPECT_EQ(game.Logged("Don't have type -=Default=- in database"), 1);
    audio.PauseSound(FX, "unknown");
    EXPECT_EQ(game.Logged("[AudioSystem.PauseSound] exception: NoClipInDatabaseException Don't have"), 1);
    EXPECT_EQ(audio.GetChannelStatus(Default), AudioChannelStatus::SystemError);
    EXPECT_TRUE(audio.HasClip(FX, "loading"));
    EXPECT_FALSE(audio.HasClip(FX, "unknown"));

    // The channel must put up with a voice source that is gone: the request makes no sound, as the
    // empty record at the end confirms.
    SourceOf(Voice).object->Destroy();
    Say("a");
    audio.Initialise(nullptr);
    EXPECT_EQ(audio.PlayById({FX, "a"}), 0);
    EXPECT_EQ(audio.PlayVoiceSequence({"a"}, 0, {}, false), 0);
    // Just one report, because PlayVoiceSequence goes straight to CommandFor and does not log the
    // state itself.
    EXPECT_EQ(game.Logged("[AudioSystem.PlayById] AudioSystem is not ready!"), 1);
    EXPECT_EQ(audio.GetChannelStatus(Voice), AudioChannelStatus::SystemError);
    EXPECT_FALSE(game.Await(audio.PrepareSounds({{FX, "a"}})));
    EXPECT_THAT(Played(), IsEmpty());
}

TEST_F(Sound, ASecondServiceLeavesAndALaterOneTakesOver) {
    // The fixture's service already holds the place, so the newcomer destroys its own object and
    // the scene yields nothing.
    EXPECT_FALSE(game.scope->AddScene("AudioSystem"));
    EXPECT_EQ(AudioSystem::Instance().Get(), &audio);

    const TemporaryFolder folder;
    ASSERT_TRUE(WriteFile(folder / "TextAssets/DeletedClipKeys.json", "[broken"));
    // Puts the broken list ahead of the packaged one, for the service that is created next.
    game.scope->resources.SearchFirst(folder.Path());
    audio.object->Destroy();
    game.scope->AddScene("AudioSystem");
    EXPECT_EQ(game.Logged("[AudioSystem.LoadIgnoredClipKeys] deserialize exception: "), 1);
    AudioSystem::Instance()->InitDefaultDatabase("Eng");
    // A database alone is not enough: the mixer is set in Started, which comes with the first
    // frame.
    EXPECT_FALSE(AudioSystem::Instance()->IsReady());
    game.Frame();
    EXPECT_TRUE(AudioSystem::Instance()->IsReady());
}

TEST_F(Sound, LevelsGoToTheMixerAndComeBackAtTheNextStart) {
    // Decibels are 20 times the base-10 logarithm of the slider, held between -80 and 0: 0.1 gives
    // -20, 0.5 gives -6.02, and 1e-6 would give -120 but stops at -80.
    const std::pair<float, float> cases[] = {{1, 0}, {2, 0}, {0, -80}, {-1, -80}, {1e-6f, -80}, {0.1f, -20}, {0.5f, -6.02f}};
    for (const auto& [slider, decibels] : cases) {
        audio.GetSetting(FX)->setSliderValue(slider);
        EXPECT_NEAR(mixer.Decibels("FX"), decibels, 0.01) << slider;
        EXPECT_NEAR(Preferences::GetFloat("FXVolume", 1), decibels, 0.01) << slider;
    }
    mixer.SetDecibels("FX", 0);
    audio.SetMixer(&mixer);
    // The last case stored -6.02. Setting the mixer again reads that back and turns it into 0.5,
    // although the mixer itself was just reset to 0.
    EXPECT_NEAR(*audio.GetChannelVolume(FX), 0.5, 0.001);
    // No level was stored for music, so it starts at the full 1.
    EXPECT_EQ(audio.GetChannelVolume(Music), 1);
    EXPECT_FALSE(audio.GetSetting(Default));
}

struct View : MiniGameAudioViewBase {
    using MiniGameAudioViewBase::PlayClipWithDelay;
};

TEST_F(Sound, DelayedPlaysWaitInGameTimeAndEndWithTheirView) {
    View& view = game.Make<View>();
    // The delays of 1, 3 and 5 seconds are measured on the game clock, unlike the length of a
    // voice phrase.
    view.PlayClipWithDelay("a", 1, NoteEnd("a"));
    view.PlayClipWithDelay("b", 3, NoteEnd("b"));
    view.PlayClipWithDelay("c", 5, NoteEnd("c"));
    // Two seconds pass with the clock stopped, longer than the first delay, and nothing may start.
    game.scope->GetClock().scale = 0;
    game.Play(2);
    EXPECT_THAT(Played(), IsEmpty());
    game.scope->GetClock().scale = 1;
    // On the clock "a" starts at 1 and ends at 2, and "b" starts at 3. At 3.5 the view goes in the
    // middle of "b", so the callback of "b" is lost and "c", due at 5, never starts.
    game.Play(3.5f);
    view.Destroy();
    game.Play(4);
    EXPECT_THAT(Played(), ElementsAre("A", "B"));
    EXPECT_THAT(ended, ElementsAre("a"));
}

}
