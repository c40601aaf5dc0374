#include "app/sound/databases/ChannelsAudioDatabase.h"
#include "app/sound/databases/ChannelDatabase.h"
#include "engine/base/Log.h"

using namespace engine;

namespace app {

namespace {

void LogNothingToDo(std::string_view operation) {
    Log(Format("[ChannelsAudioDatabase.{0}] empty default method", operation));
}

// Counts different types without asking which they are: FX, Voice, Music and Default pass,
// although Ambient is not among them.
bool AreFourDifferentChannels(const ChannelList& list) {
    std::set<AudioChannelType> types;
    for (const auto& channel : list)
        if (!channel || !types.insert(channel->AudioType()).second) return false;
    return types.size() == std::size(audioChannels);
}

// Gives one channel for each type in audioChannels. From FX, null, FX and Default, the first FX
// stays, the rest is dropped, and the other types become silent.
ChannelList Repaired(const ChannelList& list) {
    ChannelList repaired;
    for (const AudioChannelType type : audioChannels) {
        const auto first = std::ranges::find_if(list, [&](const auto& one) { return one && one->AudioType() == type; });
        repaired.push_back(first != list.end() ? *first : std::make_shared<FakeChannelDatabase>(type));
    }
    return repaired;
}

}

Task<Result<>> ChannelsAudioDatabase::PrepareSounds(std::vector<AudioClipData>) {
    LogNothingToDo("PrepareSounds");
    return Ready(Result<>());
}

Result<> ChannelsAudioDatabase::ReleaseSounds(const std::vector<AudioClipData>&) {
    LogNothingToDo("ReleaseSounds");
    return {};
}

void ChannelsAudioDatabase::TakeSnapshot() {
    LogNothingToDo("TakeSnapshot");
}

void ChannelsAudioDatabase::ClearBeforeLastSnapshot() {
    LogNothingToDo("ClearBeforeLastSnapshot");
}

void ChannelsAudioDatabase::AddSoundsOfModule(const AudioDescription&) {
    LogNothingToDo("AddSoundsOfModule");
}

void ChannelsAudioDatabase::File(std::shared_ptr<IChannelDatabase> channel) {
    // Comes first, since a channel finds no clip by id before it.
    channel->Initialize();
    channels.emplace(channel->AudioType(), channel);
}

ResourceAudioDatabase::ResourceAudioDatabase(const Resources& resources, const std::string& language,
                                             const std::string& directoryName) {
    // The voice alone lies in a folder of its language, such as "LocalAudioDatabase/Rus/Voice".
    // Lookups in a channel that did not load fail, as its type is unknown.
    for (const std::string& name : std::vector<std::string>{language + "/Voice", "Music", "FX", "Ambient"})
        if (const auto channel = ChannelDatabase::Load(resources, directoryName + "/" + name)) File(channel);
}

ExternalAudioDatabase::ExternalAudioDatabase(ChannelList channelDatabases) {
    // Must come before the loop, because File uses each channel without a null check.
    if (!AreFourDifferentChannels(channelDatabases)) {
        Log("For Init Audio System uses wrong Channel List");
        channelDatabases = Repaired(channelDatabases);
    }
    for (const auto& channel : channelDatabases) File(channel);
}

}
