#include "engine/device/Pace.h"
#include "engine/scene/Engine.h"

namespace engine {

constexpr double secondsToHurry = 2;
constexpr int strideWithoutFocus = 4;
constexpr int fewestFrames = 10; // a second: in longer ones the games' clocks lose time

void Pace::Hurry() {
    hurryingUntil = Engine::Current().App().GetClock().realTime + secondsToHurry;
}

bool Pace::Hurries() const {
    return Engine::Current().App().GetClock().realTime < hurryingUntil;
}

int Pace::Stride() const {
    const Engine& engine = Engine::Current();
    return engine.Focused() ? 1 : std::clamp(engine.FrameRate() / fewestFrames, 1, strideWithoutFocus);
}

}
