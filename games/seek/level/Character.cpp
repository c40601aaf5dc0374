/*
 * Moves a figure through a search: Hide places it for one tool, Inspect answers once that tool has
 * seen it, and an animation of ducking or being found follows. The member peeks holds whether the
 * figure is out, and SetPeekState replaces the running Peek task when that changes. Because Peek
 * sets the figure's visibility when it ends, an old one has to be stopped before another animation
 * starts.
 */
#include "games/seek/level/Character.h"
#include "engine/base/Random.h"
#include "engine/figures/Figure.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/scene/Settings.h"
#include "games/seek/Brand.h"
#include "games/seek/Sound.h"

using namespace engine;

namespace seek {

static constexpr float peekThreshold = 0.5f, signDelay = 0.5f, peekAngle = 30;

void Character::Settings(SettingList& list) {
    list("figure", figure)("searchPoint", searchPoint)("touchArea", touchArea)("icon", icon)("stencilMaterial", stencilMaterial);
    list("sonarParticles", sonarParticles)("inspectParticles", inspectParticles);
    list("inspectionClip", inspectionClip)("secondaryInspectionClip", secondaryInspectionClip);
    list("foundClip", foundClip)("hideClip", hideClip)("hideSoundDelay", hideSoundDelay);
    list("canHideOnLeft", canHideOnLeft)("canHideOnRight", canHideOnRight)("needRotateOnPeek", needRotateOnPeek);
}

void Character::Hide(Hideout& in, SearchType foundBy) {
    hideout = in;
    hideout->AssignedCharacter = *this;
    tool = foundBy;
    lastPeekChange = GetClock().time;
    const HideoutMarkerGroup& markers = hideout->Markers;
    // If both sides are allowed, or neither is, chance decides; otherwise the one allowed side is
    // taken.
    const bool right = canHideOnLeft == canHideOnRight ? RandomInteger(0, 2) : canHideOnRight;
    const bool atSide = tool == SearchType::Loupe || tool == SearchType::Light;
    // A figure for the ear is shifted so that its search point, not its origin, lies on the dock.
    object->position = !atSide ? markers.SonarDock - searchPoint->position
                       : right ? markers.LoupeDockRight
                               : markers.LoupeDockLeft;
    object->rotation = atSide && needRotateOnPeek ? (right ? -peekAngle : peekAngle) : 0;
    for (const Ref<ParticleSystem>& sign : {sonarParticles, inspectParticles}) {
        // The signs hang on the hideout, so they stay at its dock when the figure moves or turns.
        sign->object->SetParent(*hideout->object, Object::Keep::Local);
        sign->object->position = markers.SonarDock;
    }

    // A figure for the loupe is out from the start, drawn with the stencil material; the others
    // begin unseen.
    peeks = figure->shown = tool == SearchType::Loupe;
    if (peeks) figure->material = stencilMaterial;
    figure->Loop(needRotateOnPeek ? "loop2" : "loop");
    touchArea->SetEnabled(false);
}

void Character::Inspect() {
    state = SearchState::Inspected;
    PlaySound(*this, inspectionClip);
    if (tool == SearchType::Sound) return ShowSign(*sonarParticles);
    const bool ducks = Brand::Of(*this).hidesWhenInspected;
    figure->material = nullptr;
    touchArea->SetEnabled(!ducks);
    // Urgent, because the half second between changes could otherwise swallow the reaction.
    SetPeekState(!ducks, true);
    if (ducks) ShowSign(*inspectParticles);
}

void Character::InspectSecondary() {
    PlaySound(*this, inspectionClip);
    PlaySound(*this, secondaryInspectionClip);
}

void Character::ShowSign(ParticleSystem& sign) {
    CallAfter(sign, signDelay, [&sign] { sign.Play(); });
}

void Character::SetPeekState(bool out, bool urgent) {
    // A change that comes too soon is dropped, not put off: after one at 10.0 seconds, a call at
    // 10.3 does nothing and one at 10.5 works. Callers that are not urgent have to ask again.
    if (out == peeks || (!urgent && GetClock().time - lastPeekChange < peekThreshold)) return;
    peeks = out;
    lastPeekChange = GetClock().time;
    peeking.Stop();
    peeking = Peek();
}

Task<> Character::Peek() {
    const Task<> moving = figure->PlayThenLoop(peeks ? "out" : "in", "loop", {.mix = 0});
    // Applies the first pose of the new animation before the figure is shown, so no frame shows
    // the old one.
    figure->Advance(0);
    figure->shown = true;
    co_await moving;
    // Read after the animation: a figure that went in disappears, one that came out stays.
    figure->shown = peeks;
}

Task<> Character::PlayHideAnimation() {
    sonarParticles->Stop();
    inspectParticles->Stop();
    // Only an inspected loupe figure that is still out has to duck; in other cases the task ends
    // at once.
    if (state == SearchState::Hidden || tool != SearchType::Loupe || !peeks) co_return;
    SetPeekState(false, true);
    co_await peeking;
}

Task<> Character::PlayFindAnimation() {
    // A Peek still running inward would hide the figure in the middle of its win animation.
    peeking.Stop();
    touchArea->SetEnabled(false);
    figure->material = nullptr;
    figure->shown = true;
    figure->flipX = Brand::Of(*this).mirrorsFound;
    figure->order = 1; // before the hideout
    object->rotation = 0;
    PlaySound(*this, foundClip);
    CallAfter(*this, hideSoundDelay, [this] { PlaySound(*this, hideClip); });
    object->JumpTo(hideout->Markers.FoundDock, 1, 0.5f);
    co_await figure->Play("win");
    figure->shown = false;
}

}
