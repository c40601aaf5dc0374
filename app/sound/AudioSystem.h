// The app's one sound service: it plays clips by id on four channels. Its template is app/resources/AudioSystem.json.
// It is ready once it has had its first frame and a database is installed. Main thread only.
#pragma once
#include "app/sound/CindralMixerWrapper.h"
#include "common/runtime/RestartContainer.h"
#include <map>
#include <set>

namespace app {

class AudioPlayerBase;
struct PlayCommand;

class AudioSystem : public engine::Component, public IAudioSystem, public common::IRestartable {
public:
    static constexpr char PathToDeletedClipsKeys[] = "TextAssets/DeletedClipKeys";
    static engine::Ref<AudioSystem> Instance() { return instance; }

    AudioSystem();
    ~AudioSystem() override;
    void Settings(engine::SettingList& list) override;
    void Created() override;
    void Started() override;
    void Restart() override;

    std::shared_ptr<IAudioDatabase> AudioDatabase() const override { return database; }
    int MaxFxChannels() const override { return int(fxSource.size()); }
    bool IsReady() const override;
    void Initialise(std::shared_ptr<IAudioDatabase> newDatabase) override { database = std::move(newDatabase); }
    // Installs the packaged sounds. The language is "Rus" or "Eng".
    void InitDefaultDatabase(const std::string& language);
    void InitDefaultDatabase(const std::string& language, const std::string& path);
    void SetMixer(engine::Mixer* newMixer) { mixer = CindralMixerWrapper(newMixer); }

    float PlayById(const AudioPlayTask& playTask) override;
    float PlayClip(const AudioPlayTaskClip& task);
    float PlayVoiceClip(const engine::AudioClip& clip) override;
    float PlayVoiceSequence(const std::vector<std::string>& playSequence, float delayBetweenClips,
                            std::function<void()> onEndSequenceAction, bool forcePlay) override;
    float PlayById3D(const AudioPlayTask& playTask, engine::Object& sourceTransform, const SoundSetting3D& setting3D,
                     AudioSystemTrigger endTrigger) override;

    void StopChannel(AudioChannelType type) override;
    void StopChannelSmoothly(AudioChannelType type) override;
    void StopPlayClip(AudioChannelType type, const std::string& clipId) override;
    void StopPlayClip(AudioChannelType type, const engine::AudioClip& clip);
    void StopAllAudio();
    void StopAllAudioSmoothly() override;
    void PauseSound(AudioChannelType type, const std::string& clipId) override;
    void UnPauseSound(AudioChannelType type, const std::string& clipId) override;
    AudioChannelStatus GetChannelStatus(AudioChannelType type) override;

    std::optional<AudioLevelSetting> GetSetting(AudioChannelType type) const override;
    std::optional<float> GetChannelVolume(AudioChannelType type) const override;
    std::optional<std::string> GetAudioMixerGroupByType(AudioChannelType type) const override;
    const Sources* GetAudioSourceByType(AudioChannelType type) const override;

    bool HasClip(AudioChannelType channel, const std::string& clipId) override;
    // Of a clip that was deleted from the content: whatever is asked for it is quietly left undone.
    bool IsIgnoredClip(const std::string& clipId) const { return !clipId.empty() && ignoredClipKeys.contains(clipId); }
    // See IAudioDatabase. Without a database the first two fail, and the others do nothing.
    engine::Task<engine::Result<>> PrepareSounds(std::vector<AudioClipData> soundsIds);
    engine::Result<> ReleaseSounds(std::vector<AudioClipData> soundsIds);
    void TakeSnapshot();
    void ClearBeforeLastSnapshot();

private:
    void LoadIgnoredClipKeys();
    void DropIgnored(std::vector<AudioClipData>& clips) const;
    // None if the service is not ready, or there is no such channel.
    AudioPlayerBase* PlayerOf(AudioChannelType type);
    std::optional<PlayCommand> CommandFor(const AudioPlayTask& task);
    float Play(AudioChannelType type, const PlayCommand& command);
    void WithClipName(std::string_view operation, AudioChannelType type, const std::string& clipId,
                      const std::function<void(AudioPlayerBase&, const std::string&)>& act);

    static inline engine::Ref<AudioSystem> instance;

    Sources musicSource, ambientSource, voiceSource, fxSource;

    std::shared_ptr<IAudioDatabase> database;
    std::map<AudioChannelType, std::unique_ptr<AudioPlayerBase>> players;
    CindralMixerWrapper mixer{nullptr};
    std::set<std::string> ignoredClipKeys;
};

}
