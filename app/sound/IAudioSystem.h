// The sound service as the rest of the app sees it. Whatever is missing, a clip or the service's readiness, is silence.
#pragma once
#include "app/sound/AudioPlayTask.h"
#include "app/sound/AudioSystemTrigger.h"

namespace engine {
class AudioSource;
}

namespace app {

class IAudioDatabase;

NAMED_ENUM(AudioChannelStatus, Busy, Free, SystemError);

// A channel's level, and the way to change it from a slider's value between 0 and 1.
struct AudioLevelSetting {
    float decibels = 0;
    std::function<void(float)> setSliderValue;
};

class IAudioSystem {
public:
    using Sources = std::vector<engine::Ref<engine::AudioSource>>;
    virtual ~IAudioSystem() = default;

    virtual std::shared_ptr<IAudioDatabase> AudioDatabase() const = 0;
    virtual int MaxFxChannels() const = 0;
    virtual bool IsReady() const = 0;
    virtual void Initialise(std::shared_ptr<IAudioDatabase> database) = 0;

    // These answer the length in seconds, also if a busy channel drops the request; 0 if there is nothing to play.
    virtual float PlayById(const AudioPlayTask& playTask) = 0;
    virtual float PlayVoiceClip(const engine::AudioClip& clip) = 0;
    // One unknown id silences the whole sequence.
    virtual float PlayVoiceSequence(const std::vector<std::string>& playSequence, float delayBetweenClips,
                                    std::function<void()> onEndSequenceAction, bool forcePlay) = 0;
    // The sound follows the object until the trigger is raised or the object is destroyed; either ends it.
    virtual float PlayById3D(const AudioPlayTask& playTask, engine::Object& sourceTransform, const SoundSetting3D& setting3D,
                             AudioSystemTrigger endTrigger) = 0;

    virtual void StopChannel(AudioChannelType type) = 0;
    virtual void StopChannelSmoothly(AudioChannelType type) = 0;
    virtual void StopPlayClip(AudioChannelType type, const std::string& clipId) = 0;
    virtual void StopAllAudioSmoothly() = 0;
    virtual AudioChannelStatus GetChannelStatus(AudioChannelType type) = 0;

    virtual std::optional<AudioLevelSetting> GetSetting(AudioChannelType type) const = 0;
    // As a slider's value.
    virtual std::optional<float> GetChannelVolume(AudioChannelType type) const = 0;
    virtual std::optional<std::string> GetAudioMixerGroupByType(AudioChannelType type) const = 0;

    // A database that loads on demand says yes to any id, and begins to load it.
    virtual bool HasClip(AudioChannelType channel, const std::string& clipId) = 0;
    virtual const Sources* GetAudioSourceByType(AudioChannelType type) const = 0;
    virtual void PauseSound(AudioChannelType type, const std::string& clipId) = 0;
    virtual void UnPauseSound(AudioChannelType type, const std::string& clipId) = 0;
};

}
