#include "engine/base/Heap.h"
#include <climits>
#include <malloc.h>

namespace engine {

void KeepLargeBlocks(bool keep) {
    constexpr int megabyte = 1 << 20;
    mallopt(M_MMAP_THRESHOLD, keep ? 32 * megabyte : megabyte / 4); // a tile's picture is just under a megabyte
    mallopt(M_TRIM_THRESHOLD, keep ? INT_MAX : megabyte);
}

}
