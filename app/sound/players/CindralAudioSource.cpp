/*
 * Plays commands on one source and, for a bound sound, moves it after the followed object in every
 * LateUpdate. Play, Restart, the end trigger and the loss of that object all go through
 * ResetAudioSource, so that no binding, position or pitch is carried into the next sound.
 */
#include "app/sound/players/CindralAudioSource.h"

using namespace engine;

namespace app {

void CindralAudioSource::LateUpdate() {
    if (!binding) return;
    if (binding->followed) object->SetWorldPosition(binding->followed->WorldPosition());
    else ResetAudioSource();
}

void CindralAudioSource::Record(const PlayCommand& command) {
    clipName = command.ClipName();
    source->clip = command.clips.front();
}

void CindralAudioSource::Play(const PlayCommand& command) {
    // Must come first, since it would wipe the 3D settings made below. The volume is left alone,
    // so a fade-in can set it beforehand.
    ResetAudioSource();
    Record(command);
    if (command.binding) Set3DSettings(*command.binding);
    source->loop = command.loop;
    source->patient = command.patient;
    source->Play();
}

void CindralAudioSource::Restart() {
    ResetAudioSource();
    source->clip = {};
    clipName.reset();
}

void CindralAudioSource::Set3DSettings(const Binding3D& newBinding) {
    binding = newBinding;
    source->spatialBlend = binding->setting.spatialBlend;
    source->minDistance = binding->setting.minDistance;
    source->maxDistance = binding->setting.maxDistance;
    source->pitch = binding->setting.pitch;
    // The trigger may fire after this component is gone, hence the tested reference.
    binding->endTrigger.Subscribe([self = Ref(this)] {
        if (self) self->ResetAudioSource();
    });
    binding->endTrigger.AddTo(*object);
}

void CindralAudioSource::ResetAudioSource() {
    if (binding) binding->endTrigger.ReleaseTrigger(); // or it would end a later sound
    binding.reset();
    object->SetWorldPosition({});
    source->Stop();
    source->pitch = 1;
    source->spatialBlend = 0;
}

}
