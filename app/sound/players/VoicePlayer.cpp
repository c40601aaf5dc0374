#include "app/sound/players/VoicePlayer.h"
#include "engine/sound/Mixer.h"

using namespace engine;

namespace app {

void VoicePlayer::Play(const PlayCommand& command) {
    CindralAudioSource* slot = OnlySource();
    if (!slot) return;
    // What has just fallen silent goes on first, to its next word or to its callback, or this one would take its place.
    if (!slot->source->HasSound()) wordSounding.Stop();
    if (GetStatus() == AudioChannelStatus::Free) soundingOut.Stop();
    FinishStopping();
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

void VoicePlayer::StopById(const std::string& clipName) {
    if (Holds(clipName)) wordSounding = soundingOut = {};
    AudioPlayerBase::StopById(clipName);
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
        const Task<> word = SoundSeconds(phrase.clips[next - 1].Length() + phrase.delayBetweenClips);
        if (phrase.delayBetweenClips <= 0) wordSounding = word; // in a pause, another phrase may begin
        co_await word;
        if (!slot) co_return;
        slot->source->Play(phrase.clips[next]);
    }
    const Task<> lastClip = soundingOut = UntilSilent(phrase.clips.back().Length());
    co_await lastClip;

    StopById(phrase.ClipName()); // it may be paused
    if (phrase.onEnd) phrase.onEnd();
    if (turn == phrasesBegun) PlayFromQueue(); // unless the callback has begun the next phrase
}

Task<> VoicePlayer::UntilSilent(float leastSeconds) {
    co_await SoundSeconds(leastSeconds);
    while (GetStatus() == AudioChannelStatus::Busy) co_await NextFrame();
}

// Sound ignores the time scale and stalls, but stands still while the mixer lets it wait, though frames go on.
Task<> VoicePlayer::SoundSeconds(float seconds) {
    constexpr double slack = 1e-5; // sixty sixtieths are a second
    double heard = 0;
    do {
        const double before = GetClock().realTime;
        co_await NextFrame();
        if (!Mixer::Current().Waits(NameOf(AudioChannelType::Voice))) heard += GetClock().realTime - before;
    } while (heard + slack < seconds);
}

}
