/*
 * Collects the channels of the bundles by running one download task after another. Load makes the
 * tasks, and DownloadMissing walks through them, stops at the first failure and answers through
 * the stored callback. The tasks outlive a failure, so Reload can walk the same list again and
 * keep what has already succeeded.
 */
#include "app/sound/bundles/AudioDataLoader.h"
#include "app/sound/databases/ChannelDatabase.h"
#include "common/log/DebugTarv.h"

using namespace engine;
using namespace common;

namespace app {

void AudioDataLoader::Load(Callback callback) {
    // Ends a run that still waits and drops its tasks and callback, so a second Load starts from
    // nothing.
    Dispose();
    phase = LoadingPhase::Loading;
    loadCallback = std::move(callback);
    for (const auto& bundle : {audioConfig.FxBundle, audioConfig.AmbientBundle, audioConfig.MusicBundle, audioConfig.VoiceBundle})
        downloadTasks.emplace_back(content, bundle);
    DebugTarv::Log(DebugTag::Localization, "Localization: AudioDataLoader start load Audio...");
    OnLoadingPhaseChange.Raise(phase);
    DownloadMissing();
}

void AudioDataLoader::Reload() {
    // Two runs must not walk the same tasks at once.
    EndWaitingTasks();
    phase = LoadingPhase::Loading;
    DownloadMissing();
}

void AudioDataLoader::Dispose() {
    EndWaitingTasks();
    downloadTasks.clear();
    loadCallback = {};
}

Task<> AudioDataLoader::DownloadMissing() {
    ChannelList channels;
    for (AudioDownloadTask& task : downloadTasks) {
        // After a failure at the second bundle, a reload skips the first and asks for the second
        // again.
        if (task.State() != LoadingState::Success) co_await task.Start();
        if (task.State() == LoadingState::Fail) {
            DebugTarv::Log(DebugTag::Localization, "Localization: AudioDataLoader load Audio failed");
            // Set before the answer, so that a callback that looks at the phase finds the outcome.
            phase = LoadingPhase::Failed;
            co_return Answer({}, false);
        }
        channels.push_back(task.Database());
    }
    phase = LoadingPhase::Loaded;
    DebugTarv::Log(DebugTag::Localization, "Localization: AudioDataLoader load Audio success");
    OnLoadingPhaseChange.Raise(phase);
    Answer(channels, true);
}

void AudioDataLoader::Answer(const ChannelList& channels, bool success) const {
    if (const Callback callback = loadCallback) callback(channels, success); // a copy: it may dispose of this loader
}

void LocalAudioDataLoaderFromResources::Load(Callback callback) {
    ChannelList channels;
    for (const char* path : {"Sounds/Voice", "Sounds/FX", "Sounds/Music", "Sounds/Ambient"})
        channels.push_back(ChannelDatabase::Load(resources, path));
    callback(channels, true);
}

}
