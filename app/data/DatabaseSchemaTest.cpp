/*
 * Writes files as older or newer versions of the app would leave them, then opens them through
 * DatabaseHandle and RealmDatabase and looks at what became of the rows. The old file must be
 * written before the first handle is made, because making a handle is what upgrades it.
 */
#include "app/data/DatabaseHandle.h"
#include "app/data/testing/TestDataFolder.h"
#include "common/log/LogRecorder.h"

using namespace app;
using namespace engine;

namespace {

// No age leads to this value, so a guess that replaced a stored date would show.
constexpr std::int64_t knownBirthDate = 1234;

// A child, and two queues, with only the columns that this version had.
void WriteOldFile(int version, const std::string& ageCategory = "Age_5_6") {
    // A plain connection, because a DatabaseHandle would upgrade the file at once.
    Sqlite file(DatabaseHandle::File());
    file.Run("CREATE TABLE UserChildPersistedData (_id INT PRIMARY KEY, name TEXT, gender TEXT, ageCategory TEXT, tags TEXT)");
    file.Run("INSERT INTO UserChildPersistedData VALUES (7, 'Mila', 'Female', ?, '[]')", {ageCategory});
    file.Run("CREATE TABLE CommandQueuePersistedData (data TEXT)");
    file.Run("INSERT INTO CommandQueuePersistedData VALUES ('first'), ('second')");
    // The default also applies to the row inserted above, so the child has this date without an
    // UPDATE.
    if (version >= 1) file.Run(Format("ALTER TABLE UserChildPersistedData ADD birthDate INT DEFAULT {0}", knownBirthDate));
    if (version >= 4) file.Run("ALTER TABLE CommandQueuePersistedData ADD id TEXT DEFAULT 'nonblocking'");
    file.Run(Format("PRAGMA user_version = {0}", version));
}

SqlRow Child() {
    return DatabaseHandle()->First("SELECT name, birthDate, totalGamesDifficulty FROM UserChildPersistedData").value();
}

}

TEST(DatabaseSchema, OlderFilesAreUpgradedOnce) {
    const DateTime now = *DateTime::From(2026, 3, 1, 12, 0, 0, DateTime::Zone::Utc);
    // Birth dates are counted back from the present, so the clock must stand still for them to
    // compare equal.
    DateTime::SetNow(now);
    const struct {
        int version;
        const char* ageCategory;
        std::int64_t birthDate;
        const char* queue;
    } cases[] = {{0, "Age_5_6", now.AddYears(-6).Ticks(), "blocking"}, {0, "unreadable", now.AddYears(-4).Ticks(), "blocking"},
                 {0, "None", now.AddYears(-4).Ticks(), "blocking"},    {3, "Age_5_6", knownBirthDate, "blocking"},
                 {4, "Age_5_6", knownBirthDate, "nonblocking"},        {5, "Age_5_6", knownBirthDate, "nonblocking"}};
    // Version 0 has its dates guessed and its queues named, version 3 only the latter, and
    // versions 4 and 5 keep both as they were.
    for (const auto& [version, ageCategory, birthDate, queue] : cases) {
        SCOPED_TRACE(Format("version {0}, {1}", version, ageCategory));
        const TestDataFolder folder;
        WriteOldFile(version, ageCategory);

        EXPECT_EQ(Child().Text(0), "Mila");
        EXPECT_EQ(Child().Integer(1), birthDate);
        EXPECT_EQ(Child().Text(2), "");
        EXPECT_EQ(RealmDatabase::LoadCommandQueue(queue), "first");
        EXPECT_TRUE(RealmDatabase::SaveCommandQueue(queue, "changed"));
        EXPECT_TRUE(RealmDatabase::SaveInt("in a new table", 1));

        // If the next opening ran the steps again, this would be set back to an empty text.
        DatabaseHandle()->Run("UPDATE UserChildPersistedData SET totalGamesDifficulty = 'hard'");
        RealmDatabase::Dispose();
        EXPECT_EQ(Child().Text(2), "hard");
        EXPECT_EQ(RealmDatabase::LoadCommandQueue(queue), "changed");
    }
    DateTime::SetNow(std::nullopt);
}

TEST(DatabaseSchema, AFailedStepIsReportedAndTheOthersGoOn) {
    const TestDataFolder folder;
    const common::LogRecorder log;
    WriteOldFile(0);
    // FAIL ends the statement but leaves the transaction open, so the upgrade notes the error and
    // goes on to the queues.
    Sqlite(DatabaseHandle::File())
        .Run("CREATE TRIGGER stuck BEFORE UPDATE ON UserChildPersistedData BEGIN SELECT RAISE(FAIL, 'stuck'); END");

    EXPECT_EQ(RealmDatabase::LoadCommandQueue("blocking"), "first");
    // The start value of the new column, as the guess could not be stored.
    EXPECT_EQ(Child().Integer(1), 0);
    EXPECT_EQ(log.Count("[UserChildPersistedData.UserChildPersistedDataMigration] Exception message = stuck"), 1);
}

TEST(DatabaseSchema, AFileOfANewerAppIsLeftAlone) {
    const TestDataFolder folder;
    // One above the current version, 8. Upgrade throws before it changes anything, and the save
    // answers false.
    WriteOldFile(9);
    EXPECT_FALSE(RealmDatabase::SaveInt("key", 1));
    EXPECT_EQ(Sqlite(DatabaseHandle::File()).First("PRAGMA user_version")->Integer(0), 9);
}
