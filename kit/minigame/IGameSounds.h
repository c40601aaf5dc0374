// The host's sounds by id, for a game that brings none of its own: `IGameSounds::Of(*this).Play(SoundChannel::FX, "click")`.
#pragma once
#include "engine/base/Names.h"
#include "engine/flow/Task.h"
#include <functional>

namespace kit {

NAMED_ENUM(SoundChannel, FX, Voice, Music, Ambient);

// As it stands it is silent, and each phrase is over at once.
class IGameSounds {
public:
    using Ids = std::vector<std::string>;

    struct Speech {
        Ids ids;
        float gap = 0;      // seconds between them
        bool force = false; // while another is spoken it waits its turn; otherwise it is dropped
        // Not for one that is dropped or stopped, and never after the game's end.
        std::function<void()> onEnd;
    };

    // Those that were installed in this owner's scope; the silent ones until then.
    static IGameSounds& Of(const engine::Owner& owner);
    static void Install(engine::Scope& scope, std::unique_ptr<IGameSounds> sounds);

    virtual ~IGameSounds() = default;

    // Both answer the length in seconds; 0 if there is nothing to play.
    virtual float Play(SoundChannel, const std::string& /*id*/, bool /*loop*/ = false) { return 0; }
    virtual float Say(const Speech& speech);
    // One clip, or without an id all of the channel.
    virtual void Stop(SoundChannel, const std::string& /*id*/ = "") {}
    virtual bool Busy(SoundChannel) const { return false; }
    // Loads them, so that they play without delay. What cannot be had is silence later.
    virtual engine::Task<> Prepare(SoundChannel, Ids) { return engine::Ready(); }
};

}
