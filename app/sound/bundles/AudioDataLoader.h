// The loaders that bring the channels for an ExternalAudioDatabase: from bundles, or from what is packaged.
// Only their test uses them today.
#pragma once
#include "app/sound/bundles/AudioDownloadTask.h"
#include "app/sound/bundles/ILoader.h"
#include "engine/flow/Event.h"
#include "engine/flow/Ref.h"
#include <list>

namespace app {

class IAudioDataLoader {
public:
    using Callback = std::function<void(const ChannelList& channels, bool success)>;
    virtual ~IAudioDataLoader() = default;
    virtual void Load(Callback callback) = 0;
};

// Downloads the four bundles one after another, and ends at the first that fails.
class AudioDataLoader : public IAudioDataLoader, public ILoader, public engine::Mortal, public engine::Owner {
public:
    // Never raised with Failed.
    static inline engine::Event<LoadingPhase> OnLoadingPhaseChange;

    AudioDataLoader(ContentStore& content, AudioConfig audioConfig) : content(content), audioConfig(std::move(audioConfig)) {}
    ~AudioDataLoader() override { EndAll(); }

    void Load(Callback callback) override;
    LoadingPhase Phase() const override { return phase; }
    // Goes on with the bundle that failed, and calls the same callback.
    void Reload() override;
    // The callback is not called any more.
    void Dispose();

private:
    engine::Task<> DownloadMissing();
    void Answer(const ChannelList& channels, bool success) const;

    ContentStore& content;
    AudioConfig audioConfig;
    std::list<AudioDownloadTask> downloadTasks;
    Callback loadCallback;
    LoadingPhase phase = LoadingPhase::Loading;
};

// Answers at once, with no channels.
class LocalAudioDataLoader : public IAudioDataLoader, public ILoader, public engine::Mortal {
public:
    void Load(Callback callback) override { callback({}, true); }
    LoadingPhase Phase() const override { return LoadingPhase::Loading; }
    void Reload() override {}
};

// Answers at once, with the four channels in the packaged folder "Sounds"; one that is missing is an empty entry.
class LocalAudioDataLoaderFromResources : public LocalAudioDataLoader {
public:
    explicit LocalAudioDataLoaderFromResources(const engine::Resources& resources) : resources(resources) {}
    void Load(Callback callback) override;

private:
    const engine::Resources& resources;
};

}
