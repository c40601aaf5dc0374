#include "games/alphabet/parts/Surface.h"
#include "games/shared/touch/TouchGround.h"

using namespace engine;

namespace alphabet {

static constexpr float stir = 0.5f;                   // less is the wobble of a finger that lies still
static constexpr double pause = 0.5, pauseAtWork = 3; // a palm may come down while the child looks at what it has written

void Surface::Created() {
    object->GetOrAdd<shared::TouchGround>();
}

std::vector<Vector> Surface::Fingers() const {
    std::vector<Vector> places;
    for (const Held& held : fingers) places.push_back(held.touch->InWorld());
    return places;
}

Task<Vector> Surface::NextPress() {
    const Completion<Vector> press;
    const Subscription listening = touched.Subscribe([press](const Touch& finger) {
        if (!finger.unseen) press.Complete(finger.InWorld());
    });
    co_return co_await press;
}

bool Surface::MakesWay(double seconds) const {
    bool atWork = false;
    interrupting.Raise(atWork);
    const auto held = std::ranges::find(fingers, finger, &Held::touch);
    return GetClock().time - held->stirredAt >= (atWork ? pauseAtWork : seconds);
}

void Surface::Follow(const Held& next) {
    if (std::exchange(finger, next.touch)) released.Raise(false);
    pressed.Raise(next.restsAt);
}

bool Surface::Pressed(Touch& touch) {
    touch.dragsAtOnce = true;
    // It may be a palm, so until it stirs it passes for one that rests.
    const Held& held = fingers.emplace_back(touch.Keep(), touch.InWorld(), GetClock().time - pause);
    if (!finger || MakesWay(0)) Follow(held);
    touched.Raise(touch); // after that, as it may begin a letter, which this finger does not write
    return true;
}

void Surface::Dragged(Touch& touch) {
    const auto held = std::ranges::find(fingers, &touch, [](const Held& one) { return one.touch.get(); });
    if (held == fingers.end() || Paused()) return; // a drag that began before a pause is still heard
    const Vector at = touch.InWorld();
    if (Distance(at, held->restsAt) > stir) {
        if (finger && finger != held->touch && MakesWay(pause)) Follow(*held);
        held->restsAt = at;
        held->stirredAt = GetClock().time;
    }
    if (finger == held->touch) moved.Raise(at);
}

void Surface::Released(Touch& touch) {
    std::erase_if(fingers, [&](const Held& one) { return one.touch.get() == &touch; });
    if (finger.get() != &touch) return;
    finger.reset();
    released.Raise(!touch.cancelled && !Paused());
}

}
