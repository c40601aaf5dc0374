/*
 * Finds a clip by channel type and then by id, and copies clips from one database into another.
 * Both start from AudioDatabase(), whose map is a copy of shared pointers, so changes made through
 * it reach the live channels.
 */
#include "app/sound/databases/IAudioDatabase.h"
#include "engine/base/Log.h"

using namespace engine;

namespace app {

Result<AudioClip> IAudioDatabase::GetClipById(AudioChannelType type, const std::string& id) const {
    const Channels channels = AudioDatabase();
    if (!channels.contains(type)) return NoSoundTypeInDatabase(type);
    return channels.at(type)->GetClipById(id);
}

void IAudioDatabase::TakeOverClips(const IAudioDatabase& other, std::string_view writer) const {
    const Channels own = AudioDatabase();
    for (const auto& [type, channel] : other.AudioDatabase()) {
        // Copied because merge moves entries out of its argument, and the other database must keep
        // its clips.
        IChannelDatabase::Clips clips = channel->Sounds();
        if (own.contains(type)) own.at(type)->Sounds().merge(clips);
        else LogError(Format("[{0}.AddSoundsOfModule] _audioDatabase not contain {1}", writer, type));
    }
}

Failure NoClipInDatabase(const std::string& id, AudioChannelType type) {
    return {Format("Don't have -={0}=- in database -={1}=-", id, type)};
}

Failure NoSoundTypeInDatabase(AudioChannelType type) {
    return {Format("Don't have type -={0}=- in database", type)};
}

}
