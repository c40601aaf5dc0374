/*
 * Checks against a real disk that writes replace whole files and that failed ones clean up.
 */
#include "engine/storage/Files.h"
#include <gtest/gtest.h>

using namespace engine;

TEST(Files, WrittenIntoNewFoldersAndReadWhole) {
    const TemporaryFolder folder;
    // Longer than one piece of ReadFile, and full of zero bytes that would cut a C string short.
    const std::string content = std::string(200'000, '\0') + "end";
    ASSERT_TRUE(WriteFile(folder / "a/b/file", "old"));
    ASSERT_TRUE(WriteFile(folder / "a/b/file", content));
    EXPECT_TRUE(*ReadFile(folder / "a/b/file") == content);
    EXPECT_FALSE(ReadFile(folder / "a/missing"));
    EXPECT_FALSE(ReadFile(folder / "a"));
}

TEST(Files, AFailedWriteLeavesNothingBehind) {
    const TemporaryFolder folder;
    ASSERT_TRUE(WriteFile(folder / "taken/file", "kept"));
    EXPECT_FALSE(WriteFile(folder / "taken", "a folder is in the way"));
    // The one entry is "taken": the partial file is gone.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.Path()), {}), 1);
    EXPECT_EQ(*ReadFile(folder / "taken/file"), "kept");
}
