// For tests: the app's sound service in a scene, started, without a database yet.
#pragma once
#include "app/sound/AudioComponents.h"
#include "app/sound/AudioSystem.h"
#include "engine/TestScene.h"
#include "engine/sound/Mixer.h"
#include <gmock/gmock.h>

namespace app {

struct TestAudio : testing::Test {
    using enum AudioChannelType;

    engine::TestScene game{"app/resources/AudioSystem", AddAudioComponents};
    AudioSystem& audio = *AudioSystem::Instance();
    engine::Mixer& mixer = engine::Mixer::Current();
};

}
