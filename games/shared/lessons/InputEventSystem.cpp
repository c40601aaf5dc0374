/*
 * Counts lock levels and turns the input's fingers into news for a game. While `level` is above
 * zero, a TouchLock token made from the gathered exceptions is held, and opening the last level
 * drops both. Each DeliverInput compares the fingers now down with `known`, those down when it
 * last got past the lock and the pause.
 */
#include "games/shared/lessons/InputEventSystem.h"
#include "engine/scene/Engine.h"
#include "engine/touch/Input.h"
#include "games/shared/lessons/ViewScale.h"
#include "games/shared/sound/Sounds.h"
#include "games/shared/visit/Visit.h"

using namespace engine;

namespace shared {

InputEventSystem::InputEventSystem(Scope& scope) : System(scope) {
    Current = *this;
}

void InputEventSystem::Lock(const Objects& more) {
    ++level;
    AddToExceptions(more);
}

void InputEventSystem::AddToExceptions(const Objects& more) {
    if (!IsLocked()) return;
    exceptions.insert(exceptions.end(), more.begin(), more.end());
    // Also needed for an empty list: a plain Lock() gets its token here.
    token = common::TouchLock::Of(*this).Take(exceptions);
}

void InputEventSystem::Unlock(bool fullUnlock) {
    level = fullUnlock ? 0 : std::max(level - 1, 0);
    if (IsLocked()) return;
    // Lets a Held from before this opening see that its level is gone.
    ++openings;
    exceptions.clear();
    token = nullptr;
}

InputEventSystem::Held InputEventSystem::Hold(const Objects& more) {
    Lock(more);
    return {this, [hub = Ref(*this), then = openings](const void*) {
                if (hub && !hub->Ended() && hub->openings == then) hub->Unlock();
            }};
}

void InputEventSystem::DeliverInput() {
    const Input& input = Engine::Current().Get<Input>();
    std::set<int> down;
    for (const Finger& finger : input.Fingers())
        if (finger.Down()) down.insert(finger.id);
    if (!known) known = down;
    if (input.Pressed(Key::Back)) OnCancel.Raise();
    // Leaves `known` as it was, so a finger that lands now and stays down is told of afterwards.
    if ((IsLocked() && exceptions.empty()) || Visit::Of(*this).Paused()) return;

    const std::set<int> before = std::exchange(*known, down);
    for (const Finger& finger : std::vector(input.Fingers())) {
        // An id seen before counts as new if its phase is Began, as when it is used again between
        // two frames.
        if (!finger.Down() || (before.contains(finger.id) && finger.phase != FingerPhase::Began)) continue;
        if (respondsToTaps) RespondTo(finger.at);
        OnScreenTouch.Raise(finger.at);
    }
    if (down.empty() && !before.empty()) OnScreenUntouch.Raise();
}

void InputEventSystem::RespondTo(Vector point) {
    Sounds::Of(*this).Play("fx_tap");
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    Object& effect = GetScope().Kept().Add(GetScope().LoadTemplate("lessons/TapResponse"), camera->ScreenToWorld(point));
    effect.scale = Vector::Both(ViewScale());
}

}
