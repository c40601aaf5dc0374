// The exhibits of the app's sound service: where its sounds come from, and what is heard on each channel.
#include "app/config/RemoteConfig.h"
#include "app/config/ResourcesUtils.h"
#include "app/content/ContentStore.h"
#include "app/content/UrlProtocols.h"
#include "app/network/BaseNetworkingService.h"
#include "app/sound/AudioComponents.h"
#include "app/sound/AudioContentManager.h"
#include "app/sound/AudioStartUp.h"
#include "app/sound/AudioSystem.h"
#include "devserver/DevServer.h"
#include "engine/canvas/Label.h"
#include "engine/figures/Figure.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Mixer.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

using namespace engine;
using namespace app;

namespace gallery {

// Stands beside the sound service, gives it its sounds, and keeps it while the scenes change.
class SoundSupply : public Component {
public:
    void Created() override { object->KeepAcrossScenes(); }
    virtual std::string Caption() const = 0;
};

class PackagedSounds : public SoundSupply {
public:
    void Started() override { object->Get<AudioSystem>().InitDefaultDatabase("Rus"); }
    std::string Caption() const override { return "Packaged sounds, with the Russian voice."; }
};

// Starts as the app does, from the built-in configuration, but with a server of its own and an empty cache.
class ServedSounds : public SoundSupply {
public:
    // The task is not awaited, so the scene goes on while the sounds are being set up, and Caption
    // reports how far it has come.
    void Started() override { Install(); }

    std::string Caption() const override {
        // The optional has three states: empty until Install has its answer, then false or true.
        if (!served) return "Fetching the description…";
        if (!*served) return "The description did not come: these are the packaged sounds.";
        // Clips fetched during the installation are not the visitor's doing, so they are taken
        // off: with 2 at the start and 5 requests by now, the caption says 3.
        return Format("The first tap fetches a sound, the second plays it. Fetched so far: {0}",
                      server.Count("/sounds-storage/*") - startUpClips);
    }

private:
    Task<> Install() {
        const std::string text = ResourcesUtils::Packaged().Text("eng-remote-config-mock").value();
        const ClientConfig client = RemoteConfig::CreateFromString(ResourcesUtils::WithHosts(text, server.Url()))->Client;
        UrlProtocols::SetProtocols(client.Protocols);
        content.InjectDependencies(network.ConnectionStatusManager());
        auto& manager = object->Get<AudioContentManager>();
        manager.InjectDependencies(content);
        // If SetupUrls returns false, the remote sounds are not installed at all and served
        // becomes false. No wait lies between setting served and startUpClips, so the caption
        // doesn't count from a stale start.
        served = manager.SetupUrls(client.LocalizedAudioConfig().value()) &&
                 co_await InstallRemoteSounds(object->Get<AudioSystem>(), manager, Language::Eng, false);
        startUpClips = server.Count("/sounds-storage/*");
    }

    // The order of these members matters: the network needs the server's address and the store
    // needs the folder's path, so each is built after what it uses and destroyed before it.
    devserver::DevServer server{PackagedRoot() / "devserver/hosts"};
    BaseNetworkingService network{server.Url()};
    TemporaryFolder cache;
    ContentStore content{cache.Path()};
    std::optional<bool> served;
    int startUpClips = 0;
};

// The clips that a channel plays, and how loud the loudest is.
struct Heard {
    // Takes a snapshot at the moment of the call. Without a sound service it stays empty with a
    // level of 0, so callers see a quiet channel and need no check of their own.
    explicit Heard(AudioChannelType channel) {
        const Ref<AudioSystem> audio = AudioSystem::Instance();
        if (!audio) return;
        for (const Ref<AudioSource>& source : *audio->GetAudioSourceByType(channel)) {
            if (!source->IsPlaying()) continue;
            clips.push_back(source->clip.Name());
            // What counts is the source's volume times the gain of its mixer group. Sources at 0.5
            // × 1 and 0.8 × 0.5 give a level of 0.5, the louder of the two and not their sum.
            level = std::max(level, source->volume * Mixer::Current().Gain(source->group));
        }
    }

    std::vector<std::string> clips;
    float level = 0;
};

// Names what one channel plays, and lets bars dance as high as its volume.
class ChannelMeter : public Component {
public:
    void Settings(SettingList& list) override {
        list("channel", channel);
        list("caption", caption);
        list("bars", bars);
    }

    void Update() override {
        const Heard heard(channel);
        caption->text = heard.clips.empty() ? "quiet" : heard.clips.front();
        // Only the first clip is named, and the number counts all the playing ones, so two clicks
        // read "click × 2".
        if (heard.clips.size() > 1) caption->text += Format(" × {0}", heard.clips.size());
        caption->color.a = heard.clips.empty() ? 0.45f : 1;
        for (float place = 0; Object * bar : bars->Children()) {
            // The swing stays between 0.4 and 1. Each bar has its own speed and phase, from its
            // place in the row, so they don't move as one.
            const float swing = 0.7f + 0.3f * std::sin(float(GetClock().time) * (9 + place) + 2.1f * place);
            Vector& size = bar->Get<Rect>().size;
            // At level 0 a bar is as high as it is wide, a square, and at full level and swing it
            // fills the row. With a width of 10, a row of 110, a level of 0.5 and a swing of 1,
            // the height is 60.
            size.y = std::lerp(size.x, bars->Get<Rect>().size.y, heard.level * swing);
            ++place;
        }
    }

private:
    AudioChannelType channel{};
    Ref<Label> caption;
    Ref<Object> bars;
};

// What the demo scene has besides the app's own views: the caption, the mascot, the ambience and the way back.
class SoundBoard : public Component {
public:
    void Settings(SettingList& list) override {
        list("caption", caption);
        list("mascot", mascot);
        list.Operation("ToggleAmbient", [] { ToggleAmbient(); });
        list.Operation("GoToFirstScene", [this] { LoadScene(GetScope(), "sound-system/Board"); });
    }

    void Update() override {
        // Looked up again on each frame and by the base class, so the same board serves packaged
        // and served sounds alike. Without a supply the caption keeps its last text.
        if (const auto supply = FindInScene<SoundSupply>()) caption->text = supply->Caption();
        // A new loop is asked for only when the mood differs from what the mascot is playing, not
        // on each frame.
        if (mascot->Playing() != Mood()) mascot->Loop(Mood());
    }

private:
    static bool Sounds(AudioChannelType channel) { return !Heard(channel).clips.empty(); }

    // A voice goes before music, so the mascot waves when both sound. Ambience and effects leave
    // it idle.
    static std::string Mood() {
        if (Sounds(AudioChannelType::Voice)) return "wave";
        return Sounds(AudioChannelType::Music) ? "walk" : "idle";
    }

    static void ToggleAmbient() {
        constexpr auto ambient = AudioChannelType::Ambient;
        // The choice rests on what sounds now and not on a stored flag, so the button stays right
        // when the ambience was started or stopped by something else.
        if (Sounds(ambient)) AudioSystem::Instance()->StopChannelSmoothly(ambient);
        else AudioSystem::Instance()->PlayById({.Type = ambient, .ClipId = "ambient_meadow", .NeedLoop = true});
    }

    Ref<Label> caption;
    Ref<Figure> mascot;
};

void AddSoundSystemExhibits(Components& components) {
    AddAudioComponents(components);
    components.Add<PackagedSounds, ServedSounds, ChannelMeter, SoundBoard>();
}

}
