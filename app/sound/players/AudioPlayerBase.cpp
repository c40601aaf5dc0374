/*
 * Keeps the wrapped sources of one channel and does the stopping, pausing and fading that its
 * players share. One fade and one stopping flag serve the whole channel: Fade replaces the running
 * fade and clears the flag, StopSmoothly sets it, and Stop ends both. The methods go through
 * Sources(), which leaves out sources that have been destroyed since.
 */
#include "app/sound/players/AudioPlayerBase.h"
#include "app/sound/players/AudioSourceFactory.h"

using namespace engine;

namespace app {

AudioPlayerBase::AudioPlayerBase(Owner& service, const IAudioSystem::Sources& engineSources, const std::string& mixerGroup)
    : Companion(service) {
    for (const Ref<AudioSource>& source : engineSources)
        if (source) sources.push_back(WrapAudioSource(*source, mixerGroup));
}

void AudioPlayerBase::Stop() {
    stopping = false;
    // Before the volume is set back, or a running fade would go on changing it.
    fade.Stop();
    for (CindralAudioSource* slot : Sources()) {
        slot->source->Stop();
        // A fade may have left it anywhere down to 0, and CindralAudioSource::Play does not set
        // it.
        slot->source->volume = 1;
    }
}

void AudioPlayerBase::StopById(const std::string& clipName) {
    for (CindralAudioSource* slot : Sources())
        if (slot->clipName == clipName) slot->source->Stop();
}

void AudioPlayerBase::SetPausedById(const std::string& clipName, bool paused) {
    for (CindralAudioSource* slot : Sources()) {
        if (slot->clipName != clipName) continue;
        if (paused) slot->source->Pause();
        else slot->source->Resume();
    }
}

void AudioPlayerBase::StopSmoothly() {
    const auto used = UsedSources();
    // Also true when no source was used, so back() below has an element to return.
    if (std::ranges::none_of(used, &CindralAudioSource::IsPlaying)) return Stop();
    Fade(*used.back(), 0).OnComplete([this] { Stop(); });
    // Only after Fade, which clears the flag.
    stopping = true;
}

// A fade that is not part of a smooth stop goes on.
void AudioPlayerBase::FinishStopping() {
    if (stopping) Stop();
}

void AudioPlayerBase::Restart() {
    Stop();
    for (CindralAudioSource* slot : Sources()) slot->Restart();
}

AudioChannelStatus AudioPlayerBase::GetStatus() const {
    const auto used = UsedSources();
    // all_of is true for an empty list, hence the first test. With three sources of which two were
    // used, the channel is busy while both play, and free as soon as one ends.
    const bool busy = !used.empty() && std::ranges::all_of(used, &CindralAudioSource::IsPlaying);
    return busy ? AudioChannelStatus::Busy : AudioChannelStatus::Free;
}

std::vector<CindralAudioSource*> AudioPlayerBase::Sources() const {
    std::vector<CindralAudioSource*> living;
    for (const Ref<CindralAudioSource>& slot : sources)
        if (slot && slot->source) living.push_back(slot.Get());
    return living;
}

std::vector<CindralAudioSource*> AudioPlayerBase::UsedSources() const {
    auto used = Sources();
    std::erase_if(used, [](const CindralAudioSource* slot) { return !slot->clipName; });
    return used;
}

CindralAudioSource* AudioPlayerBase::OnlySource() const {
    const auto living = Sources();
    return living.empty() ? nullptr : living.front();
}

bool AudioPlayerBase::Holds(const std::string& clipName) const {
    const CindralAudioSource* slot = OnlySource();
    return slot && slot->clipName == clipName;
}

Tween AudioPlayerBase::Fade(CindralAudioSource& slot, float volume) {
    stopping = false;
    fade.Stop();
    // Starts from the present volume, so a fade that replaces another does not jump: from 0.8 to
    // 0, half the time gives 0.4. The source is held by reference and tested, as it may be
    // destroyed meanwhile.
    const auto step = [source = slot.source, from = slot.source->volume, volume](float share) {
        if (source) source->volume = std::lerp(from, volume, share);
    };
    fade = AnimateShare(*this, SMOOTH_TIME, Ease::Linear, step).Unscaled(); // sound goes on while time stands still
    return fade;
}

}
