/*
 * Polls the ALSA mixer for its "Master" control and hands the step to Report, which raises
 * `changed` only if something differs. The coroutine Watch owns the mixer for as long as it loops,
 * and ends at once if there is none. A look that finds no volume leaves the last reported one in
 * place.
 */
#include "engine/device/MediaVolume.h"
#include "engine/scene/Engine.h"
#include <alsa/asoundlib.h>

namespace engine {

namespace {

constexpr double secondsBetweenLooks = 1;

using SystemMixer = std::unique_ptr<snd_mixer_t, decltype(&snd_mixer_close)>;

SystemMixer OpenSystemMixer() {
    snd_mixer_t* opened = nullptr;
    if (snd_mixer_open(&opened, 0) < 0) return {nullptr, snd_mixer_close};
    SystemMixer mixer(opened, snd_mixer_close);
    // The mixer is of use only after all three steps. If one fails, reset closes the handle, and
    // the null result tells Watch to give up.
    if (snd_mixer_attach(opened, "default") < 0 || snd_mixer_selem_register(opened, nullptr, nullptr) < 0 ||
        snd_mixer_load(opened) < 0)
        mixer.reset();
    return mixer;
}

// The step and the highest step. Muted is step 0.
std::optional<std::pair<int, int>> MasterVolumeOf(snd_mixer_t* mixer) {
    // Takes in what other programs have changed since the last look; the values read below would
    // otherwise be old ones.
    if (snd_mixer_handle_events(mixer) < 0) return std::nullopt;
    for (snd_mixer_elem_t* control = snd_mixer_first_elem(mixer); control; control = snd_mixer_elem_next(control)) {
        if (std::string_view(snd_mixer_selem_get_name(control)) != "Master") continue;
        long lowest = 0, highest = 0, now = 0;
        // Stays 1 for a control without a mute switch, which thus counts as audible.
        int audible = 1;
        if (snd_mixer_selem_get_playback_volume_range(control, &lowest, &highest) < 0) continue;
        if (snd_mixer_selem_get_playback_volume(control, SND_MIXER_SCHN_MONO, &now) < 0) continue;
        if (snd_mixer_selem_has_playback_switch(control))
            snd_mixer_selem_get_playback_switch(control, SND_MIXER_SCHN_MONO, &audible);
        // Counts from the lowest value: a range of 10 to 74 with the volume at 42 gives step 32 of
        // 64.
        return std::pair(audible ? int(std::min(now, highest) - lowest) : 0, int(highest - lowest));
    }
    return std::nullopt;
}

}

MediaVolume::MediaVolume(Scope& scope) : System(scope) {
    if (Engine::Current().options.live) Watch();
}

void MediaVolume::Report(int newStep, int newHighestStep) {
    if (newStep == step && newHighestStep == highestStep) return;
    step = newStep;
    highestStep = newHighestStep;
    changed.Raise(Fraction());
}

Task<> MediaVolume::Watch() {
    const SystemMixer mixer = OpenSystemMixer();
    if (!mixer) co_return;
    // The first look comes before the first wait, so the starting values don't stand for a whole
    // second.
    do {
        if (const auto volume = MasterVolumeOf(mixer.get())) Report(volume->first, volume->second);
    } while (co_await RealSeconds(secondsBetweenLooks));
}

}
