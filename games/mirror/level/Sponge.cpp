/*
 * Takes one finger at a time and cuts the brush's outline out of the dust as it moves. A press
 * goes to CheckTouch, which either startles a spider and waits, or shows the marker and makes the
 * first cut; Update then goes on frame by frame. The marker's active flag is the wiping state, so
 * a held finger with a hidden marker is one that waits.
 */
#include "games/mirror/level/Sponge.h"
#include "engine/scene/Settings.h"
#include "games/mirror/level/EnemiesManager.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/visit/Visit.h"

using namespace engine;
using namespace shared;

namespace mirror {

void Sponge::Settings(SettingList& list) {
    list("dust", dust)("enemies", enemies)("marker", marker)("brush", brush)("circleRayRadius", circleRayRadius);
}

void Sponge::Created() {
    enemies->startled.Subscribe(*this, &Sponge::Suspend);
}

bool Sponge::Pressed(Touch& touch) {
    // A finger that has lifted, but that Update has not let go yet, gives way to the new one.
    if (finger && finger->down) return false;
    LetGo();
    finger = touch.Keep();
    CheckTouch();
    return true;
}

void Sponge::CheckTouch() {
    const Vector at = finger->InWorld();
    // Suspend calls back here after 0.35 seconds, so a finger that rests on a spider is tried
    // again and again.
    if (enemies->StartleAt(at, circleRayRadius)) return Suspend();
    marker->position = at;
    marker->SetActive(true);
    Wipe(brush.Begin(at));
}

void Sponge::Update() {
    if (!finger) return;
    if (Visit::Of(*this).Paused()) return LetGo();
    // Read before wiping, so that the last stretch up to the lift is still wiped.
    const bool lifted = !finger->down;
    if (Wiping()) {
        const Vector at = marker->position = finger->InWorld();
        enemies->StartleAt(at, brush.diameter / 2);
        if (const std::optional<Outline> outline = brush.Follow(at)) Wipe(*outline);
    }
    if (lifted) LetGo();
}

void Sponge::Wipe(const Outline& outline) {
    const bool onTheGlass = dust->ExecuteClip(outline, ClipType::Sub).has_value();
    // A startled spider hides the marker through Suspend, and the sound must then stay off even if
    // this cut took dust.
    if (onTheGlass && Wiping()) Sounds::Of(*this).Play("spongeAmbient");
    else Sounds::Of(*this).Stop("spongeAmbient");
    if (onTheGlass) wiped.Raise();
}

void Sponge::Suspend() {
    if (!finger) return;
    StopWiping();
    suspension = CallAfter(*this, 0.35f, [this] { CheckTouch(); });
}

void Sponge::StopWiping() {
    suspension.Stop();
    if (marker) marker->SetActive(false);
    Sounds::Of(*this).Stop("spongeAmbient");
}

void Sponge::LetGo() {
    if (std::exchange(finger, nullptr)) StopWiping();
}

}
