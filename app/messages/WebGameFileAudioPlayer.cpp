/*
 * Plays sound files by path: a worker thread loads the file, then the audio system plays it. The
 * map holds one shared Sound for each path, and that entry is also the permission to play.
 * PlayFile keeps just a weak pointer while it loads, so StopFile and ClearAll call off a pending
 * load by dropping the entry.
 */
#include "app/messages/WebGameFileAudioPlayer.h"
#include "app/sound/AudioSystem.h"
#include "common/log/DebugTarv.h"
#include "engine/flow/Threads.h"
#include "engine/scene/Engine.h"

using namespace engine;
using namespace common;

namespace app {

WebGameFileAudioPlayer& WebGameFileAudioPlayer::Instance() {
    return Engine::Current().Get<WebGameFileAudioPlayer>();
}

Task<std::optional<float>> WebGameFileAudioPlayer::PlayFile(std::string path, bool loop) {
    // A path that is already known keeps its Sound and its clip, so a repeated request can later
    // silence the earlier one.
    const std::weak_ptr<Sound> wanted = playingClips.try_emplace(path, std::make_shared<Sound>()).first->second;
    const Result<AudioClip> clip = co_await OnWorker([path] { return AudioClip::FromFile(path); });
    const std::shared_ptr<Sound> sound = wanted.lock();
    if (!sound) co_return std::nullopt;
    if (!clip) {
        DebugTarv::LogError(DebugTag::Client, "[FileAudioPlayer] : Result: DataProcessingError, Error: " + clip.Why());
        // If an earlier load succeeded, its clip may still be playing, and StopFile needs the
        // entry to find it.
        if (!sound->clip) playingClips.erase(path);
        co_return std::nullopt;
    }
    // This must come before the new clip is stored, because Silence finds what to stop by the clip
    // in the Sound.
    Silence(*sound);
    sound->clip = *clip;
    if (const Ref<AudioSystem> audio = AudioSystem::Instance()) audio->PlayClip({.Clip = *clip, .NeedLoop = loop, .Patient = true});
    co_return clip->Length();
}

void WebGameFileAudioPlayer::StopFile(const std::string& path) {
    if (const auto entry = playingClips.extract(path)) Silence(*entry.mapped());
}

void WebGameFileAudioPlayer::ClearAll() {
    for (const auto& [path, sound] : std::exchange(playingClips, {})) Silence(*sound);
}

void WebGameFileAudioPlayer::Silence(const Sound& sound) {
    if (const Ref<AudioSystem> audio = AudioSystem::Instance(); audio && sound.clip)
        audio->StopPlayClip(AudioChannelType::FX, sound.clip);
}

}
