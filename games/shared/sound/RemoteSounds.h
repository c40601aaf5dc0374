// Sounds that lie on the content host: the language's list is fetched at the start, each clip when it is first needed.
// What cannot be had is silence.
//
//     RemoteSounds& sounds = RemoteSounds::Of(*this); // before the visit begins: it links the downloader
//     sounds.packagedVoices = "MyGame/voiceover/";
//     co_await visit.Begin();
//     const bool listed = co_await sounds.FetchList();
#pragma once
#include "engine/scene/Scope.h"
#include "engine/sound/AudioClip.h"
#include "games/shared/sound/Channel.h"
#include <deque>

namespace engine {
class AudioSource;
}
namespace kit {
class WebDownloader;
}

namespace shared {

class RemoteSounds : public engine::System {
public:
    using Ids = std::vector<std::string>;
    struct Speech {
        Ids ids;
        float gap = 0;               // seconds after each
        bool force = false;          // while another is spoken it waits its turn; otherwise it is dropped
        std::function<void()> onEnd; // not for one that is dropped or stopped
        float pitch = 1;
    };

    explicit RemoteSounds(engine::Scope& scope);
    ~RemoteSounds() override { EndAll(); }
    static RemoteSounds& Of(const engine::Owner& owner) { return owner.GetScope().Get<RemoteSounds>(); }

    std::string packagedVoices;    // a phrase in this folder's "rus/" or "eng/" is not fetched
    // Where the host has none, or is silent for two seconds, the clip of the same id in "voice/" or "sounds/" is played.
    bool packagedStandIns = false;
    bool popupForEachClip = false; // that has no stand-in; otherwise the host is asked for its connection popup once in an outage

    // False if there is no list; only packaged phrases and stand-ins sound then. It shows no popup. A list that is late still counts.
    engine::Task<bool> FetchList();

    // Play and Say answer the length in seconds. A clip that must be fetched first begins when it is there, unless it was stopped
    // meanwhile; its length counts as 0. On the voice channel it is a speech of one phrase.
    float Play(Channel channel, const std::string& id, bool loop = false);
    // All its phrases are fetched before the first is spoken. It ends also if none of them can be had.
    float Say(const Speech& speech);
    // One clip, or all of the channel.
    void Stop(Channel channel, const std::string& id = "");
    bool Busy(Channel channel) const;
    engine::Task<> Prepare(Channel channel, Ids ids);

private:
    using Key = std::pair<Channel, std::string>;
    struct Playing {
        Channel channel;
        std::string id;
        engine::Ref<engine::AudioSource> source;
        engine::Task<> starting;
        bool Over() const;
    };

    engine::Task<> FetchUrls();
    engine::Task<> InTime(engine::Task<> download);
    engine::AudioClip AtHand(Channel channel, const std::string& id);
    bool TakeStandIn(Channel channel, const std::string& id);
    engine::Task<> Fetch(Channel channel, const std::string& id);
    engine::Task<> FetchFromHost(Key key, std::string url);
    engine::Task<> Download(Key key, std::string url);
    engine::Task<> Start(Channel channel, std::string id, engine::Ref<engine::AudioSource> source);
    engine::Task<> Speak(Speech speech);

    kit::WebDownloader& downloader;
    std::optional<std::map<Key, std::string>> urls;
    std::map<Key, engine::AudioClip> clips;
    std::map<Key, engine::Task<>> downloads;
    bool outage = false, toldOfOutage = false;

    std::vector<Playing> playing; // those that are over keep their source for the next clip
    std::deque<Speech> speeches;  // the first is being spoken
    engine::Task<> speaking;
};

}
