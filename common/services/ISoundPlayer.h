// Plays the host's sounds by their ids.
#pragma once
#include "engine/flow/Task.h"
#include <string>

namespace common {

class ISoundPlayer {
public:
    virtual ~ISoundPlayer() = default;
    // The channel is "fx", "voice" or "music". Answers the sound's length in seconds.
    virtual float PlaySoundById(const std::string& id, const std::string& channel = "fx", bool loop = false) = 0;
    // A phrase may wait for long, such as while the window has no focus. Any other is dropped meanwhile.
    virtual bool IsSpeaking() const { return false; }
    // Both take a module's sound configuration as JSON text.
    virtual void AddModuleSounds(const std::string& soundConfig) = 0;
    virtual engine::Task<> PreloadModuleSounds(std::string soundConfig) = 0;
};

}
