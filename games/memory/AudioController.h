// The game's sounds. The music plays by itself, as the scene says.
#pragma once
#include "engine/scene/Object.h"

namespace engine {
class AudioSource;
}

namespace memory {

class GameSettings;

class AudioController : public engine::Component {
public:
    void Settings(engine::SettingList& list) override;

    void PlayMoveSound();
    // When the arm has reached the cover.
    void PlayMoveSoundDelayed();
    void PlayMatchSound();

private:
    engine::Ref<engine::AudioSource> move, match;
    engine::Ref<GameSettings> settings;
};

}
