/*
 * Tests Sounds in a bare scene with the ids of the test resources, several of which play the same
 * clip "click". The tests start and stop sounds, let time pass with game.Play, and then ask the
 * mixer what was started and what still sounds. Overlap, variants, fades and channel pauses each
 * have a test.
 */
#include "games/shared/sound/Sounds.h"
#include "engine/TestScene.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Mixer.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace shared;
using testing::ElementsAre;

namespace {

struct GameSounds : testing::Test {
    GameSounds() { game.scope->resources.SearchFirst("games/shared/resources"); }
    Sounds& sounds() { return Sounds::Of(*game.scope); }
    std::vector<std::string> Sounding() {
        // A frame runs first, so that Draw has held the paused channels before the mixer is asked.
        game.Frame();
        return mixer.Sounding();
    }

    TestScene game{"games/shared/test-resources"};
    Mixer& mixer = game.Get<Mixer>();
};

}

TEST_F(GameSounds, ASecondPlayOverlapsRestartsOrIsSkipped) {
    // The id, how often its clip is started by two calls of Play, and how many sound afterwards.
    const std::tuple<std::string, int, std::size_t> cases[] = {
        {"click", 2, 2}, {"restarts", 2, 1}, {"skips", 1, 1}, {"hum", 1, 1}};
    for (const auto& [id, started, sounding] : cases) {
        sounds().StopAll();
        mixer.ForgetPlayed();
        sounds().Play(id);
        sounds().Play(id);
        EXPECT_EQ(mixer.TimesPlayed("click"), started) << id;
        EXPECT_EQ(Sounding().size(), sounding) << id;
    }
}

TEST_F(GameSounds, VariantsNeverRepeatAndAWrongIdIsAFault) {
    for (int i = 0; i < 20; ++i) sounds().Play("varies");
    const auto& played = mixer.Played();
    EXPECT_EQ(std::ranges::adjacent_find(played, {}, &PlayedSound::clip), played.end());
    sounds().Play("clack");
    EXPECT_THAT(game.TakeFaults(), ElementsAre("no sound 'clack'"));
}

TEST_F(GameSounds, ALoopAskedForDuringItsFadeOutPlaysOn) {
    const AudioSource& source = sounds().Play("hum");
    game.Play(2);
    sounds().Stop("hum");
    game.Play(0.5f);
    // Half of the one-second fade has taken the volume from 0.8 to 0.4; the next Play turns it
    // round from there.
    EXPECT_NEAR(source.volume, 0.4f, 0.02f);
    EXPECT_FALSE(sounds().IsPlaying("hum"));
    sounds().Play("hum");
    game.Play(2);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_EQ(source.volume, 0.8f);
    sounds().Stop("hum");
    game.Play(1.1f);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(GameSounds, APausedChannelHoldsWhatPlaysAndWhatIsStartedMeanwhile) {
    sounds().Play("hum");
    sounds().SetPaused(Channel::FX, true);
    sounds().Play("cheer");
    game.Play(5);
    EXPECT_THAT(Sounding(), ElementsAre("click")); // the hum, on its own channel
    sounds().SetPaused(Channel::Ambient, true);
    EXPECT_THAT(Sounding(), ElementsAre("click")) << "ambience fades first";
    // Longer than the one second in which a background channel fades, so the hum is held by now.
    game.Play(1.1f);
    sounds().SetPaused(Channel::FX, false);
    EXPECT_THAT(Sounding(), ElementsAre("cheer"));
    sounds().SetPaused(Channel::Ambient, false);
    game.Play(1.1f);
    EXPECT_GT(game.Get<Mixer>().Gain(Sounds::GroupOf(Channel::Ambient)), 0.9f);
}
