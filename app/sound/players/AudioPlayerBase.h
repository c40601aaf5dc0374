// The player of one channel. Each kind decides how a new request meets what is sounding; stopping and pausing are alike for all.
#pragma once
#include "app/sound/IAudioSystem.h"
#include "app/sound/players/CindralAudioSource.h"

namespace app {

class AudioPlayerBase : public engine::Companion {
public:
    static constexpr float SMOOTH_TIME = 1;

    AudioPlayerBase(engine::Owner& service, const IAudioSystem::Sources& engineSources, const std::string& mixerGroup);
    virtual ~AudioPlayerBase() { EndAll(); }

    virtual void Play(const PlayCommand& command) = 0;
    // Also ends a fade, with whatever was to follow it.
    virtual void Stop();
    virtual void StopById(const std::string& clipName);
    virtual void SetPausedById(const std::string& clipName, bool paused);
    // Fades the last of its sources out, and then stops all. What is asked for meanwhile is not affected.
    void StopSmoothly();
    void Restart();
    // Busy while all sources that it has used are playing.
    AudioChannelStatus GetStatus() const;

protected:
    // Those that still exist.
    std::vector<CindralAudioSource*> Sources() const;
    // For channels with one source; none if it is missing.
    CindralAudioSource* OnlySource() const;
    bool Holds(const std::string& clipName) const;
    // Ends a smooth stop at once, to make way for a new request.
    void FinishStopping();
    // In place of the fade that is running.
    engine::Tween Fade(CindralAudioSource& slot, float volume);

    engine::Tween fade;

private:
    std::vector<CindralAudioSource*> UsedSources() const;

    std::vector<engine::Ref<CindralAudioSource>> sources;
    bool stopping = false;
};

}
