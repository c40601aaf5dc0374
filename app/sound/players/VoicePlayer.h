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

private:
    void PlayFromQueue();
    engine::Task<> Speak(PlayCommand phrase);

    std::deque<PlayCommand> queue;
    int phrasesBegun = 0;
};

}
