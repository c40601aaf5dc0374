/*
 * Completes a task once a finger has moved far enough to the right. AwaitSwipe unlocks the element
 * and plans the hand, Pressed keeps the finger, and Update compares its place with where it began.
 * Success locks the element again through RefreshSwipeObject, so each further swipe needs a new
 * AwaitSwipe.
 */
#include "games/shared/words/SwipeObject.h"
#include "engine/drawing/Line.h"
#include "engine/scene/Settings.h"
#include "games/shared/hint/Hand.h"

using namespace engine;

namespace shared {

void SwipeObject::Settings(SettingList& list) {
    list("tooltip", tooltip)("tooltipTip", tooltipTip)("trailPrototype", trailPrototype);
    list("swipeDistanceMultiplier", swipeDistanceMultiplier);
}

void SwipeObject::Created() {
    InputElement::Created();
    SetLocked(true);
    tooltipTrail = object->Add(trailPrototype);
}

Task<> SwipeObject::AwaitSwipe(Vector left, Vector right, float tooltipDelay, std::function<void()> onTooltip) {
    object->SetWorldPosition(left);
    // With ends at 0 and 10 and a multiplier of 0.9, the finger has to travel 9.
    swipeDistance = swipeDistanceMultiplier * (right.x - left.x);
    SetLocked(false);
    tooltipStart = CallAfter(*this, tooltipDelay, [=, this] {
        tooltip->Drag({left, right});
        if (onTooltip) onTooltip();
    });
    return accepted = {};
}

void SwipeObject::RefreshSwipeObject() {
    SetLocked(true);
    // A hand that is still to come is called off too, or it would appear after the wait is over.
    tooltipStart.Stop();
    tooltip->Hide();
    EndTrail();
}

bool SwipeObject::Pressed(Touch& touch) {
    InputElement::Pressed(touch);
    if (Locked()) return false;
    EndTrail(); // the newest finger counts: a resting palm must not keep the swipe from being made
    finger = touch.Keep();
    trail = object->Add(trailPrototype, touch.In(*object));
    return true;
}

void SwipeObject::Update() {
    FollowTooltip();
    if (finger) FollowFinger();
}

void SwipeObject::FollowFinger() {
    const Vector at = finger->In(*object);
    trail->object->position = at;
    if (!finger->cancelled && at.x >= finger->In(*object, finger->began).x + swipeDistance) {
        // Locks first and completes a copy, because whoever goes on may call AwaitSwipe at once,
        // which unlocks the element and replaces accepted.
        RefreshSwipeObject();
        Completion(accepted).Complete();
    } else if (!finger->down) EndTrail();
}

// The hand draws only on its way to the right.
void SwipeObject::FollowTooltip() {
    const Vector at = tooltipTip->WorldPosition(), step = at - tooltipTrail->object->WorldPosition();
    tooltipTrail->object->SetWorldPosition(at);
    if (!tooltip->Shown() || step.x < 0 || std::abs(step.y) > 0.001f) tooltipTrail->Clear();
}

void SwipeObject::EndTrail() {
    // The finger is let go at once, but its trail stays for its own seconds to fade out.
    finger = nullptr;
    if (const Ref<TrailRenderer> fading = std::exchange(trail, nullptr))
        CallAfter(*fading, fading->seconds, [fading] { fading->object->Destroy(); });
}

}
