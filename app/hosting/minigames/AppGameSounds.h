// The app's sound service, for the in-app game in one scope.
#pragma once
#include "engine/scene/Scope.h"
#include "kit/minigame/IGameSounds.h"

namespace app {

// Holds nothing but a Ref to the game's scope, which tests false once that scope has gone, so an
// instance may outlive its game: Play and Say then return 0 and Stop does nothing.
class AppGameSounds : public kit::IGameSounds {
public:
    explicit AppGameSounds(engine::Ref<engine::Scope> game) : game(game) {}

    float Play(kit::SoundChannel channel, const std::string& id, bool loop) override;
    float Say(const Speech& speech) override;
    void Stop(kit::SoundChannel channel, const std::string& id) override;
    bool Busy(kit::SoundChannel channel) const override;
    engine::Task<> Prepare(kit::SoundChannel channel, Ids ids) override;

private:
    engine::Ref<engine::Scope> game;
};

}
