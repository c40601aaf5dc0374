// Which clip belongs to an id on a channel. An unknown id or channel is a failure; a clip that is not there yet is empty.
#pragma once
#include "app/sound/databases/AudioFilesDatabase.h"
#include "engine/flow/Task.h"
#include "engine/sound/AudioClip.h"
#include <map>

namespace app {

class IChannelDatabase {
public:
    using Clips = std::map<std::string, engine::AudioClip>;
    virtual ~IChannelDatabase() = default;

    virtual AudioChannelType AudioType() const = 0;
    // Those in memory, by id. Whoever adds to it adds to the channel.
    virtual Clips& Sounds() = 0;
    virtual void Initialize() {}
    virtual engine::Result<engine::AudioClip> GetClipById(const std::string& id) = 0;
};

using ChannelList = std::vector<std::shared_ptr<IChannelDatabase>>;

class IAudioDatabase {
public:
    using Channels = std::map<AudioChannelType, std::shared_ptr<IChannelDatabase>>;
    virtual ~IAudioDatabase() = default;

    virtual bool IsReady() const = 0;
    virtual Channels AudioDatabase() const = 0;
    engine::Result<engine::AudioClip> GetClipById(AudioChannelType type, const std::string& id) const;

    // Loads these clips, so that their first play is heard. One that cannot be had is only logged; a missing channel fails.
    virtual engine::Task<engine::Result<>> PrepareSounds(std::vector<AudioClipData> preloadingClipsData) = 0;
    virtual engine::Result<> ReleaseSounds(const std::vector<AudioClipData>& preloadingClipsData) = 0;
    // The first notes which clips are loaded; the second lets go of all that were loaded since.
    virtual void TakeSnapshot() = 0;
    virtual void ClearBeforeLastSnapshot() = 0;

    // In both, an id that is known already keeps its clip.
    virtual void AddSoundsOfModule(const AudioDescription& databases) = 0;
    virtual void AddSoundsOfModule(const IAudioDatabase& database) = 0;

protected:
    // The writer is the class that the log line names.
    void TakeOverClips(const IAudioDatabase& other, std::string_view writer) const;
};

engine::Failure NoClipInDatabase(const std::string& id, AudioChannelType type);
engine::Failure NoSoundTypeInDatabase(AudioChannelType type);

}
