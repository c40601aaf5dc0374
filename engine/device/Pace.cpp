/*
 * Answers from the engine's clock, focus and frame rate how a window should pace its frames.
 */
#include "engine/device/Pace.h"
#include "engine/scene/Engine.h"

namespace engine {

constexpr double secondsToHurry = 2;
constexpr int fewestFrames = 10; // a second: in longer ones the games' clocks lose time

void Pace::Hurry() {
    hurryingUntil = Engine::Current().App().GetClock().realTime + secondsToHurry;
}

bool Pace::Hurries() const {
    return Engine::Current().App().GetClock().realTime < hurryingUntil;
}

const Pace::Patience& Pace::GetPatience() const {
    return Engine::Current().Focused() ? withFocus : withoutFocus;
}

int Pace::Stride() const {
    // Without the focus, 60 frames a second give 6, cut to 4, while 30 give 3. Rates below 10
    // still give 1.
    return std::clamp(Engine::Current().FrameRate() / fewestFrames, 1, GetPatience().stride);
}

}
