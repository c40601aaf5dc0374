// Plays clips. Its sounds ignore the time scale, wait while the app is paused, and stop when it is switched off or destroyed.
#pragma once
#include "engine/scene/Object.h"
#include "engine/sound/AudioClip.h"

namespace engine {

class Playback;

class AudioSource : public Component {
public:
    AudioSource();
    ~AudioSource() override;

    // What the next Play plays; the sound of an earlier one goes on until then.
    AudioClip clip;
    // These act on what is playing, too.
    float volume = 1, pitch = 1;
    bool loop = false, mute = false;
    std::string group;    // of the Mixer
    bool patient = false; // waits as the groups do that the Mixer lets wait
    // At blend 1 the sound fades evenly between these distances from the mixer's listener.
    float spatialBlend = 0, minDistance = 1, maxDistance = 500;
    // Whenever it is switched on.
    bool playOnStart = false;

    void Settings(SettingList& list) override;
    void Enabled() override;
    void Disabled() override;

    // From the start, in place of the last Play's sound; only a paused sound of the same clip goes on where it was.
    void Play() { PlayDelayed(0); }
    void Play(AudioClip newClip);
    void PlayDelayed(float seconds);
    // Without a gap after the last Play's sound, once that EndsSoon; or where a pause between them ends.
    // All clips of such a chain have the same rate and channels.
    void PlayNext(const AudioClip& next);
    // Or nothing plays.
    bool EndsSoon() const;
    // On top of whatever is playing. It never loops.
    void PlayOneShot(const AudioClip& shot, float volumeScale = 1);
    // These four count one-shots in. A sound that waits for its delay is playing, a paused one is not.
    void Stop();
    void Pause();
    void Resume();
    bool IsPlaying() const;
    // Playing or paused; and the wait until it is neither.
    bool HasSound() const { return !sounds.empty(); }
    [[nodiscard]] ConditionWait Finished();

    // Seconds into the clip. Set while nothing plays, it is where the next Play begins.
    float Time() const;
    void SetTime(float seconds);

private:
    friend class Mixer;
    struct Sound {
        AudioClip clip;
        bool oneShot = false, paused = false;
        float volumeScale = 1, delay = 0, gain = 0;
        std::unique_ptr<Playback> playback;
    };
    const Sound* Main() const;
    void Start(Sound sound, float fromSeconds);
    void SetPaused(bool paused);
    bool Held(const Sound& sound) const;
    float Gain() const;
    void Refresh();
    void Passed(float seconds);

    std::vector<Sound> sounds;
    float startTime = 0;
};

}
