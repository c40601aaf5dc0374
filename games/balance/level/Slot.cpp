/*
 * Gives a bubble's place its colour, tests points in the world against its touch area, and lets
 * its crystal swell and glow while it is hovered.
 */
#include "games/balance/level/Slot.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchArea.h"
#include "games/balance/level/Platform.h"

using namespace engine;

namespace balance {

void Slot::Settings(SettingList& list) {
    list("crystal", crystal)("highlight", highlight)("blueCrystal", blueCrystal)("blueHighlight", blueHighlight);
    list("pinnedBubbleScale", pinnedBubbleScale);
}

void Slot::Init(Platform& owner, bool blue) {
    OwnerPlatform = owner;
    if (!blue) return;
    crystal->sprite = blueCrystal;
    highlight->SetHighlightColor(blueHighlight);
}

bool Slot::Covers(Vector inWorld) const {
    return object->Get<TouchArea>().Contains(object->ToLocal(inWorld));
}

void Slot::SetHovered(bool on) {
    // The same state may be passed again and again; the scaling and the highlight start only when
    // it changes.
    if (std::exchange(hovered, on) == on) return;
    crystal->object->ScaleTo(Vector::Both(on ? 1.3f : 1), 0.15f);
    if (on) highlight->Highlight();
    else highlight->StopHighlight();
}

}
