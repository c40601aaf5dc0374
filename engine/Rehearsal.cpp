/*
 * Moves the engine on only when the caller asks. Press, Move and Release hand the finger to Input
 * and play one frame each, so that the game sees every change; Tap and Drag are built from them.
 * Play and PlayUntil use frames of fixed length, WaitUntil frames as long as the real time that
 * passed.
 */
#include "engine/Rehearsal.h"
#include "engine/EngineComponents.h"
#include "engine/touch/Input.h"
#include "engine/touch/TouchRouter.h"
#include <thread>

namespace engine {

Rehearsal::Rehearsal(EngineOptions chosen) : Engine(std::move(chosen)) {
    AddEngineComponents(components);
}

void Rehearsal::Play(float seconds) {
    PlayUntil([] { return false; }, seconds);
}

bool Rehearsal::PlayUntil(const std::function<bool()>& condition, float seconds) {
    const Clock& clock = App().GetClock();
    // The condition is asked before the first frame, so one that already holds plays none. The
    // 1e-4 keeps a rounded sum from costing an extra frame: a second at 60 frames a second is 60
    // frames, not 61.
    for (const double end = clock.realTime + seconds - 1e-4; !condition(); Frame())
        if (clock.realTime >= end) return false;
    return true;
}

bool Rehearsal::WaitUntil(const std::function<bool()>& condition, float realSeconds) {
    using Time = std::chrono::steady_clock;
    const auto end = Time::now() + std::chrono::duration<float>(realSeconds);
    for (auto last = Time::now(); !condition();) {
        if (last > end) return false;
        // Leaves other threads time to work.
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        const auto now = Time::now();
        Engine::Frame(std::chrono::duration<float>(now - std::exchange(last, now)).count());
    }
    return true;
}

void Rehearsal::Press(Vector at, int finger) {
    Get<Input>().Press(finger, at);
    Frame();
}

void Rehearsal::Move(Vector to, int finger) {
    Get<Input>().Move(finger, to);
    Frame();
}

void Rehearsal::Release(int finger) {
    Get<Input>().Release(finger);
    Frame();
}

void Rehearsal::Tap(Vector at) {
    Press(at);
    Release();
}

Vector Rehearsal::ScreenPointOf(const Object& object) const {
    return Get<TouchRouter>().ScreenPointOf(object);
}

void Rehearsal::Drag(Vector from, Vector to, float seconds) {
    Press(from);
    // At least one step, so that even a drag of no length in time arrives. At 60 frames a second,
    // 0.3 seconds make 18 moves, the last one exactly at `to`.
    const int steps = std::max(1, int(std::lround(seconds * float(FrameRate()))));
    for (int step = 1; step <= steps; ++step) Move(Between(from, to, float(step) / float(steps)));
    Release();
}

}
