/*
 * Checks where the factory puts new sources, and which of the service's own it lends.
 */
#include "app/sound/players/AudioSourceFactory.h"
#include "app/sound/testing/TestAudio.h"
#include "engine/sound/TestSounds.h"

using namespace engine;
using namespace app;

using SourceFactories = TestAudio;

TEST_F(SourceFactories, OnlyTheIndestructibleSourceOutlivesItsScene) {
    // Has to exist before the destructible source is made, which would otherwise go under the kept
    // object and survive.
    Object& scene = audio.GetScope().AddEmptyScene("Room");
    const auto kept = CreateAudioSource(audio, FactoryType::CindralIndestructible, Music);
    const auto passing = CreateAudioSource(audio, FactoryType::CindralDestructible, Voice);
    EXPECT_EQ(passing->object->name, "Voice");
    EXPECT_EQ(passing->source->group, audio.GetAudioMixerGroupByType(Voice));
    scene.Destroy();
    game.Frame();
    EXPECT_TRUE(kept);
    EXPECT_FALSE(passing);
}

TEST_F(SourceFactories, TheServiceLendsItsFirstSilentSource) {
    const IAudioSystem::Sources& sources = *audio.GetAudioSourceByType(FX);
    // With the first source busy, the second is expected. This needs several FX sources, since a
    // single one is lent even while playing.
    sources[0]->Play(TestTone("tone", 1));
    EXPECT_EQ(CreateAudioSource(audio, FactoryType::InSceneFactory, FX)->source, sources[1]);
}
