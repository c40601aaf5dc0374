/*
 * Passes requests on to the channel of the right type, and preloads lists of clips in two passes.
 * PrepareSounds first lets LoadCached read cached files together on a worker, then has the
 * channels prepare the clips in turn; those the first pass put in memory are done at once. Modules
 * extend a channel that exists or create a new one, while snapshots and their clearing go to all
 * channels alike.
 */
#include "app/sound/databases/LazyAudioDatabase.h"
#include "engine/flow/Threads.h"

using namespace engine;

namespace app {

Result<std::shared_ptr<LazyAudioDatabase>> LazyAudioDatabase::Create(ContentStore& content, const LazyChannelList& channels) {
    auto database = std::make_shared<LazyAudioDatabase>(content);
    // The map refuses a second channel of the same type, and the database filled so far is then
    // dropped.
    for (const auto& channel : channels)
        if (!database->channels.emplace(channel->AudioType(), channel).second)
            return Failure{Format("[LazyAudioDatabase.Create] the channel {0} is listed twice", channel->AudioType())};
    return database;
}

// Reports no failure: an unknown channel, a clip in memory or an unreadable file is passed over,
// and PrepareSounds meets it again in its second pass.
Task<> LazyAudioDatabase::LoadCached(std::vector<AudioClipData> clips) {
    struct Cached {
        AudioClipData name;
        std::filesystem::path file;
        AudioClip clip;
    };
    std::vector<Cached> wanted;
    for (const AudioClipData& clip : clips)
        if (const auto channel = channels.find(clip.ChanelType); channel != channels.end())
            if (const auto file = channel->second->FileToLoad(clip.Id)) wanted.push_back({clip, *file});
    if (wanted.empty()) co_return;

    // The lambda works on its own copy and hands that back, so the channels are not touched from
    // the worker.
    const std::vector<Cached> loaded = co_await OnWorker([wanted]() mutable {
        // A file that cannot be read leaves an empty clip, which the loop below skips.
        for (Cached& one : wanted) one.clip = AudioClip::FromFile(one.file).Or({});
        return wanted;
    });
    for (const Cached& one : loaded)
        if (one.clip) channels.at(one.name.ChanelType)->PreloadClips({{one.name.Id, one.clip}});
}

Task<Result<>> LazyAudioDatabase::PrepareSounds(std::vector<AudioClipData> preloadingClipsData) {
    co_await LoadCached(preloadingClipsData);
    // The list was taken by value, so references into it stay valid across the waits. Clips
    // prepared before a failure stay loaded.
    for (const AudioClipData& clip : preloadingClipsData) {
        if (!channels.contains(clip.ChanelType)) co_return NoSoundTypeInDatabase(clip.ChanelType);
        const Result<> prepared = co_await channels.at(clip.ChanelType)->PrepareSound(clip.Id);
        if (!prepared) co_return prepared;
    }
    co_return {};
}

// Clips ahead of a missing channel are already released when this fails. An id listed twice is
// released once, and the second time only warns.
Result<> LazyAudioDatabase::ReleaseSounds(const std::vector<AudioClipData>& preloadingClipsData) {
    for (const AudioClipData& clip : preloadingClipsData) {
        if (!channels.contains(clip.ChanelType)) return NoSoundTypeInDatabase(clip.ChanelType);
        channels.at(clip.ChanelType)->ReleaseSounds(clip.Id);
    }
    return {};
}

void LazyAudioDatabase::TakeSnapshot() {
    for (const auto& [type, channel] : channels) channel->TakeSnapshot();
}

void LazyAudioDatabase::ClearBeforeLastSnapshot() {
    for (const auto& [type, channel] : channels) channel->ClearBeforeLastSnapshot();
}

void LazyAudioDatabase::AddSoundsOfModule(const AudioDescription& databases) {
    for (const AudioFilesDatabase& files : databases) {
        // For a new type this inserts an empty pointer, which the else branch fills. If one
        // description has two entries of a type, the first creates the channel and the second
        // extends it.
        auto& channel = channels[files.Type];
        if (channel) channel->AddSoundsOfModule(files);
        else channel = std::make_shared<LazyChanelDatabase>(content, files);
    }
}

Result<std::string> LazyAudioDatabase::GetClipUrl(AudioChannelType chanelType, const std::string& clipDataId) const {
    if (!channels.contains(chanelType)) return NoSoundTypeInDatabase(chanelType);
    return channels.at(chanelType)->GetUrl(clipDataId);
}

Result<> LazyAudioDatabase::PreloadClips(const std::vector<SoundWrapper>& clips, AudioChannelType audioChannelType) {
    if (!channels.contains(audioChannelType)) return NoSoundTypeInDatabase(audioChannelType);
    channels.at(audioChannelType)->PreloadClips(clips);
    return {};
}

}
