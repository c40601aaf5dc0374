/*
 * Picks one of the fingers on the screen and turns it into start, holding and stop events. Pressed
 * adds a finger, Update watches them all, and both go through FollowLeader and ChooseLeader. Stop
 * answers a startTouch with a single stopTouch.
 */
#include "games/painting/paint/InputController.h"
#include "games/shared/touch/TouchGround.h"
#include "games/shared/visit/Visit.h"

using namespace engine;

namespace painting {

void InputController::Finger::Watch(float seconds) {
    constexpr float tremble = 6; // pixels
    restedFor += seconds;
    // The resting place stays put for small moves, so a slow drift adds up: at 2 pixels a frame,
    // the fourth frame counts as movement.
    if (Distance(touch->at, restsAt) <= tremble) return;
    restsAt = touch->at;
    restedFor = 0;
}

bool InputController::Finger::Moves() const {
    return touch->down && restedFor < 0.15f;
}

void InputController::Created() {
    object->GetOrAdd<shared::TouchGround>();
}

bool InputController::Pressed(Touch& touch) {
    fingers.push_back({touch.Keep(), touch.at});
    ChooseLeader();
    FollowLeader(); // it may be lifted within this frame
    return true;
}

void InputController::Update() {
    if (fingers.empty()) return;
    for (Finger& finger : fingers) finger.Watch(FrameTime());
    // Following comes first: a lifted leader still reports its last place and its stop before it
    // is erased.
    FollowLeader();
    ChooseLeader();
    std::erase_if(fingers, [](const Finger& finger) { return !finger.touch->down; });
}

void InputController::ChooseLeader() {
    const auto moving = std::ranges::find_if(fingers, &Finger::Moves);
    if (moving == fingers.begin() || moving == fingers.end()) return;
    Stop();
    std::iter_swap(fingers.begin(), moving);
}

void InputController::FollowLeader() {
    if (locked || shared::Visit::Of(*this).Paused()) return Stop();
    const Finger& leader = fingers.front();
    if (leader.Moves() && !std::exchange(touching, true)) startTouch.Raise();
    if (touching) holding.Raise(leader.touch->InWorld());
    if (!leader.touch->down) Stop();
}

void InputController::SetLocked(bool now) {
    locked = now;
    if (locked) Stop();
}

void InputController::Stop() {
    if (std::exchange(touching, false)) stopTouch.Raise();
}

}
