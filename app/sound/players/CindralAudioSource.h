// Stands beside one of the sound service's sources: remembers what it was given to play, and leads it after an object.
#pragma once
#include "app/sound/players/PlayCommand.h"
#include "engine/sound/AudioSource.h"

namespace app {

// The source is only moved, never put below the object that it follows, so it cannot be destroyed with it.
class CindralAudioSource : public engine::Component {
public:
    engine::Ref<engine::AudioSource> source;
    // Of the last command; none before the first, and after a restart.
    std::optional<std::string> clipName;

    void LateUpdate() override;

    bool IsPlaying() const { return source->IsPlaying(); }
    // Makes the command this source's, without a change to what is heard.
    void Record(const PlayCommand& command);
    // The command's first clip, from its beginning.
    void Play(const PlayCommand& command);
    void Restart();

private:
    void Set3DSettings(const Binding3D& newBinding);
    void ResetAudioSource();

    std::optional<Binding3D> binding;
};

}
