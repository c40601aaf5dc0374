#include "games/shared/sound/RemoteSounds.h"
#include "engine/base/Log.h"
#include "engine/base/Strings.h"
#include "engine/sound/AudioSource.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/sound/Voice.h"
#include "games/shared/visit/Visit.h"
#include "kit/GameProtocol.h"
#include "kit/WebDownloader.h"

using namespace engine;

namespace shared {

namespace {

struct AudioFileData {
    void Describe(JsonMembers& members) {
        members("ClipId", ClipId);
        members("UrlToFile", UrlToFile);
    }
    std::string ClipId, UrlToFile;
};

// The first four must keep the order of Channel, since FetchUrls casts one into the other. Default
// has no counterpart there.
NAMED_ENUM(AudioChannelType, FX, Voice, Music, Ambient, Default);

struct AudioFilesDatabase {
    void Describe(JsonMembers& members) {
        members("Type", Type);
        members("AudioFiles", AudioFiles);
    }
    AudioChannelType Type{};
    std::vector<AudioFileData> AudioFiles;
};

// The downloader throws at an address that is none.
template <class T, class Call> Task<std::optional<T>> OrNone(Call download) {
    // Catches what the call itself throws, before there is a task to wait for. The caller then
    // gets the same empty result as from a failed download.
    try {
        return download();
    } catch (const std::exception& error) {
        LogError(error.what());
        return Ready(std::optional<T>());
    }
}

}

RemoteSounds::RemoteSounds(Scope& scope) : System(scope), downloader(Visit::Of(scope).Link<kit::WebDownloader>()) {}

// What is still on its way then goes on behind the stand-ins.
Task<> RemoteSounds::InTime(Task<> download) {
    if (packagedStandIns) co_await FirstOf(*this, download, RealSeconds(2));
    else co_await download;
    // Only ever sets the flag: a download that failed in time has set it already, and that must
    // not be lost here.
    outage |= !download.Done();
}

Task<bool> RemoteSounds::FetchList() {
    co_await InTime(FetchUrls());
    // False may only mean that the list is late; FetchUrls can still fill `urls` afterwards.
    co_return urls.has_value();
}

Task<> RemoteSounds::FetchUrls() {
    using Databases = std::vector<AudioFilesDatabase>;
    const Visit& visit = Visit::Of(*this);
    auto config = visit.Record().remoteConfig.value_or(kit::InitializeDto::RemoteConfig{});
    std::string url = config.audioUrls[visit.LanguageName()];
    if (constexpr std::string_view cached = "/cache/main-cdn/"; url.starts_with(cached))
        url.replace(0, cached.size(), "main-cdn://");

    const auto download = OrNone<Databases>([&] { return downloader.DownloadJsonAsync<Databases>(url); });
    const auto databases = co_await download;
    if (!databases) co_return;
    outage = false;
    urls.emplace();
    for (const AudioFilesDatabase& database : *databases) {
        if (database.Type == AudioChannelType::Default) continue; // nothing plays there
        for (const AudioFileData& file : database.AudioFiles)
            urls->try_emplace({Channel(database.Type), file.ClipId}, file.UrlToFile);
    }
}

// Clips that were fetched come first, then the packaged voices. An empty clip means that there is
// none.
AudioClip RemoteSounds::AtHand(Channel channel, const std::string& id) {
    if (const auto found = clips.find({channel, id}); found != clips.end()) return found->second;
    if (channel != Channel::Voice || packagedVoices.empty()) return {};
    return AudioClip::Load(GetScope().resources, packagedVoices + Visit::Of(*this).LanguageName() + "/" + id);
}

bool RemoteSounds::TakeStandIn(Channel channel, const std::string& id) {
    if (!packagedStandIns) return false;
    const std::string folder = channel == Channel::Voice ? "voice/" + Visit::Of(*this).Language() + "/" : "sounds/";
    const AudioClip clip = AudioClip::Load(GetScope().resources, folder + id);
    // Kept under the same key as a download, so that Fetch is content with it from now on. A
    // download still on its way replaces it when it arrives.
    if (clip) clips[{channel, id}] = clip;
    return bool(clip);
}

Task<> RemoteSounds::Fetch(Channel channel, const std::string& id) {
    if (id.empty() || AtHand(channel, id)) return Ready();
    if ((outage || !urls) && TakeStandIn(channel, id)) return Ready(); // a dead line may take long to fail again
    if (!urls) return Ready();
    const Key key{channel, id};
    const auto url = urls->find(key);
    if (url == urls->end()) { // the list may be older than the game
        if (!TakeStandIn(channel, id)) Log(LogLevel::Fault, "Clip not found in database! " + id);
        return Ready();
    }
    return FetchFromHost(key, url->second);
}

Task<> RemoteSounds::FetchFromHost(Key key, std::string url) {
    // Callers that want the same clip share one download. One that has ended without a clip may
    // start again.
    if (downloads[key].Done()) downloads[key] = Download(key, url);
    const Task<> download = downloads[key];
    co_await InTime(download);
    if (!download.Done() && !TakeStandIn(key.first, key.second)) co_await download;
}

Task<> RemoteSounds::Download(Key key, std::string url) {
    const auto download = OrNone<AudioClip>([&] { return downloader.DownloadAsync<AudioClip>(url); });
    const auto clip = co_await download;
    outage = !clip;
    if (clip) {
        toldOfOutage = false;
        clips[key] = *clip;
        co_return;
    }
    if (TakeStandIn(key.first, key.second) || Visit::Of(*this).Left()) co_return;
    // The popup shows once until a download succeeds again, or at each failure with
    // `popupForEachClip`.
    if (!std::exchange(toldOfOutage, true) || popupForEachClip) kit::GameProtocol::ShowConnectionErrorPopup();
}

Task<> RemoteSounds::Prepare(Channel channel, Ids ids) {
    std::vector<Task<>> fetches;
    // All fetches are begun before the first is awaited, so that they run side by side.
    for (const std::string& id : ids) fetches.push_back(Fetch(channel, id));
    for (const Task<>& fetch : fetches) co_await fetch;
}

bool RemoteSounds::Playing::Over() const {
    // A source is silent too while its clip is being fetched, so silence alone does not mean that
    // it is free.
    return starting.Done() && !source->HasSound();
}

float RemoteSounds::Play(Channel channel, const std::string& id, bool loop) {
    if (channel == Channel::Voice) return Say({.ids = {id}});
    // Takes a source of this channel that has finished, and makes a new one only if all are in
    // use.
    auto place = std::ranges::find_if(playing, [&](const Playing& one) { return one.channel == channel && one.Over(); });
    if (place == playing.end()) place = playing.insert(place, {channel, id, Sounds::Of(*this).NewSource(channel)});
    place->id = id;
    place->source->loop = loop;
    place->starting = Start(channel, id, place->source);
    return AtHand(channel, id).Length();
}

Task<> RemoteSounds::Start(Channel channel, std::string id, Ref<AudioSource> source) {
    const Task<> fetch = Fetch(channel, id);
    co_await fetch;
    // Without a clip the source stays silent, and its place counts as free again.
    if (const AudioClip clip = AtHand(channel, id)) source->Play(clip);
}

float RemoteSounds::Say(const Speech& speech) {
    // A speech is dropped while another is in the queue, unless it is forced; then it waits its
    // turn and cuts nothing off.
    if (!speeches.empty() && !speech.force) return 0;
    float length = 0;
    for (const std::string& id : speech.ids)
        if (const AudioClip clip = AtHand(Channel::Voice, id)) length += clip.Length() / speech.pitch + speech.gap;
    speeches.push_back(speech);
    if (speeches.size() == 1) speaking = Speak(speech);
    return length;
}

Task<> RemoteSounds::Speak(Speech speech) {
    co_await Prepare(Channel::Voice, speech.ids);
    bool spoke = false;
    for (const std::string& id : speech.ids) {
        const AudioClip clip = AtHand(Channel::Voice, id);
        if (!clip) continue;
        spoke = true;
        // Inside this class the method Busy hides the type of that name, hence `shared::`.
        co_await Voice::Of(*this).Say(clip, shared::Busy::Cut, speech.pitch);
        if (speech.gap > 0) co_await Seconds(speech.gap);
    }
    if (!spoke) co_await NextFrame(); // no speech ends inside the call that began it
    // `speech` is a copy and outlives its place in the queue. The next speech begins before
    // `onEnd` runs, so an unforced Say from there is dropped if others were waiting.
    speeches.pop_front();
    if (!speeches.empty()) speaking = Speak(speeches.front());
    if (speech.onEnd) speech.onEnd();
}

void RemoteSounds::Stop(Channel channel, const std::string& id) {
    for (const Playing& one : playing) {
        if (one.channel != channel || (!id.empty() && one.id != id)) continue;
        // Otherwise a clip that arrives late would still begin to play.
        one.starting.Stop();
        one.source->Stop();
    }
    if (channel != Channel::Voice || speeches.empty()) return;
    const auto meant = [&](const Speech& speech) { return id.empty() || std::ranges::count(speech.ids, id) > 0; };
    // Has to be asked before the erasing, which may remove the front.
    const bool cut = meant(speeches.front());
    std::erase_if(speeches, meant);
    if (!cut) return;
    speaking.Stop();
    Voice::Of(*this).Stop();
    // The speeches that were not meant go on from the next one.
    if (!speeches.empty()) speaking = Speak(speeches.front());
}

bool RemoteSounds::Busy(Channel channel) const {
    if (channel == Channel::Voice) return !speeches.empty();
    // A sound that is still being fetched counts as busy too.
    return std::ranges::any_of(playing, [&](const Playing& one) { return one.channel == channel && !one.Over(); });
}

}
