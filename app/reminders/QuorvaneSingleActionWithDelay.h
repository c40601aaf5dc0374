// Runs one action once, at or after a time of the calendar clock. Its owner asks it every frame.
#pragma once
#include "engine/base/DateTime.h"
#include <functional>

namespace app {

class QuorvaneSingleActionWithDelay {
public:
    // Throws without an action, and for a time that is past.
    QuorvaneSingleActionWithDelay(engine::DateTime actionTime, std::function<void()> action);
    // An action that throws is tried again at the next call.
    void Update();

private:
    engine::DateTime actionTime;
    std::function<void()> action;
    bool actionCalled = false;
};

}
