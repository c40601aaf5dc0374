/*
 * Turns touches on scene objects into events: presses, clicks, holds, swipes and drags. Pressed
 * reports to the scene's InputEventSystem and, where a gesture takes time, keeps the touch; Update
 * then follows that touch from frame to frame. Locking is a flag that the derived classes ask for
 * themselves, as the base reports a press either way.
 */
#include "games/shared/lessons/InputElements.h"
#include "engine/drawing/Drawable.h"
#include "engine/scene/Settings.h"
#include "games/shared/lessons/InputEventSystem.h"

using namespace engine;

namespace shared {

void InputElement::Created() {
    object->layer = Layer("Interactable");
}

bool InputElement::Pressed(Touch&) {
    InputEventSystem::Of(*this).OnElementInteracted.Raise(*this);
    clicked.Raise();
    return true;
}

void InputElement::SetLocked(bool on) {
    locked = on;
    // Switches off only the areas that take touches without drawing, so nothing visible
    // disappears.
    for (const Ref<Drawable>& area : object->FindAll<Drawable>())
        if (area->TakesTouches() && !area->Draws()) area->SetEnabled(!locked);
}

bool InteractableObject::Pressed(Touch& touch) {
    InputElement::Pressed(touch);
    // Asked after the report, since a listener may have locked the element during it.
    if (!Locked()) Interact();
    return true;
}

void InteractableObjectButton::Clicked(Touch&) {
    if (!Locked()) onClick.Raise();
}

void InteractableObjectDelayActivation::Settings(SettingList& list) {
    list("delayActivation", delayActivation);
}

bool InteractableObjectDelayActivation::Pressed(Touch& touch) {
    // Only an accepted press starts the wait anew. With a delay of 1, presses at 0, 0.6 and 1.1
    // seconds count as the first and the third.
    if (Locked() || (lastPress && GetClock().time - *lastPress < delayActivation)) return true;
    lastPress = GetClock().time;
    return InteractableObject::Pressed(touch);
}

void InteractableObjectHoldPress::Settings(SettingList& list) {
    list("holdSeconds", holdSeconds)("IsActivatedHold", IsActivatedHold);
}

bool InteractableObjectHoldPress::Pressed(Touch& touch) {
    finger = touch.Keep();
    heldFor = 0;
    held = false;
    return true;
}

void InteractableObjectHoldPress::Update() {
    // Time off the element is not counted, but what was gathered before remains.
    if (!IsActivatedHold || held || !inside || !finger || !finger->down) return;
    heldFor += FrameTime();
    held = heldFor >= holdSeconds;
    if (held) OnHoldedClickEvent.Raise();
}

void InteractableObjectHoldPress::Clicked(Touch&) {
    // A press that has raised the hold event does not count as a click as well.
    if (!held) Interact();
}

void Swipe::Settings(SettingList& list) {
    list("threshold", threshold);
}

bool Swipe::Pressed(Touch& touch) {
    finger = touch.Keep();
    return InputElement::Pressed(touch);
}

void Swipe::Update() {
    if (!finger || !finger->down) return;
    const Vector way = finger->at - finger->began;
    // Sideways wins when both thresholds are passed: with (50, 50), a way of (60, -200) gives (1,
    // 0).
    const bool sideways = std::abs(way.x) > threshold.x;
    if (!sideways && std::abs(way.y) <= threshold.y) return;
    // Letting go of the touch limits each press to one swipe.
    finger = nullptr;
    OnSwipe.Raise((sideways ? Vector{way.x, 0} : Vector{0, way.y}).Direction());
}

void DragableObject::Created() {
    object->layer = Layer("Dragable");
}

bool DragableObject::Pressed(Touch& touch) {
    if (IsDragged()) return true; // the first finger keeps it
    InputElement::Pressed(touch);
    if (Locked()) return true;
    finger = touch.Keep();
    // Keeps the object from jumping to the finger: pressed at (3, 2) while it is at (2, 2), it
    // stays 1 to the left.
    grip = touch.InWorld() - object->WorldPosition();
    DragStarted.Raise();
    return true;
}

void DragableObject::Update() {
    // A lock in mid-drag ends it before the object is moved again.
    if (Locked()) EndDrag();
    if (finger) object->SetWorldPosition(finger->InWorld() - grip);
}

void DragableObject::Released(Touch& touch) {
    if (finger.get() != &touch) return;
    if (!Locked()) object->SetWorldPosition(touch.InWorld() - grip); // a flick ends in the frame of its last move
    EndDrag();
}

void DragableObject::EndDrag() {
    // The exchange lets a drag finish once, though both Update and Released may call this.
    if (std::exchange(finger, nullptr) && !Ended()) DragFinished.Raise();
}

}
