#include "engine/device/SpareMemory.h"
#include "engine/base/Heap.h"
#include "engine/device/Pace.h"
#include "engine/scene/Engine.h"
#include <malloc.h>

namespace engine {

// What comes after a game or a page first takes as much again, and gives most of it back within some seconds.
constexpr double secondsToSettle = 5;

void SpareMemory::FrameEnded() {
    const Engine& engine = Engine::Current();
    const bool now = engine.Scopes().size() > 1;
    if (std::exchange(inGame, now) != now) {
        KeepLargeBlocks(now);
        if (!now) malloc_trim(0);
    }
    // It takes longer than a frame, so it waits until nobody touches.
    const double time = engine.App().GetClock().realTime;
    if (inGame || engine.Get<Pace>().Hurries()) trimsAgainAt = time + secondsToSettle;
    if (time < trimsAgainAt) return;
    trimsAgainAt = INFINITY;
    malloc_trim(0);
}

}
