// Makes a source for a channel: silent at first, and routed to the channel's mixer group.
#pragma once
#include "app/sound/AudioPlayTask.h"
#include "app/sound/players/CindralAudioSource.h"

namespace app {

class AudioSystem;

// On a new object that survives scene loads; on one that goes with the newest scene; none at all; one of the service's own.
NAMED_ENUM(FactoryType, CindralIndestructible, CindralDestructible, NullFactory, InSceneFactory);

// None also if the service has several sources for the channel, and all are playing.
engine::Ref<CindralAudioSource> CreateAudioSource(AudioSystem& service, FactoryType factory, AudioChannelType type);
engine::Ref<CindralAudioSource> WrapAudioSource(engine::AudioSource& source, const std::string& mixerGroup);

}
