/*
 * Hands play requests to the sound service, at once or after a delay, and answers a length of 0
 * where there is no service.
 */
#include "app/sound/views/MiniGameAudioViewBase.h"
#include "app/sound/AudioSystem.h"

using namespace engine;

namespace app {

float MiniGameAudioViewBase::Play(const AudioPlayTask& task) {
    const Ref<AudioSystem> audio = AudioSystem::Instance();
    return audio ? audio->PlayById(task) : 0;
}

void MiniGameAudioViewBase::PlayClipWithDelay(std::string clipName, float delay, std::function<void()> onEndAction) {
    playClipWithDelay = StartRoutine(SpeakAfter(std::move(clipName), delay, std::move(onEndAction)));
}

// Takes its arguments by value, since the coroutine outlives the call that began it.
Task<> MiniGameAudioViewBase::SpeakAfter(std::string clipName, float delay, std::function<void()> onEndAction) {
    co_await Seconds(delay);
    // The view may go while the phrase sounds, so it is looked at again at the end.
    const auto onEnd = [self = Ref(this), onEndAction] {
        if (self && onEndAction) onEndAction();
    };
    Play({.Type = AudioChannelType::Voice, .ClipId = clipName, .OnEndAction = onEnd});
}

}
