/*
 * Digs the sand along the path of one finger. A press begins a brush stroke and makes the first
 * cut, Update cuts on while the finger moves on the screen, and a lift, a pause or being disabled
 * ends the stroke and its sound.
 */
#include "games/dig/level/Shovel.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace dig {

void Shovel::Settings(SettingList& list) {
    list("sand", sand)("crumbs", crumbs)("brush", brush);
}

bool Shovel::Pressed(Touch& touch) {
    if (finger && finger->down) return false;
    finger = touch.Keep();
    lastOnScreen = touch.at;
    Sounds::Of(*this).Play("digAmbient");
    Cut(brush.Begin(touch.InWorld()));
    return true;
}

void Shovel::Update() {
    if (!finger) return;
    if (Visit::Of(*this).Paused()) return LetGo();
    // A finger at rest does not dig, though the camera moves the sand under it.
    if (std::exchange(lastOnScreen, finger->at) != finger->at)
        if (const std::optional<Outline> outline = brush.Follow(finger->InWorld())) Cut(*outline);
    // Raising dug inside Cut can lead to the shovel being disabled, which clears the finger, so it
    // is checked for null again here.
    if (finger && !finger->down) LetGo();
}

void Shovel::Cut(const Outline& outline) {
    const float before = sand->SolidShare();
    const std::optional<Terrain::Reach> reach = sand->ExecuteClip(outline, ClipType::Sub);
    if (sand->SolidShare() < before) crumbs->EmitAt(finger->InWorld(), 2);
    if (reach) dug.Raise(*reach);
}

void Shovel::LetGo() {
    if (std::exchange(finger, nullptr)) Sounds::Of(*this).Stop("digAmbient");
}

}
