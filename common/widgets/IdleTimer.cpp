/*
 * Counts down frame by frame and raises an event at zero, while presses from the touch router
 * start the count anew. An empty timeLeft means that nothing is counted.
 */
#include "common/widgets/IdleTimer.h"
#include "engine/scene/Engine.h"
#include "engine/scene/Settings.h"
#include "engine/touch/TouchRouter.h"

using namespace engine;

namespace common {

void IdleTimer::Settings(SettingList& list) {
    list("delay", delay)("laterDelay", laterDelay)("resetByPress", resetByPress)("startsAtOnce", startsAtOnce);
}

void IdleTimer::Created() {
    Engine::Current().Get<TouchRouter>().pressing.Subscribe(*this, [this](const Touch&) { OnPress(); });
    if (startsAtOnce) Restart();
}

void IdleTimer::Restart() {
    stopped = false;
    timeLeft = delay;
}

void IdleTimer::Stop() {
    stopped = true;
    timeLeft.reset();
}

void IdleTimer::OnPress() {
    if (!Running()) return;
    // After the single due the timer isn't stopped, so a press starts it again.
    if (resetByPress && !stopped) Restart();
    touched.Raise();
}

void IdleTimer::Update() {
    if (!timeLeft) return;
    if (resetByPress && std::ranges::any_of(Engine::Current().Get<Input>().Fingers(), &Finger::Down)) return;
    *timeLeft -= FrameTime();
    if (*timeLeft > 0) return;
    // Set before the event, so that a listener's Restart or Stop has the last word.
    timeLeft = laterDelay;
    due.Raise();
}

}
