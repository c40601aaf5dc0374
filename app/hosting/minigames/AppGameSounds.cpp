/*
 * Passes a minigame's sound requests on to the app-wide AudioSystem, translating each channel on
 * the way. Play, Say and Stop first check that the game's scope still exists, while Busy and
 * Prepare ask the audio system regardless. Play and Say hand back the audio system's own number,
 * or 0 without a game.
 */
#include "app/hosting/minigames/AppGameSounds.h"
#include "app/sound/AudioSystem.h"

using namespace engine;
using kit::SoundChannel;

namespace app {

namespace {

// A SoundChannel needs a namesake in AudioChannelType, since the result of the lookup is
// dereferenced as it comes.
AudioChannelType InApp(SoundChannel channel) {
    return *FromName<AudioChannelType>(NameOf(channel));
}

}

float AppGameSounds::Play(SoundChannel channel, const std::string& id, bool loop) {
    return game ? AudioSystem::Instance()->PlayById({.Type = InApp(channel), .ClipId = id, .NeedLoop = loop}) : 0;
}

float AppGameSounds::Say(const Speech& speech) {
    if (!game) return 0;
    // The voices can end after the game has, so the Ref is tested again at that moment and the
    // game's callback is dropped.
    const auto onEnd = [game = game, tell = speech.onEnd] {
        if (game && tell) tell();
    };
    return AudioSystem::Instance()->PlayVoiceSequence(speech.ids, speech.gap, onEnd, speech.force);
}

// A game that has ended must not silence what follows it.
void AppGameSounds::Stop(SoundChannel channel, const std::string& id) {
    if (!game) return;
    // An empty id stands for the whole channel.
    if (id.empty()) AudioSystem::Instance()->StopChannel(InApp(channel));
    else AudioSystem::Instance()->StopPlayClip(InApp(channel), id);
}

bool AppGameSounds::Busy(SoundChannel channel) const {
    return AudioSystem::Instance()->GetChannelStatus(InApp(channel)) == AudioChannelStatus::Busy;
}

Task<> AppGameSounds::Prepare(SoundChannel channel, Ids ids) {
    std::vector<AudioClipData> clips;
    for (const std::string& id : ids) clips.emplace_back(InApp(channel), id);
    return AudioSystem::Instance()->PrepareSounds(std::move(clips));
}

}
