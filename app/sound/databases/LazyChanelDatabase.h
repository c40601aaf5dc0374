// A channel that knows where its clips lie, and loads each through the content cache when it is first asked for.
#pragma once
#include "app/content/DownloadHelper.h"
#include "app/sound/databases/IAudioDatabase.h"
#include <set>

namespace app {

class ContentStore;

// A clip that its owner has loaded already.
struct SoundWrapper {
    std::string Key;
    engine::AudioClip Item;
};

class LazyChanelDatabase : public IChannelDatabase, public engine::Owner {
public:
    // The store must be there whenever a clip is asked for.
    LazyChanelDatabase(ContentStore& content, const AudioFilesDatabase& files);
    ~LazyChanelDatabase() override { EndAll(); }

    AudioChannelType AudioType() const override { return audioType; }
    Clips& Sounds() override { return loadedSounds; }
    // A clip that is not loaded is empty, and begins to load.
    engine::Result<engine::AudioClip> GetClipById(const std::string& id) override;

    // Fails only for an address that cannot be resolved. An unknown id or a bad file is logged, and tried again next time.
    engine::Task<engine::Result<>> PrepareSound(std::string clipDataId);
    // Where a clip that is not loaded lies in the cache, if it was ever fetched.
    std::optional<std::filesystem::path> FileToLoad(const std::string& clipDataId) const;
    // Empty for an unknown id.
    engine::Result<std::string> GetUrl(const std::string& clipDataId) const;
    // In both, what is there already stays.
    void PreloadClips(const std::vector<SoundWrapper>& clips);
    void AddSoundsOfModule(const AudioFilesDatabase& files);

    // From memory; the file stays in the cache.
    void ReleaseSounds(const std::string& clipDataId);
    void TakeSnapshot();
    void ClearBeforeLastSnapshot();

private:
    engine::Task<> PrepareInBackground(std::string id);
    engine::Task<engine::AudioClip> LoadClipById(std::string id, std::string url);
    std::optional<std::filesystem::path> CacheFileOf(const std::string& id, const std::string& url) const;

    ContentStore& content;
    DownloadHelper media;
    AudioChannelType audioType;
    std::map<std::string, std::string> addresses; // by id, as the description has them
    Clips loadedSounds;
    std::optional<std::set<std::string>> snapshot;
};

}
