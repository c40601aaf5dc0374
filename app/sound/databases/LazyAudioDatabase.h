// The remote sounds. A clip's first play is silent unless it was prepared; snapshots let a game's clips go when it is left.
#pragma once
#include "app/sound/databases/LazyChanelDatabase.h"

namespace app {

using LazyChannelList = std::vector<std::shared_ptr<LazyChanelDatabase>>;

class LazyAudioDatabase : public IAudioDatabase, public engine::Owner {
public:
    // Without channels; modules bring their own.
    explicit LazyAudioDatabase(ContentStore& content) : content(content) {}
    ~LazyAudioDatabase() override { EndAll(); }
    // Fails if two channels have the same type.
    static engine::Result<std::shared_ptr<LazyAudioDatabase>> Create(ContentStore& content, const LazyChannelList& channels);

    bool IsReady() const override { return true; }
    Channels AudioDatabase() const override { return {channels.begin(), channels.end()}; }

    // What is cached comes at once, the rest one clip at a time. Both end at the first failure.
    engine::Task<engine::Result<>> PrepareSounds(std::vector<AudioClipData> preloadingClipsData) override;
    engine::Result<> ReleaseSounds(const std::vector<AudioClipData>& preloadingClipsData) override;
    void TakeSnapshot() override;
    void ClearBeforeLastSnapshot() override;
    void AddSoundsOfModule(const AudioDescription& databases) override;
    void AddSoundsOfModule(const IAudioDatabase& database) override { TakeOverClips(database, "LazyAudioDatabase"); }

    engine::Result<std::string> GetClipUrl(AudioChannelType chanelType, const std::string& clipDataId) const;
    engine::Result<> PreloadClips(const std::vector<SoundWrapper>& clips, AudioChannelType audioChannelType);

private:
    engine::Task<> LoadCached(std::vector<AudioClipData> clips);

    ContentStore& content;
    std::map<AudioChannelType, std::shared_ptr<LazyChanelDatabase>> channels;
};

}
