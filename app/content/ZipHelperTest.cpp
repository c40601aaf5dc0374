/*
 * Runs the ZipHelper functions on archives packed afresh for each case. The fixture writes
 * game.zip into a temporary folder and also returns its bytes, so the same archive can be given by
 * path or as data. Tests then look at what lies in the target folder, or at the reason a failure
 * gives.
 */
#include "app/content/ZipHelper.h"
#include "app/content/testing/TestArchive.h"
#include "engine/TestScene.h"
#include "engine/base/Strings.h"
#include "engine/storage/Files.h"
#include <cstring>

using namespace engine;
using namespace app;
using namespace app::ZipHelper;
namespace fs = std::filesystem;

namespace {

struct Zip : testing::Test {
    std::string Pack(const std::vector<TestEntry>& entries) {
        PackTestArchive(archive, entries);
        return *ReadFile(archive);
    }
    // An unreadable file gives "missing", so one comparison covers both existence and content.
    std::string Unpacked(const std::string& name) const { return ReadFile(target / name).Or("missing"); }

    TestScene scene;
    TemporaryFolder folder;
    // Both paths are built from folder, which must stay declared before them. The target lies two
    // levels down, so a path that climbs out by one level still ends inside the temporary folder.
    const fs::path archive = folder / "game.zip", target = folder / "games/one";
};

TEST_F(Zip, EveryFormReplacesOldFilesWhole) {
    const std::string large(200'000, 'x');
    const std::string data = Pack({{"./"}, {"index.html", "new"}, {"звуки/"}, {"звуки/a.ogg", large}, {"empty/"}});
    const std::function<Result<>()> forms[] = {
        [&] { return UnzipUpdateArchive(archive, target); },
        [&] { return StreamCopyArchive(archive, target); },
        [&] { return scene.Await(StreamCopyArchiveAsync(data, target)); },
    };
    for (const auto& unpack : forms) {
        fs::remove_all(target);
        // The old text is longer than the new one: writing over it without truncating would leave
        // "new and much longer".
        ASSERT_TRUE(WriteFile(target / "index.html", "old and much longer"));
        EXPECT_EQ(unpack().Why(), "");
        EXPECT_EQ(Unpacked("index.html"), "new");
        // Compared as a bool, so that a failure does not print 200,000 characters.
        EXPECT_TRUE(Unpacked("звуки/a.ogg") == large);
        EXPECT_TRUE(fs::is_directory(target / "empty"));
    }
}

TEST_F(Zip, OnlyTheCopyOfAFileNeedsFolderEntries) {
    const std::string data = Pack({{"a/b/c.txt", "deep"}});
    // Must come first, while the target has no folders a and a/b. The data goes to another folder,
    // so it cannot create them here either.
    EXPECT_FALSE(StreamCopyArchive(archive, target));
    EXPECT_TRUE(StreamCopyArchiveData(data, folder / "other"));
    EXPECT_TRUE(UnzipUpdateArchive(archive, target));
    EXPECT_EQ(Unpacked("a/b/c.txt"), "deep");
}

TEST_F(Zip, NothingIsWrittenOutsideTheTarget) {
    // Each of these aims at games/escaped, one level above the target: by climbing, by an absolute
    // path, or through a link to "..".
    const std::vector<TestEntry> attacks[] = {
        {{"../escaped", "x"}},
        {{"a/../../escaped", "x"}},
        {{"../escaped/"}},
        {{folder / "games/escaped", "x"}},
        {{"link", "..", true}, {"link/escaped", "x"}},
    };
    for (const auto& entries : attacks) {
        const std::string data = Pack(entries);
        EXPECT_FALSE(UnzipUpdateArchive(archive, target)) << entries[0].name;
        EXPECT_FALSE(StreamCopyArchiveData(data, target)) << entries[0].name;
        EXPECT_FALSE(fs::exists(folder / "games/escaped")) << entries[0].name;
    }
    // The link entry became a plain file that holds its destination as text. A real link to ".."
    // would be a folder and read as "missing".
    EXPECT_EQ(Unpacked("link"), "..");
}

TEST_F(Zip, ADamagedEntryFailsAndSparesTheOldFile) {
    // One letter changes and the length does not, so sizes and offsets still fit and only the
    // checksum tells.
    const std::string damaged = Replace(Pack({{"a.txt", "qwerty"}}), "qwerty", "qwertz"); // too short to be compressed
    ASSERT_TRUE(WriteFile(target / "a.txt", "old"));
    EXPECT_FALSE(StreamCopyArchiveData(damaged, target));
    EXPECT_FALSE(StreamCopyArchiveData("", target));
    EXPECT_EQ(Unpacked("a.txt"), "old");
}

TEST_F(Zip, AnEntryHasTheSizeThatItDeclaresAndNoneIsHuge) {
    // The real size is 200,000, so 10 declares too little and 200,001 one byte too much.
    const std::pair<std::uint32_t, std::string> cases[] = {{10, "longer"}, {200'001, "shorter"}, {1 << 30, "too large"}};
    for (const auto& [declared, why] : cases) {
        // The uncompressed size lies 22 bytes into the local header, which begins the file, and 24
        // bytes into the directory's record, counted from its signature.
        std::string data = Pack({{"a.txt", std::string(200'000, 'x')}});
        // In the entry's own header, and in the directory.
        for (const std::size_t at : {std::size_t(22), data.find("PK\1\2") + 24})
            std::memcpy(&data[at], &declared, sizeof declared);
        EXPECT_TRUE(Contains(StreamCopyArchiveData(data, target).Why(), why)) << why;
        EXPECT_EQ(Unpacked("a.txt"), "missing") << why;
    }
}

TEST_F(Zip, ASmallArchiveIsNoWayToFillTheMemoryOrTheFolders) {
    const std::string bomb = Pack({{"manifest.json", std::string(largestText + 1, ' ')}});
    EXPECT_LT(bomb.size(), largestText / 100);
    EXPECT_EQ(GetFileByName(bomb, "manifest.json"), "");

    std::vector<TestEntry> entries;
    // Counting up to and including mostEntries gives one entry more than the limit.
    for (int index = 0; index <= mostEntries; ++index) entries.push_back({std::to_string(index)});
    EXPECT_TRUE(Contains(StreamCopyArchiveData(Pack(entries), target).Why(), "too many entries"));
    // The refusal comes before the first folder is made.
    EXPECT_FALSE(fs::exists(target / "0"));
}

TEST_F(Zip, TheFirstFileWithTheNameIsRead) {
    // The first entry has the name only as a folder, so it does not count. The second wins by its
    // ending, although the third matches exactly, and its byte order mark is dropped.
    const std::string data =
        Pack({{"manifest.json/other", "folder"}, {"sub/old-manifest.json", "\xEF\xBB\xBFone"}, {"manifest.json", "two"}});
    EXPECT_EQ(GetFileByName(data, "manifest.json"), "one");
    EXPECT_EQ(GetFileByName(data, "Manifest.json"), "");
    EXPECT_EQ(GetFileByName(data, ""), "");
    EXPECT_EQ(GetFileByName("no archive", "manifest.json"), "");
}

}
