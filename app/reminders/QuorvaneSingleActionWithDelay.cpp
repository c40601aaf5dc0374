/*
 * Waits for a calendar time by being polled: Update compares the clock with the set time, and once
 * the action has run, a flag makes later calls return at once.
 */
#include "app/reminders/QuorvaneSingleActionWithDelay.h"
#include "common/Exception.h"

using engine::DateTime;

namespace app {

QuorvaneSingleActionWithDelay::QuorvaneSingleActionWithDelay(DateTime actionTime, std::function<void()> action)
    : actionTime(actionTime), action(std::move(action)) {
    // The parameter of the same name has been moved from, so the member must be tested.
    if (!this->action) throw common::ArgumentException("[QuorvaneTimer.ctor] action is null");
    // A time equal to now is accepted and fires at the first Update.
    if (const DateTime now = DateTime::Now(); now > actionTime)
        throw common::ArgumentException("[QuorvaneTimer.ctor] not correct actionTime. " + now.ToString() + " > " +
                                        actionTime.ToString());
}

void QuorvaneSingleActionWithDelay::Update() {
    if (actionCalled || DateTime::Now() < actionTime) return;
    action();
    actionCalled = true;
}

}
