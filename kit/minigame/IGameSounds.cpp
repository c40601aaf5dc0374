/*
 * Keeps one sounds object for each scope, silent until Install replaces it.
 */
#include "kit/minigame/IGameSounds.h"
#include "engine/scene/Scope.h"

using namespace engine;

namespace kit {

namespace {

struct InstalledSounds : System {
    using System::System;
    std::unique_ptr<IGameSounds> sounds = std::make_unique<IGameSounds>();
};

}

IGameSounds& IGameSounds::Of(const Owner& owner) {
    return *owner.GetScope().Get<InstalledSounds>().sounds;
}

void IGameSounds::Install(Scope& scope, std::unique_ptr<IGameSounds> sounds) {
    // Destroys the previous object, so a reference taken earlier with Of must not be used
    // afterwards.
    scope.Get<InstalledSounds>().sounds = std::move(sounds);
}

float IGameSounds::Say(const Speech& speech) {
    if (speech.onEnd) speech.onEnd();
    return 0;
}

}
