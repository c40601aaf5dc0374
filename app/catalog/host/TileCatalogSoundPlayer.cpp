/*
 * Starts and stops sounds by message, but turns to the AudioSystem itself for what a message
 * cannot answer: whether a voice is speaking, which source plays a clip, and the loading of a
 * module's sounds. There may be no AudioSystem; then the questions give false or none, and module
 * sounds are skipped.
 */
#include "app/catalog/host/TileCatalogSoundPlayer.h"
#include "app/catalog/host/CatalogMessages.h"
#include "app/sound/AudioSystem.h"
#include "app/sound/ModuleSounds.h"
#include "engine/sound/AudioSource.h"

using namespace engine;

namespace app {

float TileCatalogSoundPlayer::PlaySoundById(const std::string& id, const std::string& channel, bool loop) {
    SendFromCatalog(PlaySoundMessage(id, channel, loop));
    return -1;
}

bool TileCatalogSoundPlayer::IsSpeaking() const {
    const Ref<AudioSystem> audio = AudioSystem::Instance();
    return audio && audio->GetChannelStatus(AudioChannelType::Voice) == AudioChannelStatus::Busy;
}

void TileCatalogSoundPlayer::StopSoundById(const std::string& id, const std::string& channel) {
    SendFromCatalog(StopSoundMessage(id, channel));
}

void TileCatalogSoundPlayer::AddModuleSounds(const std::string& soundConfig) {
    if (const Ref<AudioSystem> audio = AudioSystem::Instance()) AddSoundsOfModuleInDatabase(*audio, soundConfig);
}

Task<> TileCatalogSoundPlayer::PreloadModuleSounds(std::string soundConfig) {
    const Ref<AudioSystem> audio = AudioSystem::Instance();
    // Without audio there is nothing to load, and a finished task lets the caller go on.
    return audio ? Task<>(app::PreloadModuleSounds(*audio, soundConfig)) : Ready();
}

Ref<AudioSource> TileCatalogSoundPlayer::TryGetAudioSourceByClip(const std::string& clipId, const std::string& channel) const {
    using enum AudioChannelType;
    const Ref<AudioSystem> audio = AudioSystem::Instance();
    for (const AudioChannelType type : {FX, Voice, Music, Ambient}) {
        // The match is exact, capitals included: "FX" finds its sources, while "fx", the default
        // channel of PlaySoundById, matches none here.
        const auto* sources = audio && NameOf(type) == channel ? audio->GetAudioSourceByType(type) : nullptr;
        if (!sources) continue;
        for (const Ref<AudioSource>& source : *sources)
            if (source->IsPlaying() && source->clip.Name() == clipId) return source;
    }
    return nullptr;
}

}
