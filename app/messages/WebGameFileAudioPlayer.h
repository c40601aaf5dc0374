// Plays a web game's own sound files on the effects channel, so that they follow the app's volume and end with the game.
#pragma once
#include "engine/scene/Scope.h"
#include "engine/sound/AudioClip.h"

namespace app {

class WebGameFileAudioPlayer : public engine::System {
public:
    using System::System;
    static WebGameFileAudioPlayer& Instance();

    // The length in seconds. None if the file is no sound, or was stopped while it loaded. A file that plays starts again.
    engine::Task<std::optional<float>> PlayFile(std::string path, bool loop);
    void StopFile(const std::string& path);
    void ClearAll();

private:
    struct Sound {
        engine::AudioClip clip; // empty until it is first loaded
    };
    static void Silence(const Sound& sound);

    std::map<std::string, std::shared_ptr<Sound>> playingClips;
};

}
