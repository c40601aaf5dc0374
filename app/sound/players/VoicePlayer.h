// Phrases never overlap: while one sounds, a forced request waits its turn and any other is dropped.
#pragma once
#include "app/sound/players/AudioPlayerBase.h"
#include <deque>

namespace app {

class VoicePlayer : public AudioPlayerBase {
public:
    using AudioPlayerBase::AudioPlayerBase;

    void Play(const PlayCommand& command) override;
    // Empties the queue, and calls no end callback.
    void Stop() override;
    void StopById(const std::string& clipName) override;

private:
    void PlayFromQueue();
    engine::Task<> Speak(PlayCommand phrase);
    engine::Task<> UntilSilent(float leastSeconds);
    engine::Task<> SoundSeconds(float seconds);

    std::deque<PlayCommand> queue;
    // The waits for a clip that another follows at once, and for a phrase's last one. Stopping them brings on what comes next.
    engine::Task<> wordSounding, soundingOut;
    int phrasesBegun = 0;
};

}
