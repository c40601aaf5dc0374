// The base of components that play a scene's sounds by id. Without a sound service they are silent.
#pragma once
#include "app/sound/AudioPlayTask.h"
#include "engine/scene/Object.h"

namespace app {

class MiniGameAudioViewBase : public engine::Component {
protected:
    static void PlaySimpleFx(const std::string& clipId) { Play({AudioChannelType::FX, clipId}); }
    // Answers the phrase's length in seconds.
    static float PlaySimpleVoice(const std::string& clipId) { return Play({AudioChannelType::Voice, clipId}); }
    // A voice, after so much of the game's time. Once this view is destroyed, nothing more is played or called.
    void PlayClipWithDelay(std::string clipName, float delay, std::function<void()> onEndAction);
    static float Play(const AudioPlayTask& task);

    engine::Task<> playClipWithDelay; // the newest

private:
    engine::Task<> SpeakAfter(std::string clipName, float delay, std::function<void()> onEndAction);
};

}
