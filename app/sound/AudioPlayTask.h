// What callers ask the sound service to play.
#pragma once
#include "app/records/AudioClipData.h"
#include "engine/sound/AudioClip.h"
#include <functional>

namespace app {

struct AudioPlayTask {
    AudioChannelType Type = AudioChannelType::FX;
    std::string ClipId;
    bool NeedLoop = false;
    // Only the voice channel calls it, and not for a phrase that is dropped or stopped. It may outlast the caller: capture Refs.
    std::function<void()> OnEndAction;
    // A busy voice channel queues the phrase instead of dropping it.
    bool ForcePlay = false;
};

// The same for a clip that the caller has loaded.
struct AudioPlayTaskClip {
    AudioChannelType Type = AudioChannelType::FX;
    engine::AudioClip Clip;
    bool NeedLoop = false;
    bool Patient = false; // waits while the app is silent, as voices do on any channel
    std::function<void()> OnEndAction;
    bool ForcePlay = false;
};

}
