/*
 * Runs the file routines on a real folder and the JSON helpers on texts and files. Most file tests
 * lay out a small tree, call some routines and compare the files left on disk, so a lost or stray
 * file shows as well as a wrong answer. The log is recorded too, because which outcomes leave a
 * line there is part of what is checked.
 */
#include "common/files/SystemUtils.h"
#include "common/files/JsonUtilities.h"
#include "common/log/LogRecorder.h"
#include "engine/TestScene.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include <csignal>
#include <gmock/gmock.h>
#include <sys/resource.h>

using namespace common;
using namespace common::SystemUtils;
using namespace engine;
using testing::IsEmpty;

namespace {

struct FileRoutines : testing::Test {
    using Tree = std::map<std::string, std::string>;
    TemporaryFolder folder;
    LogRecorder log;

    std::string At(const std::string& name) const { return folder / name; }

    void Make(const Tree& files) const {
        for (const auto& [name, content] : files) ASSERT_TRUE(TryWriteFileByBytes(content, At(name)));
    }

    // Keys are paths relative to the folder, and the map sorts them, so the order of the walk does
    // not matter. Empty folders leave no entry.
    Tree Files() const {
        Tree files;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder.Path()))
            if (entry.is_regular_file()) files[entry.path().lexically_relative(folder.Path())] = *ReadFile(entry);
        return files;
    }
};

// While it lives, writing stops after a few bytes of every file.
struct FullDisk {
    rlimit before{};
    FullDisk() {
        // A write past the limit raises SIGXFSZ, which ends the process by default; with the
        // signal ignored, the write fails with an error instead.
        std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &before);
        // Only the soft limit drops. An unprivileged process could not raise a lowered hard limit
        // again, and the destructor has to restore the old one.
        const rlimit tight{4, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &tight);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
};

}

TEST_F(FileRoutines, MovesAndCopiesReplaceTheirTargets) {
    Make({{"new/a", "1"}, {"new/sub/b", "2"}, {"old/stale", "x"}, {"c", "3"}, {"d", "x"}});
    EXPECT_TRUE(TryRenameDirectory(At("new"), At("old/")));
    EXPECT_TRUE(CopyFile(At("c"), At("d")));
    EXPECT_TRUE(TryMoveFile(At("c"), At("old/deep/c")));
    EXPECT_TRUE(TryCopyContentDirectory(At("old/sub"), At("old/sub/copy"), true));
    // The second run finds copy/b inside its own source and must not make copy/copy/b of it.
    EXPECT_TRUE(TryCopyContentDirectory(At("old/sub"), At("old/sub/copy"), true));
    EXPECT_EQ(Files(), (Tree{{"old/a", "1"}, {"old/sub/b", "2"}, {"old/sub/copy/b", "2"}, {"old/deep/c", "3"}, {"d", "3"}}));
    EXPECT_THAT(log.Lines(), IsEmpty());
}

TEST_F(FileRoutines, ATargetDeepInsideItsSourceIsNotCopiedIntoItself) {
    Make({{"dir/sub/a", "1"}});
    EXPECT_TRUE(TryCopyContentDirectory(At("dir"), At("dir/sub/copy"), true));
    EXPECT_EQ(Files(), (Tree{{"dir/sub/a", "1"}, {"dir/sub/copy/sub/a", "1"}}));
}

TEST_F(FileRoutines, EqualPathsAndFailedMovesLoseNothing) {
    const Tree before{{"dir/a", "1"}, {"dir/sub/b", "2"}};
    Make(before);
    // The two spellings differ as text but name one file, so comparing the strings would not be
    // enough to notice it.
    EXPECT_TRUE(CopyFile(At("dir/a"), At("dir/./a")));
    EXPECT_TRUE(TryMoveFile(At("dir/a"), At("dir/./a")));
    EXPECT_TRUE(TryRenameDirectory(At("dir"), At("dir/")));
    EXPECT_FALSE(TryMoveFile(At("missing"), At("dir/a")));
    EXPECT_THAT(log.Lines(), IsEmpty());

    EXPECT_FALSE(CopyFile("jar:missing", At("dir/a")));
    EXPECT_FALSE(TryMoveFile(At("dir/a"), At("dir/sub")));
    // Clearing the target first would already lose dir/sub/b here.
    EXPECT_FALSE(TryRenameDirectory(At("dir"), At("dir/sub")));
    EXPECT_FALSE(TryRenameDirectory(At("missing"), At("dir")));
    EXPECT_FALSE(TryDeleteDirectory(At("dir"), false));
    EXPECT_EQ(log.Count("directory doesn't exist!"), 1);
    EXPECT_EQ(Files(), before);
}

TEST_F(FileRoutines, AFullDiskIsReportedAndLeavesOldFilesWhole) {
    const Tree before{{"fresh/sub/a", "new and long"}, {"cache/sub/a", "old"}};
    Make(before);
    // Gathered here and checked after the block, because the limit covers the whole process,
    // including test output that goes to a file.
    bool anySucceeded = false;
    {
        const FullDisk full;
        anySucceeded |= TryWriteFileByBytes("new and long", At("cache/sub/a"));
        anySucceeded |= CopyFile(At("fresh/sub/a"), At("cache/sub/a"));
        anySucceeded |= TryCopyContentDirectory(At("fresh"), At("cache"), true);
    }
    EXPECT_FALSE(anySucceeded);
    // There is room again, but a file left alone because overwrite is off also counts as not
    // copied.
    EXPECT_FALSE(TryCopyContentDirectory(At("fresh"), At("cache"), false));
    EXPECT_EQ(Files(), before);
}

TEST_F(FileRoutines, ReadsTextsOfAnyMarkAndPackagedFilesOnlyFromThePackage) {
    // After the mark FF FE each pair has its low byte first: 4F 04 is U+044F, and the surrogates
    // D83D DE01 join to U+1F601.
    Make({{"utf8", "\xEF\xBB\xBFя"}, {"utf16", "\xFF\xFE\x4F\x04\x3D\xD8\x01\xDE"}, {"empty", ""}});
    EXPECT_EQ(TryReadFileText(At("utf8")), "я");
    EXPECT_EQ(TryReadFileText(At("utf16")), "я😁");
    EXPECT_EQ(TryReadFileText(At("missing")), std::nullopt);
    EXPECT_TRUE(TryReadFileText("jar:common/resources/AdminPanel/Prod/AdminData.json"));
    EXPECT_THAT(log.Lines(), IsEmpty());
    EXPECT_EQ(TryReadFileText(At("empty")), "");
    EXPECT_EQ(log.Count("Empty file read"), 1);
    // The steps up aim at the utf8 file made above, so an answer would mean that a packaged name
    // can lead out of the package.
    EXPECT_FALSE(TryReadFileText("jar:common/../../../../../../../.." + At("utf8")));
    // The end of a cache path comes from an address, and so from outside.
    EXPECT_FALSE(TryReadFileBytes(At("jar:common/resources/AdminPanel/Prod/AdminData.json")));
}

TEST_F(FileRoutines, ClearsThePersistentFolderAndNothingPrivate) {
    ASSERT_TRUE(TryWriteFileByBytes("x", GetPathInCache(GetPathInFreshCache("a/b"))));
    ASSERT_TRUE(WriteFile(PrivateFolder() / "database", "x"));
    EXPECT_EQ(GetFileSizeInBytes(PersistentFolder() / "fresh/a/b"), 1);
    EXPECT_TRUE(PersistentDataUtils::ClearPersistentDataPath());
    // is_empty throws for a path that does not exist, so this also shows that the folder itself
    // stayed.
    EXPECT_TRUE(is_empty(PersistentFolder()));
    EXPECT_TRUE(exists(PrivateFolder() / "database"));
}

TEST(JsonUtilities, FailuresAreLoggedAndGiveNone) {
    const LogRecorder log;
    EXPECT_EQ(JsonUtilities::DeserializeTo<std::vector<int>>("[1]"), std::vector{1});
    EXPECT_FALSE(JsonUtilities::DeserializeTo<int>(std::nullopt));
    EXPECT_FALSE(JsonUtilities::DeserializeTo<int>("{}"));
    EXPECT_FALSE(JsonUtilities::ConvertFromJson<int>("{oops"));
    EXPECT_EQ(log.Count("[JsonUtilities.DeserializeTo] Type int can't deserialize object. "), 2);
    EXPECT_EQ(log.Count(". json: {oops"), 1);
}

TEST(JsonUtilities, FollowsKeysThroughObjects) {
    const Json json = *Json::Parse(R"({"a":{"b":5},"packed":"{\"b\":6}"})");
    EXPECT_EQ(*JsonUtilities::GetValueFromJObject<int>(json, {"a", "b"}), 5);
    // The value of packed is a string that holds JSON; it is parsed on the way down.
    EXPECT_EQ(*JsonUtilities::GetValueFromJObject<int>(json, {"packed", "b"}), 6);
    // A key missing from an object gives the default value, while a step into the number 5 below
    // gives none.
    EXPECT_EQ(*JsonUtilities::GetValueFromJObject<int>(json, {"a", "c", "d"}), 0);
    EXPECT_FALSE(JsonUtilities::GetValueFromJObject<int>(json, {"a", "b", "c"}));
}

TEST_F(FileRoutines, JsonFilesLoadInTheBackground) {
    TestScene scene;
    Make({{"list.json", "[1, 2]"}});
    EXPECT_EQ(scene.Await(JsonUtilities::LoadJsonFile<std::vector<int>>(At("list.json"))), (std::vector{1, 2}));
    EXPECT_FALSE(scene.Await(JsonUtilities::LoadJsonFile<std::vector<int>>(At("missing.json"))));
    EXPECT_EQ(log.Lines().size(), 1u);
}
