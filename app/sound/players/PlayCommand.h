// All that a channel's player needs to know of one request.
#pragma once
#include "app/sound/AudioSystemTrigger.h"
#include "engine/sound/AudioClip.h"

namespace app {

struct Binding3D {
    engine::Ref<engine::Object> followed;
    SoundSetting3D setting;
    AudioSystemTrigger endTrigger;
};

struct PlayCommand {
    // At least one; several only for a voice. A clip that is still loading is empty, and lasts no time.
    std::vector<engine::AudioClip> clips;
    bool loop = false;
    bool patient = false; // waits while the app is silent, as voices do
    std::function<void()> onEnd;
    bool forcePlay = false;
    float delayBetweenClips = 0;
    std::optional<Binding3D> binding;

    // By this name it is stopped and paused.
    std::string ClipName() const { return clips.front() ? clips.front().Name() : "null clip"; }

    float ClipLength() const {
        float length = delayBetweenClips * float(clips.size() - 1);
        for (const engine::AudioClip& clip : clips) length += clip.Length();
        return length;
    }
};

}
