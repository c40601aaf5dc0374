// For trying the sound service by hand: the buttons of the demo scene call these operations.
#pragma once
#include "app/sound/views/MiniGameAudioViewBase.h"

namespace app {

class AudioView : public MiniGameAudioViewBase {
public:
    void Settings(engine::SettingList& list) override;

    void PlayVoice();
    void StopVoice();
    void PlayMusic();
    void PlayFx();
    void GoToNextScene();
};

}
