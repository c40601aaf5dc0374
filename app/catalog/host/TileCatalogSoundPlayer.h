// Plays the catalog's sounds as a page's are played: by a message to the app's services.
#pragma once
#include "common/services/ISoundPlayer.h"
#include "engine/flow/Ref.h"

namespace engine {
class AudioSource;
}

namespace app {

class TileCatalogSoundPlayer : public common::ISoundPlayer {
public:
    // Always -1: a message does not tell the clip's length.
    float PlaySoundById(const std::string& id, const std::string& channel = "fx", bool loop = false) override;
    bool IsSpeaking() const override;
    void StopSoundById(const std::string& id, const std::string& channel);
    void AddModuleSounds(const std::string& soundConfig) override;
    engine::Task<> PreloadModuleSounds(std::string soundConfig) override;
    // The channel is "FX", "Voice", "Music" or "Ambient". None if the clip does not play there.
    engine::Ref<engine::AudioSource> TryGetAudioSourceByClip(const std::string& clipId, const std::string& channel) const;
};

}
