/*
 * Finds or creates an AudioSource as the factory type asks, and wraps it for use by a player. The
 * result is null for NullFactory and when no source can be lent, so callers must test it.
 */
#include "app/sound/players/AudioSourceFactory.h"
#include "app/sound/AudioSystem.h"
#include "engine/scene/Scope.h"

using namespace engine;

namespace app {

namespace {

Ref<AudioSource> FreeSourceOf(const IAudioSystem::Sources* sources) {
    if (!sources) return nullptr;
    // A channel's single source is lent even while it plays, and wrapping it then cuts the sound
    // off. Among several, the first idle one is taken.
    for (const Ref<AudioSource>& source : *sources)
        if (source && (sources->size() == 1 || !source->IsPlaying())) return source;
    return nullptr;
}

Ref<AudioSource> NewSource(Scope& scope, bool kept, AudioChannelType type) {
    const std::vector<Object*> scenes = scope.Scenes();
    // With no scene loaded, even a destructible source goes under the kept object.
    Object& parent = kept || scenes.empty() ? scope.Kept() : *scenes.back();
    return parent.Add(NameOf(type)).Add<AudioSource>();
}

}

Ref<CindralAudioSource> CreateAudioSource(AudioSystem& service, FactoryType factory, AudioChannelType type) {
    if (factory == FactoryType::NullFactory) return nullptr;
    const Ref<AudioSource> source = factory == FactoryType::InSceneFactory
                                        ? FreeSourceOf(service.GetAudioSourceByType(type))
                                        : NewSource(service.GetScope(), factory == FactoryType::CindralIndestructible, type);
    return source ? WrapAudioSource(*source, service.GetAudioMixerGroupByType(type).value_or("")) : nullptr;
}

Ref<CindralAudioSource> WrapAudioSource(AudioSource& source, const std::string& mixerGroup) {
    source.group = mixerGroup;
    // Playing is left to the wrapper; the source must not begin by itself.
    source.playOnStart = false;
    source.Stop();
    return source.object->Add<CindralAudioSource>([&](auto& slot) { slot.source = source; });
}

}
