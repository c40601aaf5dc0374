#include "engine/device/SpareMemory.h"
#include "engine/base/Heap.h"
#include "engine/device/Pace.h"
#include "engine/scene/Engine.h"
#include <malloc.h>

namespace engine {

// What comes after a game first takes as much again, and gives most of it back within some seconds.
constexpr double secondsToSettle = 5;

void SpareMemory::FrameEnded() {
    const Engine& engine = Engine::Current();
    const bool now = engine.Scopes().size() > 1;
    if (std::exchange(inGame, now) != now) {
        KeepLargeBlocks(now);
        trimsAgainAt = now ? INFINITY : engine.App().GetClock().realTime + secondsToSettle;
        if (!now) malloc_trim(0);
    }
    // It takes longer than a frame, so it waits for a calm moment.
    if (engine.App().GetClock().realTime < trimsAgainAt || engine.Get<Pace>().Stride() == 1) return;
    trimsAgainAt = INFINITY;
    malloc_trim(0);
}

}
