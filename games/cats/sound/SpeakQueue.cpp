/*
 * Lets a speaker talk at once while the voice channel is free; otherwise keeps the turn, which
 * FrameEnded calls later.
 */
#include "games/cats/sound/SpeakQueue.h"
#include "games/shared/sound/RemoteSounds.h"

using namespace engine;

namespace cats {

bool SpeakQueue::VoiceIsFree() const {
    return !shared::RemoteSounds::Of(*this).Busy(shared::Channel::Voice);
}

void SpeakQueue::Enter(Component& speaker, std::function<void()> speak) {
    const auto place = std::ranges::find_if(turns, [&](const Turn& turn) { return turn.speaker.Get() == &speaker; });
    // A speaker already waiting stays in its place, even if the voice has just become free.
    if (place != turns.end()) place->speak = std::move(speak);
    else if (VoiceIsFree()) speak();
    else turns.push_back({speaker, std::move(speak)});
}

void SpeakQueue::EnterFirst(Component& speaker, std::function<void()> speak) {
    Leave(speaker);
    if (VoiceIsFree()) speak();
    else turns.push_front({speaker, std::move(speak), true});
}

void SpeakQueue::Leave(const Component& speaker) {
    std::erase_if(turns, [&](const Turn& turn) { return turn.speaker.Get() == &speaker; });
}

void SpeakQueue::FrameEnded() {
    std::erase_if(turns, [](const Turn& turn) { return !turn.speaker; });
    if (turns.empty() || !VoiceIsFree() || FrameTime() == 0) return;
    if ((silence += FrameTime()) < queueDelay && !turns.front().atOnce) return;
    const Turn next = std::move(turns.front());
    // Taken out before it speaks, since speaking may enter the queue again.
    turns.pop_front();
    // After the last turn the silence counts as served, so the next to queue speaks once the voice
    // is free.
    silence = turns.empty() ? queueDelay : 0;
    next.speak();
}

}
