// A channel whose clips are all in memory: packaged with the app, or taken from a downloaded bundle.
#pragma once
#include "app/sound/databases/IAudioDatabase.h"

namespace app {

struct AudioData {
    std::string Id;
    engine::AudioClip Clip;
};

class ChannelDatabase : public IChannelDatabase {
public:
    explicit ChannelDatabase(AudioChannelType type) : audioType(type) {}
    // From { "Type": "FX", "Sounds": [{ "Id": "click", "Clip": "path/of/a/resource" }] }, not yet initialised.
    // None if the file is missing or unreadable. A clip that cannot be read is logged, and is silence. For any thread.
    static std::shared_ptr<ChannelDatabase> Load(const engine::Resources& resources, const std::string& path);

    AudioChannelType AudioType() const override { return audioType; }
    Clips& Sounds() override { return sounds; }
    // Makes the entries known; the first of an id wins.
    void Initialize() override;
    engine::Result<engine::AudioClip> GetClipById(const std::string& id) override;

    // For putting one together in code. These change the entries, not what Initialize has made known.
    void AddClip(std::string clipId, engine::AudioClip clip) { soundBase.push_back({std::move(clipId), std::move(clip)}); }
    bool TryAddClip(const std::string& clipId, engine::AudioClip clip);
    void ChangeClipId(const std::string& oldClipId, std::string newClipId);
    void ChangeClipById(const std::string& clipId, engine::AudioClip newClip);
    void RemoveClip(const std::string& clipId);

private:
    std::vector<AudioData>::iterator Entry(const std::string& clipId);

    AudioChannelType audioType;
    std::vector<AudioData> soundBase;
    Clips sounds;
};

// Stands for a channel that is missing: every id is silence.
class FakeChannelDatabase : public IChannelDatabase {
public:
    explicit FakeChannelDatabase(AudioChannelType type) : type(type) {}

    AudioChannelType AudioType() const override { return type; }
    Clips& Sounds() override { return forgotten = {}; }
    engine::Result<engine::AudioClip> GetClipById(const std::string&) override { return engine::AudioClip(); }

private:
    AudioChannelType type;
    Clips forgotten;
};

}
