/*
 * Passes taps on to its listeners and stirs the body, with one tween shared by squash and rustle.
 */
#include "games/seek/level/Hideout.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace seek {

void HideoutMarkerGroup::Settings(SettingList& list) {
    list("left", LoupeDockLeft)("right", LoupeDockRight)("sonar", SonarDock)("gravik", GravikDock)("found", FoundDock);
}

void Hideout::Settings(SettingList& list) {
    list("body", body)("clickable", Clickable)("markers", Markers);
}

void Hideout::Clicked(Touch&) {
    // A movement under way is not restarted, but the tap still counts.
    if (!squashing.Running()) Squash();
    clicked.Raise(*this);
}

void Hideout::Rustle() {
    if (!squashing.Running()) squashing = body->PunchRotation(4, 0.7f, 2);
}

Tween Hideout::Squash() {
    // Brought to its end first, so that the punch starts from the body's resting shape.
    squashing.Complete();
    return squashing = body->PunchScale({0.12f, -0.12f}, 0.4f, 1.5f);
}

}
