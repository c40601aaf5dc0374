/*
 * Changes clips on the channel's one source with a fade out and a fade in. A request during the
 * fade out replaces the waiting one: if B and then C follow A, B is never heard.
 */
#include "app/sound/players/MusicPlayer.h"

namespace app {

void MusicPlayer::Play(const PlayCommand& command) {
    CindralAudioSource* slot = OnlySource();
    if (!slot || !slot->IsPlaying()) return FadeIn(command);
    slot->Record(command);
    Fade(*slot, 0).OnComplete([this, command] { FadeIn(command); });
}

void MusicPlayer::FadeIn(const PlayCommand& command) {
    CindralAudioSource* slot = OnlySource();
    if (!slot) return;
    slot->source->volume = 0;
    slot->Play(command);
    Fade(*slot, 1);
}

void MusicPlayer::StopById(const std::string& clipName) {
    if (Holds(clipName)) Stop();
}

void MusicPlayer::SetPausedById(const std::string& clipName, bool paused) {
    AudioPlayerBase::SetPausedById(clipName, paused);
    // Otherwise the fade would run on during the pause and start the coming clip.
    if (Holds(clipName)) fade.SetPaused(paused);
}

}
