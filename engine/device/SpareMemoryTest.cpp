/*
 * Counts page faults to show that, during a game, a second large picture reuses the memory of the
 * first.
 */
#include "engine/device/SpareMemory.h"
#include "engine/TestScene.h"
#include "engine/drawing/Pixels.h"
#include <sys/resource.h>

using namespace engine;

static long PageFaults() {
    // Counts this thread alone, so that others can't disturb the result.
    rusage usage{};
    getrusage(RUSAGE_THREAD, &usage);
    return usage.ru_minflt;
}

TEST(SpareMemory, SparesAGameTheWaitForNewPages) {
    if (__has_feature(address_sanitizer)) GTEST_SKIP() << "the sanitizer has a heap of its own";
    TestScene game;
    game.Get<SpareMemory>();
    // SpareMemory notices the open game only when a frame ends.
    game.Play(0.1f);
    // The temporary picture is gone after this line, and its memory is back with the heap.
    EXPECT_EQ(Pixels(2000, 2000).At({}).a, 0);
    const long before = PageFaults();
    const Pixels large(2000, 2000);
    EXPECT_LT(PageFaults() - before, 10);
    EXPECT_EQ(large.At({}).a, 0); // so that no compiler leaves it out
}
