/*
 * Holds what controls share: a surface for touches, a tint that shows their state, and the test
 * whether they may be used now.
 */
#include "engine/canvas/Control.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Panel.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchArea.h"

namespace engine {

void Control::Settings(SettingList& list) {
    list("interactable", interactable)("pressedTint", pressedTint)("disabledTint", disabledTint);
}

void Control::Created() {
    for (const Ref<Drawable>& one : object->FindAllBelow<Drawable>(Search::All))
        if (one->TakesTouches()) return;
    if (object->Find<Rect>() || object->Find<Graphic>()) object->Add<TouchRect>();
    else object->Add<TouchArea>();
}

void Control::Tint(bool pressed) {
    const Color now = !interactable ? disabledTint : pressed ? pressedTint : Color{};
    // Graphics are written to only when the tint changes.
    if (std::exchange(tint, now) == now) return;
    for (const Ref<Graphic>& graphic : object->FindAll<Graphic>()) graphic->tint = now;
}

bool Control::Pressed(Touch& touch) {
    if (Interactable()) held = touch.Keep();
    // True even while switched off; then the touch is just not kept.
    return true;
}

bool Control::Interactable() const {
    // One running group with interactable off, here or anywhere above, is enough to switch the
    // control off.
    for (const Object* up = object; up; up = up->Parent())
        if (const auto group = up->Find<CanvasGroup>(); group && group->Running() && !group->interactable) return false;
    return interactable;
}

Panel& Control::AddPart(Object& parent, std::string name, Color fill) {
    Panel& panel = parent.Add(std::move(name)).Add<Panel>();
    panel.fill = fill;
    // Keeps the part out of ItemsBelow, so a layout on the parent does not move it.
    Rect::Of(*panel.object).ignoresLayout = true;
    return panel;
}

}
