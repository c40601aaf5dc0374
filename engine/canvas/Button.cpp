#include "engine/canvas/Button.h"
#include "engine/base/Log.h"
#include "engine/scene/Settings.h"

namespace engine {

void Button::Settings(SettingList& list) {
    Control::Settings(list);
    list("calls", calls)("target", target)("pressedScale", pressedScale);
}

void Button::Disabled() {
    Control::Disabled();
    Settle();
}

void Button::LateUpdate() {
    Control::LateUpdate();
    if (!Held()) return Settle();
    if (restingScale) return;
    restingScale = object->scale;
    object->scale *= pressedScale;
}

// At once, so that a tween which the click starts begins from the true size. A scale that was set meanwhile stays.
void Button::Settle() {
    if (restingScale && object->scale == *restingScale * pressedScale) object->scale = *restingScale;
    restingScale.reset();
}

void Button::Click() {
    if (!Running() || !Interactable()) return;
    if (!calls.empty()) CallOperation();
    clicked.Raise();
}

void Button::CallOperation() {
    if (target && target->Call(calls)) return;
    if (!target)
        for (Object* up = object; up; up = up->Parent())
            if (up->Call(calls)) return;
    Log(LogLevel::Fault, object->Path() + ": Button: no operation '" + calls + "'");
}

}
