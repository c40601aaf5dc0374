/*
 * Recognises a run of taps and a vertical swipe from the fingers of successive frames; both keep
 * their state between updates and call trigger from within Update.
 */
#include "app/devlog/Gestures.h"
#include "engine/base/Log.h"

using namespace engine;

namespace app {

void MilkshakeListener::Update(const std::vector<Finger>& fingers, float frameTime) {
    if (elapsed > streakDelay) streak = 0;
    else elapsed += frameTime;
    if (fingers.empty() || fingers.front().phase != FingerPhase::Began) return;
    // With a limit of 10, the fourth tap logs 7 and the tenth logs 1 before it triggers.
    if (const int missing = streakLimit - streak; missing <= 7) LogError(std::to_string(missing));
    elapsed = 0;
    if (++streak < streakLimit) return;
    streak = 0;
    trigger();
}

void MilkshakeListener::DBG_THROW_TEST_EXCEPTION() {
    FollowedNothing(typeid(MilkshakeListener));
}

void SwipeListener::Update(const std::vector<Finger>& fingers) {
    int count = 0;
    for (const Finger& finger : fingers) {
        if (finger.phase == FingerPhase::Began) starts.emplace(finger.id, finger.at);
        if (finger.phase == FingerPhase::Moved && starts.contains(finger.id)) {
            const Vector way = finger.at - starts[finger.id];
            // A finger counts just in a frame in which it moved, so the required fingers must have
            // moved in the same frame.
            count += std::abs(way.y) > std::max(std::abs(way.x), swipeDistance);
        }
        if (!finger.Down() && starts.erase(finger.id) && starts.empty()) triggered = false;
    }
    if (count == requiredTouches && !std::exchange(triggered, true)) trigger();
}

void SwipeListener::OnFocusUpdate() {
    triggered = false;
    starts.clear();
}

}
