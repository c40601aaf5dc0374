/*
 * Rates short made-up texts in the form of /proc/meminfo.
 */
#include "engine/device/MemoryPressure.h"
#include <gtest/gtest.h>

using namespace engine;

TEST(MemoryPressure, FollowsTheShareThatIsAvailable) {
    const std::string head = "MemTotal:     1000 kB\nMemFree:     1 kB\n";
    EXPECT_EQ(MemoryUsageIn(head + "MemAvailable:    900 kB\n"), MemoryUsage::Low);
    // 20 of 1000 is 2 %, below the limit of 5 %.
    EXPECT_EQ(MemoryUsageIn(head + "MemAvailable:     20 kB\n"), MemoryUsage::Critical);
    // MemFree is no substitute for the absent line.
    EXPECT_EQ(MemoryUsageIn(head), MemoryUsage::Unknown);
}
