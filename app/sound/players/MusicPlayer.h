// Music and ambience: what is playing fades out, and then the new clip fades in on the same source.
#pragma once
#include "app/sound/players/AudioPlayerBase.h"

namespace app {

class MusicPlayer : public AudioPlayerBase {
public:
    using AudioPlayerBase::AudioPlayerBase;

    void Play(const PlayCommand& command) override;
    // During a change the channel goes by the name of the coming clip.
    void StopById(const std::string& clipName) override;
    void SetPausedById(const std::string& clipName, bool paused) override;

private:
    void FadeIn(const PlayCommand& command);
};

}
