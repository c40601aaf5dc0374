#include "engine/device/SpareMemory.h"
#include "engine/Engine.h"
#include <climits>
#include <malloc.h>

namespace engine {

void SpareMemory::KeepLargeBlocks(bool keep) {
    constexpr int megabyte = 1 << 20;
    mallopt(M_MMAP_THRESHOLD, keep ? 32 * megabyte : megabyte / 4); // a tile's picture is just under a megabyte
    mallopt(M_TRIM_THRESHOLD, keep ? INT_MAX : megabyte);
}

void SpareMemory::FrameEnded() {
    const bool now = Engine::Current().Scopes().size() > 1;
    if (std::exchange(inGame, now) == now) return;
    KeepLargeBlocks(now);
    if (!now) malloc_trim(0);
}

}
