#include "games/painting/paint/InputController.h"
#include "games/shared/touch/TouchGround.h"
#include "games/shared/visit/Visit.h"

using namespace engine;

namespace painting {

void InputController::Created() {
    object->GetOrAdd<shared::TouchGround>();
}

bool InputController::Pressed(Touch& touch) {
    Stop();
    finger = touch.Keep();
    Update(); // it may be lifted within this frame
    return true;
}

void InputController::Update() {
    if (!finger || locked || shared::Visit::Of(*this).Paused()) return Stop();
    if (finger->down && !std::exchange(touching, true)) startTouch.Raise();
    if (touching) holding.Raise(finger->InWorld());
    if (finger->down) return;
    finger.reset();
    Stop();
}

void InputController::SetLocked(bool now) {
    locked = now;
    if (locked) Stop();
}

void InputController::Stop() {
    if (std::exchange(touching, false)) stopTouch.Raise();
}

}
