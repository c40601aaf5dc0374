// Databases whose clips stay in memory, so that there is nothing to prepare or release.
#pragma once
#include "app/sound/databases/IAudioDatabase.h"

namespace app {

class ChannelsAudioDatabase : public IAudioDatabase {
public:
    bool IsReady() const override { return true; }
    Channels AudioDatabase() const override { return channels; }

    // These five only write a log line.
    engine::Task<engine::Result<>> PrepareSounds(std::vector<AudioClipData>) override;
    engine::Result<> ReleaseSounds(const std::vector<AudioClipData>&) override;
    void TakeSnapshot() override;
    void ClearBeforeLastSnapshot() override;
    void AddSoundsOfModule(const AudioDescription&) override;

    void AddSoundsOfModule(const IAudioDatabase& database) override { TakeOverClips(database, "ChannelsAudioDatabase"); }

protected:
    // Under the channel's own type; the first of a type stays.
    void File(std::shared_ptr<IChannelDatabase> channel);

private:
    Channels channels;
};

// The packaged sounds: the voice of one language, and the three channels that all languages share.
class ResourceAudioDatabase : public ChannelsAudioDatabase {
public:
    static constexpr char LOCAL_AUDIO_DATABASE_DIRECTORY[] = "LocalAudioDatabase";

    explicit ResourceAudioDatabase(const engine::Resources& resources, const std::string& language = "Rus",
                                   const std::string& directoryName = LOCAL_AUDIO_DATABASE_DIRECTORY);
};

// Of channels that a loader brought. A list that is not four different channels is repaired, with silence for what is missing.
class ExternalAudioDatabase : public ChannelsAudioDatabase {
public:
    explicit ExternalAudioDatabase(ChannelList channelDatabases);
};

}
