#include "common/files/LineLog.h"
#include "engine/storage/Files.h"
#include <gtest/gtest.h>

using namespace engine;

TEST(LineLog, KeepsTheNewestLinesWithinItsBoundAcrossRuns) {
    const TemporaryFolder folder;
    for (const char* line : {"one", "two", "six", "ten", "end"}) EXPECT_TRUE(common::LineLog(folder / "logs/a", 9).Add(line));
    EXPECT_EQ(*ReadFile(folder / "logs/a.old"), "six\nten\n");
    EXPECT_EQ(*ReadFile(folder / "logs/a"), "end\n");
}
