/*
 * Plays at most one main sound and any number of one-shots beside it, all in one list and told
 * apart by oneShot. Start makes a playback and lists it; Refresh then passes gain, pitch, looping
 * and holding on to each playback, and Passed drops those that are over and counts down the
 * delays. Pause, Resume and Stop reach the one-shots too, while Time and SetTime concern the main
 * sound.
 */
#include "engine/sound/AudioSource.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/Speaker.h"

namespace engine {

AudioSource::AudioSource() = default;
AudioSource::~AudioSource() = default;

void AudioSource::Settings(SettingList& list) {
    list("clip", clip);
    list("volume", volume);
    list("pitch", pitch);
    list("loop", loop);
    list("mute", mute);
    list("group", group);
    list("spatialBlend", spatialBlend);
    list("minDistance", minDistance);
    list("maxDistance", maxDistance);
    list("playOnStart", playOnStart);
    list.Operation("PlaySound", [this] { Play(); });
    list.Operation("StopSound", [this] { Stop(); });
}

void AudioSource::Enabled() {
    // Another component may have started the main sound already, and then it is not begun anew.
    if (playOnStart && !Main()) Play();
}

void AudioSource::Disabled() {
    Stop();
}

const AudioSource::Sound* AudioSource::Main() const {
    const auto at = std::ranges::find(sounds, false, &Sound::oneShot);
    return at == sounds.end() ? nullptr : &*at;
}

void AudioSource::Play(AudioClip newClip) {
    clip = std::move(newClip);
    Play();
}

void AudioSource::PlayDelayed(float seconds) {
    // Asking without delay for the clip that stands paused lets it go on from where it was.
    // Otherwise the main sound is replaced, and the one-shots play on.
    if (const Sound* main = Main(); main && main->paused && main->clip == clip && seconds <= 0) return Resume();
    std::erase_if(sounds, [](const Sound& sound) { return !sound.oneShot; });
    // A time set while nothing played counts for one start, then falls back to 0.
    Start({.clip = clip, .delay = seconds}, std::exchange(startTime, 0));
}

void AudioSource::PlayNext(const AudioClip& next) {
    const auto main = std::ranges::find(sounds, false, &Sound::oneShot);
    if (main == sounds.end()) return Play(next);
    if (!next) return;
    Mixer::Current().Admit(*this, {next.Name(), group, mute ? 0 : volume});
    main->clip = clip = next;
    // The playback is kept and handed the next clip, so no new Sound is listed.
    main->playback->GoOnWith(next);
}

bool AudioSource::EndsSoon() const {
    return !Main() || Main()->playback->EndsSoon();
}

void AudioSource::PlayOneShot(const AudioClip& shot, float volumeScale) {
    Start({.clip = shot, .oneShot = true, .volumeScale = volumeScale}, 0);
}

void AudioSource::Start(Sound sound, float fromSeconds) {
    // Not Running: another component may play this one from its own Created.
    if (!sound.clip || Ended() || !IsEnabled() || !object->Active()) return;
    Mixer::Current().Admit(*this, {sound.clip.Name(), group, mute ? 0 : volume * sound.volumeScale});
    sound.playback = std::make_unique<Playback>(sound.clip, fromSeconds);
    sounds.push_back(std::move(sound)); // it sets off at the frame's end, with the volume that it has by then
}

void AudioSource::Stop() {
    sounds.clear();
    startTime = 0;
}

void AudioSource::Pause() {
    SetPaused(true);
}

void AudioSource::Resume() {
    SetPaused(false);
}

void AudioSource::SetPaused(bool paused) {
    for (Sound& sound : sounds) sound.paused = paused;
}

bool AudioSource::IsPlaying() const {
    // A sound still waiting out its delay counts as playing, since only the paused ones are left
    // out.
    return !Ended() && std::ranges::count(sounds, false, &Sound::paused) > 0;
}

ConditionWait AudioSource::Finished() {
    // Holds a Ref and not a bare pointer, so that the wait also ends when the source is destroyed.
    return Until([self = Ref(this)] { return !self || self->sounds.empty(); });
}

float AudioSource::Time() const {
    return Main() ? Main()->playback->Time() : startTime;
}

void AudioSource::SetTime(float seconds) {
    if (Main()) Main()->playback->Seek(seconds);
    else startTime = seconds;
}

bool AudioSource::Held(const Sound& sound) const {
    // Taking off frame times one by one can leave a tiny rest, so a delay below a tenth of a
    // millisecond counts as over.
    return sound.paused || sound.delay > 1e-4f || Mixer::Current().Waits(group, patient);
}

float AudioSource::Gain() const {
    if (mute) return 0;
    const Mixer& mixer = Mixer::Current();
    const float gain = std::clamp(volume, 0.f, 1.f) * mixer.Gain(group);
    if (spatialBlend <= 0) return gain;
    const float beyond = Distance(object->WorldPosition(), mixer.listener) - minDistance;
    // With distances 1 to 11 and the listener 6 away, 5 / 10 gives 0.5: half the gain at full
    // blend, three quarters at a blend of 0.5. The lower bound avoids a division by zero when both
    // distances are equal.
    const float faded = std::clamp(beyond / std::max(maxDistance - minDistance, 1e-4f), 0.f, 1.f);
    return gain * (1 - faded * std::min(spatialBlend, 1.f));
}

void AudioSource::Refresh() {
    for (Sound& sound : sounds) sound.playback->Follow({sound.gain, pitch, loop && !sound.oneShot, Held(sound)});
}

void AudioSource::Passed(float seconds) {
    std::erase_if(sounds, [](const Sound& sound) { return sound.playback->Over(); });
    for (Sound& sound : sounds)
        if (!sound.paused && !Engine::Current().Paused()) sound.delay -= seconds;
}

}
