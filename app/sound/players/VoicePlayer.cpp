#include "app/sound/players/VoicePlayer.h"

using namespace engine;

namespace app {

namespace {

// Sound ignores the time scale, but waits while the app is suspended; RealSeconds would not.
TimeWait SoundSeconds(float seconds) {
    return {&Clock::unscaledTime, seconds};
}

}

void VoicePlayer::Play(const PlayCommand& command) {
    CindralAudioSource* slot = OnlySource();
    if (!slot) return;
    const bool idle = !slot->IsPlaying();
    if (idle || command.forcePlay) queue.push_back(command);
    if (idle) PlayFromQueue();
    else if (!command.loop) slot->source->loop = false; // a looping phrase gives way after this round
}

void VoicePlayer::Stop() {
    EndWaitingTasks();
    queue.clear();
    AudioPlayerBase::Stop();
}

void VoicePlayer::PlayFromQueue() {
    if (queue.empty() || !OnlySource()) return;
    PlayCommand phrase = std::move(queue.front());
    queue.pop_front();
    EndWaitingTasks();
    Speak(std::move(phrase));
}

Task<> VoicePlayer::Speak(PlayCommand phrase) {
    const int turn = ++phrasesBegun;
    const Ref<CindralAudioSource> slot = OnlySource();
    slot->Play(phrase);
    for (std::size_t next = 1; next < phrase.clips.size(); ++next) {
        co_await SoundSeconds(phrase.clips[next - 1].Length() + phrase.delayBetweenClips);
        if (!slot) co_return;
        slot->source->Play(phrase.clips[next]);
    }
    co_await SoundSeconds(phrase.clips.back().Length());
    while (GetStatus() == AudioChannelStatus::Busy) co_await NextFrame();

    StopById(phrase.ClipName()); // it may be paused
    if (phrase.onEnd) phrase.onEnd();
    if (turn == phrasesBegun) PlayFromQueue(); // unless the callback has begun the next phrase
}

}
