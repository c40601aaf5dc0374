/*
 * Turns a touch on a row of stars into one rating. Pressing a star starts the triggering, sliding
 * lights the row up to the star under the finger, and lifting reports that star once. Code that
 * follows the finger itself makes the same calls, in the order StartTriggering, OnEnter,
 * StopTriggering.
 */
#include "app/ui/rating/ToggleStarGroup.h"
#include "engine/scene/Settings.h"
#include "engine/storage/Json.h"

using namespace engine;

namespace app {

void ToggleStar::Settings(SettingList& list) {
    list("StarIndex", StarIndex)("GraphicOn", GraphicOn)("GraphicOff", GraphicOff);
}

void ToggleStar::OnGroupChangeIndex(int index) {
    // With index 3, stars 1 to 3 are lit and 4 is not.
    _isActive = index >= StarIndex;
    ChangeGraphics();
}

void ToggleStar::ChangeGraphics() {
    if (GraphicOn) GraphicOn->SetActive(_isActive);
    if (GraphicOff) GraphicOff->SetActive(!_isActive);
}

void ToggleStarGroup::Settings(SettingList& list) {
    list("calls", calls)("target", target);
}

void ToggleStarGroup::SetStar(int index) {
    for (const Ref<ToggleStar>& star : object->FindAllBelow<ToggleStar>(Search::All)) star->OnGroupChangeIndex(index);
}

void ToggleStarGroup::StartTriggering(int index) {
    triggering = true;
    OnEnter(index, true);
}

void ToggleStarGroup::OnEnter(int index, bool inside) {
    // Only the active star can be left: a late leave of 3, after 4 was entered, is ignored.
    if (!triggering || (!inside && index != _activeIndex)) return;
    _onEntered = inside;
    SetStar(_activeIndex = index);
}

void ToggleStarGroup::StopTriggering() {
    if (!std::exchange(triggering, false) || !_onEntered) return;
    OnSetStars.Raise(_activeIndex);
    if (!calls.empty()) (target ? *target : *object).Call(calls, Json(_activeIndex));
}

Ref<ToggleStar> ToggleStarGroup::StarAt(const Ref<Object>& touched) const {
    return touched && touched->IsBelow(*object) ? touched->FindAbove<ToggleStar>().Get() : nullptr;
}

bool ToggleStarGroup::Pressed(Touch& touch) {
    const Ref<ToggleStar> star = StarAt(touch.touched);
    if (!star) return false;
    touch.dragsAtOnce = true;
    StartTriggering(star->StarIndex);
    return true;
}

void ToggleStarGroup::Dragged(Touch& touch) {
    const Ref<ToggleStar> star = StarAt(touch.over);
    // Off the row the last star stays lit but counts as left, so lifting there reports nothing.
    OnEnter(star ? star->StarIndex : _activeIndex, bool(star));
}

void ToggleStarGroup::Released(Touch& touch) {
    if (touch.cancelled) _onEntered = false;
    StopTriggering();
}

}
