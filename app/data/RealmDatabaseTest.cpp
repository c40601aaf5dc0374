/*
 * Runs the local database through its public functions, each test in a data folder of its own, and
 * sets up by raw SQL or direct file edits what those functions cannot produce. The tests go from
 * plain saving and reading to failures, full disks, damaged files, the encrypted token and
 * parallel threads. Those that touch the files end the run first, change bytes, call
 * MendDamagedFile as a start would, and then read back. Much is checked through the recorded log,
 * because a failed call shows there as well as in its answer.
 */
#include "app/crash/CrashlyticsHelper.h"
#include "app/data/DatabaseHandle.h"
#include "app/data/DatabaseSalvage.h"
#include "app/data/testing/FullDisk.h"
#include "app/data/testing/TestDataFolder.h"
#include "common/log/LogRecorder.h"
#include <fstream>
#include <latch>
#include <sys/stat.h>
#include <thread>

using namespace app;
using namespace app::RealmDatabase;
using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct LocalDatabase : testing::Test {
    // Looks through all regular files under the folder, so a text also counts as found when it
    // lingers in a side file of the database.
    bool AnyFileHolds(std::string_view piece) const {
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder.Path()))
            if (file.is_regular_file() && Contains(*ReadFile(file), piece)) return true;
        return false;
    }

    TestDataFolder folder;
    common::LogRecorder log;
};

// Goes past SaveString, so the text lies in the table exactly as given, without encryption.
void StoreRawToken(std::string_view stored) {
    DatabaseHandle().Write("REPLACE INTO StringPersistedData VALUES (?, ?)", {ACCESS_TOKEN_KEY, stored});
}

// The stored form rather than the readable one. A token must have been saved before, since neither
// the row nor its text is checked for absence.
std::string RawToken() {
    return *DatabaseHandle()->First("SELECT data FROM StringPersistedData WHERE _id = ?", {ACCESS_TOKEN_KEY})->Text(0);
}

// Workers go first, since they still bring stored data to the disk; then this thread's connection
// closes. Tests that change the files by hand call this beforehand.
void EndRun() {
    EndWorkers();
    Dispose();
}

// As a run that was killed at once.
void StoreInLog(std::string_view key, std::string_view text) {
    // A connection of its own, which lives for this one statement. The table must exist already.
    Sqlite(DatabaseHandle::File()).Run("REPLACE INTO StringPersistedData VALUES (?, ?)", {key, text});
}

// The latch holds all threads back until the last has started, so that their calls really collide.
// The jthreads join when the vector goes, so this returns only after all work is done, and the
// references they hold stay valid until then.
void OnManyThreadsAtOnce(int count, const std::function<void(int)>& work) {
    std::latch start(count);
    std::vector<std::jthread> threads;
    for (int number = 0; number < count; number++)
        threads.emplace_back([&, number] {
            start.arrive_and_wait();
            work(number);
        });
}

}

TEST_F(LocalDatabase, KeepsTheLastValueOfEachKindAcrossRuns) {
    // A quote, an SQL comment, a letter outside ASCII and a zero byte in the middle: the key
    // survives only if it is bound with its length, not pasted into SQL or cut at the zero.
    const std::string awkward = std::string("'); DROP TABLE x; -- ё") + '\0' + "end";
    for (const int round : {1, 2}) {
        EXPECT_TRUE(SaveString(awkward, awkward + ToText(round)));
        EXPECT_TRUE(SaveInt(awkward, -round));
        EXPECT_TRUE(SaveBool(awkward, round == 1));
        // The time needs more than 32 bits. The second round's is one second older than the
        // first's, 4'999'999'998 after 4'999'999'999, and still wins, because Overwrite::Always is
        // the default.
        EXPECT_TRUE(SaveWebGlGameData("1_maze", ToText(round), 5'000'000'000 - round));
        EXPECT_TRUE(SaveCommandQueue("blocking", ToText(round)));
        EXPECT_TRUE(SaveCommandQueue("nonblocking", ""));
    }
    // The reads below then come through a new connection.
    Dispose();

    EXPECT_EQ(ReadString(awkward), awkward + "2");
    EXPECT_EQ(ReadInt(awkward), -2);
    EXPECT_EQ(ReadBool(awkward), false);
    EXPECT_EQ(ReadWebGlGameData("1_maze"), (WebGlGameSave{"2", 4'999'999'998}));
    EXPECT_EQ(LoadCommandQueue("blocking"), "2");
    EXPECT_EQ(LoadCommandQueue("nonblocking"), "");

    EXPECT_TRUE(RemoveInt(awkward));
    EXPECT_FALSE(RemoveInt(awkward));
    EXPECT_EQ(ReadInt(awkward), std::nullopt);
    EXPECT_TRUE(RemoveString(awkward));
    EXPECT_THAT(log.Lines(), testing::IsEmpty());
}

TEST_F(LocalDatabase, TellsEmptyFromAbsentAndRefusesBadArguments) {
    // A default string_view has a null pointer, yet it is a present text of length zero and must
    // not turn into a missing one.
    SaveString("empty", std::string_view());
    SaveString("absent", std::nullopt);
    EXPECT_EQ(ReadString("empty", "x"), "");
    EXPECT_EQ(ReadString("absent", "x"), "x");
    // Keys differ by case.
    EXPECT_EQ(ReadString("EMPTY", "x"), "x");

    EXPECT_FALSE(SaveBool("", true));
    EXPECT_FALSE(SaveCommandQueue("blocking", std::nullopt));
    EXPECT_EQ(LoadCommandQueue("blocking"), std::nullopt);
    EXPECT_THAT(log.Lines(), ElementsAre(HasSubstr("key is null or empty string"), HasSubstr("serializedCommands is null")));
}

TEST_F(LocalDatabase, NamedValuesLieWhereOlderFilesHaveThem) {
    SaveUser(-42, "user");
    SaveVersionSupported("8.9.16", true);
    EXPECT_EQ(ReadString("User_-42"), "user");
    EXPECT_EQ(ReadBool("versionSupported8.9.16"), true);
    // A key must match as a whole: 8.9.1 is only the beginning of the stored 8.9.16.
    EXPECT_EQ(GetVersionSupported("8.9.1"), std::nullopt);
}

TEST_F(LocalDatabase, RemoveAllLeavesNoTraceOrDeletesNothing) {
    SaveBool("flag", true);
    SaveUser(1, "Mila's name");
    SaveWebGlGameData("1_maze", "progress", 1);
    // FAIL stops the statement but undoes nothing by itself. What was deleted before it comes back
    // only if the whole transaction is rolled back.
    DatabaseHandle()->Run("CREATE TRIGGER stuck BEFORE DELETE ON WebGlGamePersistedData BEGIN SELECT RAISE(FAIL, 'stuck'); END");
    EXPECT_FALSE(RemoveAll());
    EXPECT_EQ(LoadUser(1), "Mila's name");

    DatabaseHandle()->Run("DROP TRIGGER stuck");
    EXPECT_TRUE(RemoveAll());
    EXPECT_EQ(ReadBool("flag"), std::nullopt);
    EXPECT_EQ(ReadWebGlGameData("1_maze"), std::nullopt);
    // SQLite may leave the bytes of deleted rows in free pages or in the log, so reading nothing
    // back would not prove that they are gone.
    EXPECT_FALSE(AnyFileHolds("Mila's name"));
}

TEST_F(LocalDatabase, AFailedCommitIsNoSaveAndKeepsTheOldValue) {
    SaveWebGlGameData("1_maze", "old", 1);
    // A broken deferred reference lets the write pass and fails the commit.
    const DatabaseHandle database;
    // SQLite keeps this setting for each connection. It reaches the save below because that runs
    // on the same thread and so on the same connection.
    database->Run("PRAGMA foreign_keys = ON");
    database->Run("CREATE TABLE trap (id REFERENCES IntPersistedData DEFERRABLE INITIALLY DEFERRED)");
    // No integer is stored under 'nobody', so the reference is still open when the transaction
    // wants to commit.
    database->Run("CREATE TRIGGER spring AFTER INSERT ON WebGlGamePersistedData BEGIN INSERT INTO trap VALUES ('nobody'); END");

    EXPECT_FALSE(SaveWebGlGameData("1_maze", "new", 2));
    EXPECT_EQ(log.Count("[RealmDatabase.SaveWebGlGameData] Exception on save game id = 1_maze"), 1);
    EXPECT_EQ(ReadWebGlGameData("1_maze"), (WebGlGameSave{"old", 1}));
    // Works only if the failed transaction was ended and did not stay open on the connection.
    EXPECT_TRUE(SaveString("later", "works"));
}

TEST_F(LocalDatabase, ADamagedFileFailsEveryCallAndIsReportedButNeverTheToken) {
    // A full page without SQLite's header.
    ASSERT_TRUE(WriteFile(DatabaseHandle::File(), std::string(4096, 'x')));
    EXPECT_FALSE(SaveString(ACCESS_TOKEN_KEY, "very-secret"));
    EXPECT_FALSE(ReadString("key", "default"));
    // Each call must answer false for the next to run, so the chain both checks the answers and
    // makes all five calls.
    EXPECT_FALSE(SaveInt("key", 1) || ReadInt("key") || RemoveInt("key") || SaveCommandQueue("id", "") || LoadCommandQueue("id"));
    EXPECT_FALSE(ReadWebGlGameData("id") || GetUserChildSave(1) || GetUserParentSave());
    EXPECT_FALSE(SaveDifficultyOfGames(1, "{}") || GetDifficultyOfGames(1));
    SaveDifficultyOfGame(1, "maze", "easy", Language::Rus);

    // One line for each call: two for the texts, five and three in the chains, two for the stored
    // difficulties, and one for the change of a single game.
    EXPECT_EQ(log.Count("Exception message = file is not a database"), 13);
    EXPECT_EQ(log.Count("very-secret"), 0);
    EXPECT_ANY_THROW(RemoveAll());
}

TEST_F(LocalDatabase, AFullDiskStillReadsAndNeverPassesForAnEmptyOne) {
    {
        const FullDisk full; // with no file at all, there is surely nothing stored
        EXPECT_EQ(ReadString("name", "nobody"), "nobody");
        EXPECT_FALSE(SaveString("name", "Mila"));
    }
    EXPECT_TRUE(SaveString("name", "Mila"));
    for (const bool killed : {false, true}) {
        SCOPED_TRACE(killed);
        EndRun();
        if (killed) StoreInLog("name", "Mila");
        // The index of the write-ahead log. Without it the next reader would have to make it anew,
        // which the full disk forbids.
        std::filesystem::remove(DatabaseHandle::File().native() + "-shm");
        const FullDisk full;
        // Four threads have to open the database at once in this state.
        OnManyThreadsAtOnce(4, [](int) { EXPECT_EQ(ReadString("name"), "Mila"); });
        // The read succeeds and finds nothing, which is different from a failure.
        EXPECT_EQ(ReadInt("age"), std::nullopt);
        EXPECT_FALSE(SaveString("name", "Masha"));
    }
    // The disk is writable again here. Had a read failed or "Masha" got through, the result would
    // not be "Mila!".
    EXPECT_TRUE(SaveString("name", ReadString("name").Or("") + "!"));
    EXPECT_EQ(ReadString("name"), "Mila!");
}

TEST_F(LocalDatabase, ALogThatIsLostLaterTakesNothingWithIt) {
    SaveString("name", "Mila");
    EndRun();
    StoreInLog("pet", "a cat");
    DatabaseHandle::MendDamagedFile(); // the next start
    EndRun();
    // Both texts must be in the main file by now: one from a run that ended properly, the other
    // from one that was cut off.
    std::filesystem::remove(DatabaseHandle::File().native() + "-wal");
    EXPECT_EQ(ReadString("name"), "Mila");
    EXPECT_EQ(ReadString("pet"), "a cat");
}

TEST_F(LocalDatabase, TheNextSavesHaveTheirRoomBeforeOthersFillTheDisk) {
    SaveString("name", "Mila");
    EndRun();
    struct stat log = {};
    stat((DatabaseHandle::File().native() + "-wal").c_str(), &log);
    // An empty log that still occupies space: the room is reserved beyond the end of the file.
    // st_blocks counts in units of 512 bytes, so 100'000 bytes need at least 196 of them.
    EXPECT_EQ(log.st_size, 0);
    EXPECT_GE(log.st_blocks * 512, 100'000);
}

TEST_F(LocalDatabase, ADamagedPageCostsNoMoreThanItself) {
    const int saves = 200;
    // With 300 bytes of data each, at most 13 saves fit on a page of 4096.
    for (int number = 0; number < saves; number++) SaveWebGlGameData(ToText(number), std::string(300, 'a' + number % 26), number);
    SaveString("onboardingCompleteFlag", "complete");
    const std::int64_t page =
        *DatabaseHandle()
             ->First("SELECT pageno FROM dbstat WHERE name = 'WebGlGamePersistedData' AND pagetype = 'leaf' "
                     "ORDER BY pageno LIMIT 1 OFFSET 5")
             ->Integer(0);
    for (const bool killedMidway : {false, true}) {
        EndRun();
        std::fstream file(DatabaseHandle::File(), std::ios::in | std::ios::out | std::ios::binary);
        // Pages count from 1, so page 7 would begin at byte 6 * 4096 = 24576. Opening for both
        // reading and writing keeps the rest of the file.
        file.seekp((page - 1) * 4096) << std::string(4096, '\xff');
        file.close();
        if (killedMidway) {
            // The state after a kill in the middle of mending: the salvaged copy is there, the
            // original is gone.
            SalvageDatabase(DatabaseHandle::File(), DatabaseHandle::File().native() + ".salvaged");
            std::filesystem::remove(DatabaseHandle::File());
        }
        DatabaseHandle::MendDamagedFile();
        EXPECT_THAT(log.Lines(), ElementsAre(HasSubstr("[MendDamagedFile]")));
        EXPECT_EQ(ReadString("onboardingCompleteFlag"), "complete");
        int left = 0;
        for (int number = 0; number < saves; number++) left += ReadWebGlGameData(ToText(number)).Or({}).has_value();
        // Two pages' worth may be lost: 2 * 4096 / 300 is 27, so at least 173 of 200 must remain.
        // A failed read counts as lost.
        EXPECT_GE(left, saves - 2 * 4096 / 300);
        EXPECT_LT(left, saves);
        EXPECT_TRUE(SaveWebGlGameData("0", "new", 1));
    }
}

TEST_F(LocalDatabase, AFileThatWasCutShortKeepsTheRest) {
    const int saves = 160;
    for (int count = 0; count < 10 * saves; count++) // over and over, until they lie everywhere
        SaveWebGlGameData(ToText(count * 37 % saves), std::string(count * 61 % 3000, 'a'), count);
    EndRun();
    std::filesystem::resize_file(DatabaseHandle::File(), std::filesystem::file_size(DatabaseHandle::File()) * 9 / 10);
    DatabaseHandle::MendDamagedFile();
    int left = 0;
    for (int number = 0; number < saves; number++) left += ReadWebGlGameData(ToText(number)).Or({}).has_value();
    // A tenth of the file is gone, and a fifth of the saves may be: 128 of 160 must remain.
    EXPECT_GE(left, saves * 8 / 10);
}

// It lists the tables, and without it the file is no database.
TEST_F(LocalDatabase, ADamagedFirstPageCostsNothing) {
    // The first, a middle and the last of the eight 512-byte sectors in a 4096-byte page.
    for (const int sector : {0, 3, 7}) {
        SCOPED_TRACE(sector);
        SaveString("name", ToText(sector));
        SaveInt("age", sector);
        AddCommand("blocking", ToText(sector));
        EndRun();
        std::string file = *ReadFile(DatabaseHandle::File());
        ASSERT_TRUE(WriteFile(DatabaseHandle::File(), file.replace(sector * 512, 512, 512, '\xff')));
        DatabaseHandle::MendDamagedFile();
        EXPECT_EQ(ReadString("name"), ToText(sector));
        EXPECT_EQ(ReadInt("age"), sector);
        // Commands add up over the rounds, so this round's is the last.
        EXPECT_EQ(LoadCommands("blocking")->back().text, ToText(sector));
    }
}

// Its rows are then out of order, and going through them must still end.
TEST_F(LocalDatabase, APageInAnothersPlaceDoesNotHoldUpTheStart) {
    const int saves = 200;
    for (int number = 0; number < saves; number++) SaveWebGlGameData(ToText(number), std::string(300, 'a'), number);
    std::vector<std::int64_t> pages;
    for (const SqlRow& leaf :
         DatabaseHandle()->All("SELECT pageno FROM dbstat WHERE name = 'WebGlGamePersistedData' AND pagetype = 'leaf'"))
        pages.push_back(*leaf.Integer(0));
    EndRun();
    std::string file = *ReadFile(DatabaseHandle::File());
    // One leaf is overwritten with a copy of another, so the rows of one stand there twice and
    // those of the other are lost.
    file.replace((pages.at(5) - 1) * 4096, 4096, file.substr((pages.at(2) - 1) * 4096, 4096));
    ASSERT_TRUE(WriteFile(DatabaseHandle::File(), file));
    DatabaseHandle::MendDamagedFile();
    EXPECT_THAT(log.Lines(), ElementsAre(HasSubstr("[MendDamagedFile]")));
    int left = 0;
    for (int number = 0; number < saves; number++) left += ReadWebGlGameData(ToText(number)).Or({}).has_value();
    EXPECT_GE(left, saves - 2 * 4096 / 300);
}

TEST_F(LocalDatabase, LeavesBreadcrumbsWithKeyAndThread) {
    std::string trail;
    CrashlyticsHelper::SetReporter([&](std::string_view, std::string_view text) { trail = text; });
    SaveString("name", "value");
    // True means that the read succeeded, though nothing is stored under this key.
    EXPECT_TRUE(ReadBool("seen"));
    // The reporter refers to the local trail, so it must be taken off before the test ends.
    CrashlyticsHelper::SetReporter(nullptr);
    // Only the end is anchored, so earlier breadcrumbs may come before these four.
    EXPECT_THAT(trail, testing::ContainsRegex("\\[SvStr] START key:name thread:[0-9]+\n\\[SvStr] END key:name thread:[0-9]+\n"
                                              "\\[RdBl] START key:seen thread:[0-9]+\n\\[RdBl] END key:seen thread:[0-9]+\n$"));
}

TEST_F(LocalDatabase, TheTokenComesBackButStandsInNoFile) {
    EXPECT_TRUE(SaveString(ACCESS_TOKEN_KEY, "very-secret"));
    EXPECT_FALSE(AnyFileHolds("very-secret"));
    Dispose();
    EXPECT_EQ(ReadString(ACCESS_TOKEN_KEY), "very-secret");

    // A token stored as plain text is read as it stands, and that first read also replaces it with
    // the encrypted form. The second read then has to decrypt it.
    StoreRawToken("from-an-old-version");
    EXPECT_TRUE(AnyFileHolds("from-an-old-version"));
    EXPECT_EQ(ReadString(ACCESS_TOKEN_KEY), "from-an-old-version");
    EXPECT_FALSE(AnyFileHolds("from-an-old-version"));
    EXPECT_EQ(ReadString(ACCESS_TOKEN_KEY), "from-an-old-version");

    // Encrypted text that was damaged must give a failure, neither the default nor the raw text
    // taken for a plain token.
    StoreRawToken(RawToken() + "00");
    EXPECT_FALSE(ReadString(ACCESS_TOKEN_KEY, "none"));
    EXPECT_THAT(log.Lines(), ElementsAre(HasSubstr("[RealmDatabase.ReadString] Exception on read key")));
}

TEST_F(LocalDatabase, ParallelFirstSavesAllSucceed) {
    const int threads = 8;
    // No database exists yet, so the threads also race to create it.
    OnManyThreadsAtOnce(threads, [](int number) {
        EXPECT_TRUE(SaveInt(ToText(number), number));
        EXPECT_TRUE(SaveString(ACCESS_TOKEN_KEY, "token"));
        EXPECT_TRUE(SaveWebGlGameData("shared", "data", number));
        EXPECT_TRUE(SaveCommandQueue("blocking", "[]"));
        EXPECT_EQ(ReadString(ACCESS_TOKEN_KEY), "token");
    });
    for (int number = 0; number < threads; number++) EXPECT_EQ(ReadInt(ToText(number)), number);
    // Eight saves under one id leave one row.
    EXPECT_EQ(DatabaseHandle()->All("SELECT id FROM CommandQueuePersistedData").size(), 1u);
    EXPECT_THAT(log.Lines(), testing::IsEmpty());
}

TEST_F(LocalDatabase, ParallelDifficultyChangesAllLastOnTopOfTheBuiltInOnes) {
    // Gives the user a child record with an age, from which the built-in difficulties are chosen.
    DatabaseHandle()->Run("INSERT INTO UidUserPersistedData (_id, ageCategory) VALUES (900, 'Age_4_5')");
    const int threads = 8;
    // Each call changes one entry of the same document. Unless reading and writing back are one
    // transaction, threads would overwrite each other's entries.
    OnManyThreadsAtOnce(threads, [](int number) { SaveDifficultyOfGame(900, ToText(number), "hard", Language::Eng); });

    auto expected = GamesDifficultyManager::TryGetDefaultGamesDifficulty(AgeCategoryV2_0::Age_4_5, Language::Eng).value();
    for (int number = 0; number < threads; number++) expected.GamesDifficulty[ToText(number)] = "hard";
    EXPECT_EQ(ToJson(*GetDifficultyOfGames(900)), ToJson(expected));
}

TEST_F(LocalDatabase, ADifficultyNeedsAReadableDocumentOrAChild) {
    // Saves from inside the log's callback, so a message sent in the middle of a transaction would
    // make this save clash with it.
    const auto listening = common::DebugTarv::LogMessageReceived().Subscribe([](auto, auto) { SaveBool("heard", true); });
    SaveDifficultyOfGame(1, "maze", "hard", Language::Rus);
    // The read itself succeeds; there is no document, because neither a child record nor a known
    // age gave one to start from.
    EXPECT_FALSE(*GetDifficultyOfGames(1));
    EXPECT_THAT(log.Lines(), ElementsAre(HasSubstr("GetUserChildSave return null for childId = 1")));
    EXPECT_EQ(ReadBool("heard"), true);

    // Accepted because the text is not parsed on saving. The change that follows must not replace
    // it with a fresh document.
    EXPECT_TRUE(SaveDifficultyOfGames(1, "{broken"));
    SaveDifficultyOfGame(1, "maze", "hard", Language::Rus);
    EXPECT_FALSE(*GetDifficultyOfGames(1));
    EXPECT_EQ(log.Count("Exception on read"), 2);

    EXPECT_TRUE(SaveDifficultyOfGames(1, R"({"games": {"maze": "easy", "dig": "auto"}})"));
    SaveDifficultyOfGame(1, "maze", "hard", Language::Rus);
    // An empty difficulty changes nothing, so "dig" stays "auto".
    SaveDifficultyOfGame(1, "dig", "", Language::Rus);
    EXPECT_EQ(ToJsonText(GetDifficultyOfGames(1)->value().GamesDifficulty), R"({"dig":"auto","maze":"hard"})");
}
