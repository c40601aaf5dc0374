#include "games/shared/touch/Draggable.h"
#include "common/scene/Placing.h"
#include "engine/scene/Settings.h"

using namespace engine;

namespace shared {

void Draggable::Settings(SettingList& list) {
    list("holdAt", holdAt)("bounds", bounds)("lift", lift)("homeTime", homeTime)("homeEase", homeEase);
}

bool Draggable::Pressed(Touch& touch) {
    if (finger || flight.Running()) return true;
    touch.dragsAtOnce = true;
    finger = touch.Keep();
    grip = holdAt.value_or(object->WorldPosition() - touch.InWorld());
    SetLifted(true);
    grabbed.Raise();
    return true;
}

// Also while the finger rests: the camera or the parent may move.
void Draggable::Update() {
    Follow();
}

void Draggable::Follow() {
    if (!finger) return;
    const Vector wanted = finger->InWorld() + grip;
    const Vector to = bounds ? common::Clamp(wanted, *bounds) : wanted;
    if (Distance(to, object->WorldPosition()) < 1e-4f) return;
    object->SetWorldPosition(to);
    moved.Raise();
}

void Draggable::Released(Touch& touch) {
    if (finger.get() != &touch) return;
    cancelled = touch.cancelled;
    LetGo();
    dropped.Raise();
}

Tween Draggable::GoHome() {
    finger.reset();
    flight.Stop();
    SetLifted(true);
    return flight = object->MoveTo(home, SecondsHome(object->position, home, homeTime), homeEase).OnKill([self = Ref(*this)] {
        if (self) self->SetLifted(false);
    });
}

void Draggable::LetGo() {
    finger.reset();
    if (!flight.Running()) SetLifted(false);
}

void Draggable::SetLifted(bool up) {
    if (std::exchange(lifted, up) == up || lift == 0) return;
    const Ref<Group> group = object->Find<Group>();
    if (const Ref<Drawable> top = group ? Ref<Drawable>(group) : object->FindBelow<Drawable>()) top->order += up ? lift : -lift;
}

}
