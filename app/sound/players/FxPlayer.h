// Effects overlap, each on the first idle source. One that finds none is lost.
#pragma once
#include "app/sound/players/AudioPlayerBase.h"

namespace app {

class FxPlayer : public AudioPlayerBase {
public:
    using AudioPlayerBase::AudioPlayerBase;

    void Play(const PlayCommand& command) override {
        FinishStopping();
        for (CindralAudioSource* slot : Sources())
            if (!slot->IsPlaying()) return slot->Play(command);
    }
};

}
