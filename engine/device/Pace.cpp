#include "engine/device/Pace.h"
#include "engine/scene/Engine.h"

namespace engine {

namespace {

constexpr double secondsToHurry = 2;
constexpr float secondsToCalmDown = 0.3f;
constexpr int fewestFrames = 10; // a second: in longer ones the games' clocks lose time

// Up to these speeds the eye does not miss the frames between.
constexpr std::pair<float, int> strides[] = {{0.05f, 6}, {0.12f, 4}, {0.25f, 3}, {0.6f, 2}, {INFINITY, 1}};

}

void Pace::Hurry() {
    hurryingUntil = Engine::Current().App().GetClock().realTime + secondsToHurry;
}

bool Pace::Hurries() const {
    return Engine::Current().App().GetClock().realTime < hurryingUntil;
}

void Pace::Follow(float now) {
    const float passed = Engine::Current().App().GetClock().unscaledFrameTime;
    const float lasting = std::min(now, std::exchange(last, now)); // things that change places in the list seem to leap
    speed = std::max(lasting, speed * std::exp(-passed / secondsToCalmDown));
}

int Pace::Stride() const {
    const Engine& engine = Engine::Current();
    const int stride =
        Hurries() ? 1 : std::ranges::find_if(strides, [this](const auto& one) { return speed < one.first; })->second;
    return std::clamp(engine.Focused() ? stride : stride * 3, 1, std::max(1, engine.FrameRate() / fewestFrames));
}

}
