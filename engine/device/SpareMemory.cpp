#include "engine/device/SpareMemory.h"
#include "engine/Engine.h"
#include "engine/flow/Threads.h"
#include <climits>
#include <malloc.h>

namespace engine {

namespace {

constexpr int megabyte = 1 << 20, blockSize = 4 * megabyte, blocks = 8, pageSize = 4096;
constexpr int framesBetweenRefills = 3;

}

void SpareMemory::KeepLargeBlocks(bool keep) {
    mallopt(M_MMAP_THRESHOLD, keep ? 32 * megabyte : megabyte / 4); // a tile's picture is just under a megabyte
    mallopt(M_TRIM_THRESHOLD, keep ? INT_MAX : megabyte);
}

void SpareMemory::FrameEnded() {
    const bool now = Engine::Current().Scopes().size() > 1;
    if (std::exchange(inGame, now) != now) {
        KeepLargeBlocks(now);
        if (!now) malloc_trim(0);
    }
    if (inGame && ++frames % framesBetweenRefills == 0 && !*refilling) Refill();
}

// Another thread touches each page of what the heap would hand out next, and frees it. Doing so again costs little.
void SpareMemory::Refill() {
    std::vector<std::shared_ptr<std::uint8_t[]>> spare(blocks);
    for (auto& block : spare) block = std::make_shared_for_overwrite<std::uint8_t[]>(blockSize);
    *refilling = true;
    StartOnWorker([spare = std::move(spare), refilling = refilling]() mutable {
        for (const auto& block : spare)
            for (int at = 0; at < blockSize; at += pageSize) const_cast<volatile std::uint8_t&>(block[at]) = 0;
        spare.clear();
        *refilling = false;
    });
}

}
