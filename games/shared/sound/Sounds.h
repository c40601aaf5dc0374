// A game's effects, music and ambience, by id: `Sounds::Of(*this).Play("match")`.
// An id plays the clip "sounds/<id>" as an effect, unless the game's Sounds.json says more:
//
//     { "music": { "channel": "Music", "loop": true, "fade": 1 }, "pop": { "clips": ["sounds/pop1", "sounds/pop2"] } }
#pragma once
#include "engine/scene/Scope.h"
#include "engine/sound/AudioClip.h"
#include "games/shared/sound/Channel.h"
#include "games/shared/sound/Turns.h"

namespace engine {
class AudioSource;
}

namespace shared {

// What Play does while the same id still sounds. A loop always plays on.
NAMED_ENUM(Again, Overlap, Restart, Skip);

struct Sound {
    void Settings(engine::SettingList& list);

    Channel channel = Channel::FX;
    std::vector<engine::AudioClip> clips;
    Pick pick = Pick::NoRepeat; // among them
    float volume = 1;
    bool loop = false;
    float fade = 0; // seconds, in and out
    Again again = Again::Overlap;
};

class Sounds : public engine::System {
public:
    explicit Sounds(engine::Scope& scope);
    static Sounds& Of(const engine::Owner& owner) { return owner.GetScope().Get<Sounds>(); }

    std::string folder = "sounds/"; // of the ids that name no clips

    // An id without a clip is a fault. The source is that id's own, for its pitch, its time or `Finished()`.
    engine::AudioSource& Play(const std::string& id);
    // With its fade.
    void Stop(const std::string& id);
    // At once, and also what plays on sources of the game's own.
    void StopAll();
    // One that fades out counts as stopped.
    bool IsPlaying(const std::string& id) const;

    // For a player with rules of its own; it lasts as long as the scope.
    engine::AudioSource& NewSource(Channel channel);
    // Any source of the scope follows a channel's level and pause once it is in this mixer group: "GameFX", "GameMusic", …
    // They are not the app's groups, whose levels the start record holds already.
    static std::string GroupOf(Channel channel) { return "Game" + engine::NameOf(channel); }

    // Both from 0 to 1, and multiplied. The Visit sets the parent's levels; ducking lowers one while somebody speaks.
    void SetLevel(Channel channel, float level);
    void Duck(Channel channel, float factor);
    // Holds what plays on it, and what is started meanwhile. Music and ambience fade first.
    void SetPaused(Channel channel, bool paused);

    void Draw() override;

private:
    struct Player {
        Sound sound;
        engine::Ref<engine::AudioSource> source;
        Turns turns;
        bool stopping = false;
        engine::Tween fading;
    };
    struct Strip {
        float level = 1, ducking = 1, presence = 1;
        bool paused = false;
        std::vector<engine::Ref<engine::AudioSource>> held;
    };

    Player& PlayerOf(const std::string& id);
    static const engine::AudioClip& NextClip(Player& player);
    static void FadeTo(Player& player, float volume);
    std::vector<engine::Ref<engine::AudioSource>> AllSources() const;
    void HoldPaused();
    void ApplyLevel(Channel channel);

    std::map<std::string, Sound> table;
    std::map<std::string, Player> players;
    std::map<Channel, Strip> strips;
};

}
