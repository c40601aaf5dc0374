/*
 * Takes a module's text or clips to the installed audio database. Both text functions parse
 * through SoundSet, where an unreadable text becomes an empty set, and the other two ask
 * RemoteDatabase for the database that loads on demand. Call AddSoundsOfModuleInDatabase before
 * PreloadModuleSounds, which does not add ids itself.
 */
#include "app/sound/ModuleSounds.h"
#include "app/sound/AudioContentManager.h"
#include "app/sound/AudioSystem.h"

using namespace engine;

namespace app {

namespace {

constexpr char notRemote[] = "the installed audio database does not load on demand";

AudioDescription SoundSet(const std::string& text) {
    return AudioContentManager::GenerateDatabasesFromJson(text).value_or(AudioDescription());
}

// Null both when no database is installed and when it is of another kind, so callers need one
// check.
std::shared_ptr<LazyAudioDatabase> RemoteDatabase(const AudioSystem& audio) {
    return std::dynamic_pointer_cast<LazyAudioDatabase>(audio.AudioDatabase());
}

}

void AddSoundsOfModuleInDatabase(AudioSystem& audio, const std::string& soundConfigText) {
    const AudioDescription set = SoundSet(soundConfigText);
    if (!set.empty() && audio.AudioDatabase()) audio.AudioDatabase()->AddSoundsOfModule(set);
}

Task<Result<>> PreloadModuleSounds(AudioSystem& audio, const std::string& soundConfigText) {
    std::vector<AudioClipData> clips;
    for (const AudioFilesDatabase& channel : SoundSet(soundConfigText))
        for (const AudioFileData& file : channel.AudioFiles) clips.emplace_back(channel.Type, file.ClipId);
    // Without clips there is nothing to wait for, so the answer is an immediate success.
    return clips.empty() ? Ready(Result<>()) : audio.PrepareSounds(std::move(clips));
}

Result<std::string> GetClipUrl(AudioSystem& audio, AudioChannelType type, const std::string& clipDataId) {
    if (const auto database = RemoteDatabase(audio)) return database->GetClipUrl(type, clipDataId);
    return Failure{notRemote};
}

Result<> PreloadClips(AudioSystem& audio, const std::vector<SoundWrapper>& clips, AudioChannelType type) {
    if (const auto database = RemoteDatabase(audio)) return database->PreloadClips(clips, type);
    return Failure{notRemote};
}

}
