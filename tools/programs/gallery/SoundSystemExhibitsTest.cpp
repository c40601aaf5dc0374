/*
 * Plays the sound demos as a visitor would, by tapping buttons and dragging a slider, and checks
 * the outcome both in the mixer and in the labels on the page. The fixture opens an exhibit and
 * finds its widgets by path below the audio view. The tests cover the separate channels, a volume
 * and music that last into another scene, and sounds that are fetched on the first tap.
 */
#include "app/sound/AudioSystem.h"
#include "app/sound/databases/IAudioDatabase.h"
#include "app/sound/views/AudioView.h"
#include "engine/Rehearsal.h"
#include "engine/base/TestLog.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"
#include "engine/sound/Mixer.h"
#include "tools/programs/gallery/Gallery.h"
#include "tools/programs/gallery/Menu.h"
#include <gmock/gmock.h>

using namespace engine;
using namespace app;
using namespace testing;

namespace {

struct SoundDemo : Test {
    void Open(const std::string& exhibit) {
        gallery::Open(game, exhibit);
        game.Play(0.1f);
    }

    // The view is searched for on each call and not kept, because a scene change within a test
    // replaces it.
    Object& At(std::string_view path) { return *game.Root().FindBelow<AudioView>()->object->At(path); }
    std::string Shown(std::string_view path) { return At(path).Get<Label>().text; }
    void Tap(std::string_view path) {
        game.Tap(At(path));
        // The meters and the caption are written in Update, so a frame has to pass before Shown
        // can read the result of a tap.
        game.Frame();
    }

    TestLog log;
    Rehearsal game;
    Mixer& mixer = Mixer::Current();
};

TEST_F(SoundDemo, EachButtonPlaysOnItsChannelAndShowsIt) {
    Open("sound-system");
    for (const char* button : {"Voice/Play", "Voice/Play", "Music/Play", "Ambient/Play", "Effects/Play", "Effects/Play"})
        Tap(button);
    EXPECT_THAT(mixer.Sounding(), UnorderedElementsAre("demo_voice", "lol", "ambient_meadow", "click", "click"));
    // The second tap on the voice button started nothing new, while the two taps on the effects
    // button sound together as two clicks.
    EXPECT_EQ(mixer.TimesPlayed("demo_voice"), 1);
    EXPECT_EQ(Shown("Voice/Clip"), "demo_voice");
    EXPECT_EQ(Shown("Effects/Clip"), "click × 2");

    Tap("Voice/Stop");
    EXPECT_THAT(mixer.Sounding(), Not(Contains("demo_voice")));
    EXPECT_EQ(Shown("Voice/Clip"), "quiet");
    // Counted beforehand, so that only the line played from here on can add the one expected
    // entry.
    const int logged = log.Logged("end");
    Tap("Voice/Play");
    game.Play(7);
    EXPECT_EQ(log.Logged("end"), logged + 1);
}

TEST_F(SoundDemo, TheSliderMutesTheMusicWhichGoesOnIntoTheNextScene) {
    Open("sound-system");
    Tap("Music/Play");
    game.Play(1);
    EXPECT_GT(mixer.Loudness(), 0.001f);
    const Vector slider = game.ScreenPointOf(At("Music/Volume"));
    game.Drag(slider, slider - Vector{200, 0});
    game.Play(0.2f);
    EXPECT_LT(mixer.Loudness(), 1e-4f);

    Tap("Next");
    game.Play(0.1f);
    EXPECT_EQ(Shown("Title"), "The second scene");
    EXPECT_THAT(mixer.Sounding(), ElementsAre("lol"));
    // The new scene's slider shows the volume that was set in the first one, and the voice slider
    // at 1 shows that the other channel was left alone.
    EXPECT_NEAR(At("Music/Volume").Get<Slider>().value, 0, 0.001);
    EXPECT_EQ(At("Voice/Volume").Get<Slider>().value, 1);

    game.Tap(*game.Root().FindBelow<gallery::Menu>()->object->At("Back"));
    // The service outlives the change between the demo's scenes, but leaving the exhibit must end
    // it and its music.
    EXPECT_FALSE(AudioSystem::Instance());
    EXPECT_THAT(mixer.Sounding(), IsEmpty());
}

TEST_F(SoundDemo, AServedSoundIsSilentAtTheFirstTapAndPlaysAtTheSecond) {
    Open("remote-sounds");
    // Neither the fetching caption nor the failure caption ends like this, so the wait also proves
    // that the remote sounds were installed.
    ASSERT_TRUE(game.WaitUntil([&] { return Shown("Caption").ends_with("so far: 0"); })) << Shown("Caption");
    const std::tuple<const char*, AudioChannelType, const char*> cases[] = {{"Effects/Play", AudioChannelType::FX, "click"},
                                                                            {"Voice/Play", AudioChannelType::Voice, "demo_voice"},
                                                                            {"Music/Play", AudioChannelType::Music, "lol"}};
    for (const auto& [button, channel, clip] : cases) {
        Tap(button);
        const auto database = AudioSystem::Instance()->AudioDatabase();
        ASSERT_TRUE(game.WaitUntil([&] { return database->AudioDatabase().at(channel)->Sounds().contains(clip); }));
        // The clip has arrived in the database by now, yet the tap that fetched it must not have
        // played it late.
        EXPECT_EQ(mixer.TimesPlayed(clip), 0);
        Tap(button);
        EXPECT_THAT(mixer.Sounding(), Contains(clip));
    }
    // Six taps made three fetches, one for each clip; the second taps were served from what was
    // there.
    EXPECT_THAT(Shown("Caption"), EndsWith("so far: 3"));
}

}
