// The hidden gestures with which a developer asks for the log. Each is given every frame's fingers.
#pragma once
#include "engine/touch/Input.h"

namespace app {

// Many taps, each soon after the one before. The last seven count down in the log.
class MilkshakeListener {
public:
    explicit MilkshakeListener(std::function<void()> trigger, int streakLimit = 10, float streakDelay = 0.3f)
        : trigger(std::move(trigger)), streakLimit(streakLimit), streakDelay(streakDelay) {}

    void Update(const std::vector<engine::Finger>& fingers, float frameTime);
    // For trying out the crash reports.
    [[noreturn]] static void DBG_THROW_TEST_EXCEPTION();

private:
    std::function<void()> trigger;
    int streakLimit, streak = 0;
    float streakDelay, elapsed = 0;
};

// Exactly so many fingers moving up or down together. It fires again only after all have been lifted.
class SwipeListener {
public:
    SwipeListener(int requiredTouches, float swipeDistance, std::function<void()> trigger)
        : requiredTouches(requiredTouches), swipeDistance(swipeDistance), trigger(std::move(trigger)) {}

    void Update(const std::vector<engine::Finger>& fingers);
    void OnFocusUpdate();

private:
    int requiredTouches;
    float swipeDistance; // pixels
    std::function<void()> trigger;
    std::map<int, engine::Vector> starts; // by finger
    bool triggered = false;
};

}
