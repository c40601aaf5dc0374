// A step of a retry: an action that runs once, and the time that its owner waits after it.
// Nothing uses it today.
#pragma once
#include <functional>
#include <utility>

namespace common {

struct TimeoutAction {
    void DoAction() {
        if (!std::exchange(ActionCompleted, true) && Action) Action();
    }
    void Reset() { ActionCompleted = false; }

    float Time = 0;
    std::function<void()> Action;
    bool ActionCompleted = false;
};

}
