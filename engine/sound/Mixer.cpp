/*
 * Keeps the level of each group, the list of sources that have sounds, and the Speaker. Sources
 * enter through Admit. At the end of a frame the Mixer drops the idle ones, works out each sound's
 * gain, has the sources pass it on, lets the Speaker mix the frame, and then tells the sources how
 * much time has passed. A change of the app's pause refreshes the sources in between.
 */
#include "engine/sound/Mixer.h"
#include "engine/scene/Engine.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Speaker.h"

namespace engine {

void AddSoundComponents(Components& components) {
    components.Add<AudioSource>();
}

Mixer::Mixer(Scope& scope) : System(scope) {
    // At once: a paused app may get no more frames.
    Engine::Current().pauseChanged.Subscribe(*this, [this](bool) { RefreshSources(); });
}

Mixer::~Mixer() = default;

Mixer& Mixer::Current() {
    return Engine::Current().Get<Mixer>();
}

float Mixer::Decibels(std::string_view group) const {
    const auto at = decibels.find(group);
    return at == decibels.end() ? 0 : at->second;
}

void Mixer::Fade(const std::string& group, float toDecibels, float seconds) {
    // Stopped first, or the old fade would go on setting the same level. The new one starts from
    // wherever the level is now.
    fades[group].Stop();
    fades[group] = Animate(
                       *this, [this, group] { return Decibels(group); }, [this, group](float now) { SetDecibels(group, now); },
                       toDecibels, seconds, Ease::Linear)
                       .Unscaled();
}

// Decibels add where factors multiply: a group at -6.02 under a master at -6.02 gives -12.04, a
// factor of 0.25. At -80 in sum or below, the result is exactly 0. The master itself is not
// counted twice.
float Mixer::Gain(std::string_view group) const {
    const float level = Decibels(master) + (group == master ? 0 : Decibels(group));
    return level > silence ? std::pow(10.f, level / 20) : 0;
}

bool Mixer::Waits(const std::string& group, bool isPatient) const {
    // About -6 dB on the master: at -6 the factor is 0.501 and nothing waits, at -7 it is 0.447
    // and patient sounds do.
    constexpr float understood = 0.5f;
    return Engine::Current().Paused() || ((isPatient || patient.contains(group)) && Gain(master) < understood);
}

int Mixer::TimesPlayed(std::string_view clip) const {
    return int(std::ranges::count(played, clip, &PlayedSound::clip));
}

// Sounds that a louder copy has silenced are listed too; only held ones are left out.
std::vector<std::string> Mixer::Sounding() const {
    std::vector<std::string> names;
    for (const Ref<AudioSource>& source : sources) {
        if (!source) continue;
        for (const AudioSource::Sound& sound : source->sounds)
            if (!source->Held(sound)) names.push_back(sound.clip.Name());
    }
    return names;
}

// The Speaker must exist before a Playback does, so the first sound opens it. A source is listed
// once, however many sounds it has.
void Mixer::Admit(AudioSource& source, PlayedSound sound) {
    const bool live = Engine::Current().options.live;
    if (!speaker) speaker = std::make_unique<Speaker>(live);
    if (!std::ranges::count(sources, Ref(source))) sources.push_back(source);
    sound.at = GetClock().unscaledTime;
    if (!live) played.push_back(std::move(sound));
}

// Copies of a clip that set off together would add up. Only the loudest is heard; the others run along for whoever awaits them.
void Mixer::SetGains() {
    constexpr float together = 0.03f; // seconds apart, as a sound card may begin one a little later
    struct Heard {
        AudioSource::Sound* sound;
        float pitch;
    };
    std::vector<Heard> all;
    for (const Ref<AudioSource>& source : sources) {
        if (!source) continue;
        for (AudioSource::Sound& sound : source->sounds) {
            sound.gain = source->Gain() * sound.volumeScale;
            if (source->Held(sound)) continue;
            const auto copy = std::ranges::find_if(all, [&](const Heard& one) {
                return one.sound->clip == sound.clip && one.pitch == source->pitch &&
                       std::abs(one.sound->playback->Time() - sound.playback->Time()) < together;
            });
            if (copy == all.end()) all.push_back({&sound, source->pitch});
            else if (copy->sound->gain < sound.gain) std::exchange(copy->sound, &sound)->gain = 0;
            else sound.gain = 0;
        }
    }
}

void Mixer::RefreshSources() {
    SetGains();
    for (const Ref<AudioSource>& source : sources)
        if (source) source->Refresh();
}

void Mixer::FrameEnded() {
    // The last loop below uses each source without a check and relies on this.
    std::erase_if(sources, [](const Ref<AudioSource>& source) { return !source || source->sounds.empty(); });
    if (!speaker) return;
    const float seconds = GetClock().unscaledFrameTime;
    // Before the mixing, so that this frame is already heard with the new gains.
    RefreshSources();
    loudness = speaker->Advance(seconds);
    for (const Ref<AudioSource>& source : sources) source->Passed(seconds);
}

}
