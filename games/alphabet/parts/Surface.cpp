#include "games/alphabet/parts/Surface.h"
#include "games/shared/touch/TouchGround.h"

using namespace engine;

namespace alphabet {

void Surface::Created() {
    object->GetOrAdd<shared::TouchGround>();
}

std::optional<Vector> Surface::Finger() const {
    return finger ? std::optional(finger->InWorld()) : std::nullopt;
}

Task<Vector> Surface::NextPress() {
    const Completion<Vector> press;
    const Subscription listening = pressed.Subscribe([press](Vector at) { press.Complete(at); });
    co_return co_await press;
}

bool Surface::Pressed(Touch& touch) {
    if (finger) return true;
    touch.dragsAtOnce = true;
    finger = touch.Keep();
    pressed.Raise(touch.InWorld());
    return true;
}

void Surface::Dragged(Touch& touch) {
    if (!Paused()) moved.Raise(touch.InWorld()); // a drag that began before a pause is still heard
}

void Surface::Released(Touch& touch) {
    if (finger.get() != &touch) return;
    finger.reset();
    released.Raise(!touch.cancelled && !Paused());
}

}
