/*
 * Holds the layout of the local database and brings a file of any earlier version up to it.
 * Upgrade compares the version stored in the file with the current one, then adds missing tables
 * and columns, lets the migration steps fill old rows, and stores the new version, all in one
 * transaction. The steps rely on the columns being there already, and decide by the old version
 * what they have to do. If the transaction is undone, the file keeps its old version and the next
 * opening starts over.
 */
#include "app/data/DatabaseSchema.h"
#include "app/records/AgeCategory.h"
#include "common/Exception.h"
#include "engine/base/Strings.h"

using namespace engine;

namespace app::DatabaseSchema {

namespace {

// The versions that brought a field.
constexpr int AddBirthdateVersion = 1;
constexpr int COMMAND_QUEUE_VERSION_WITH_ID = 4;
constexpr int AddTotalGamesDifficultyVersion = 6;
constexpr int ProgressContinuesVersion = 7;
constexpr int ProgressMergesVersion = 8;

struct Column {
    std::string name, type;
};

// The key, where there is one, must be the first column: the table is created with that column
// alone, and SQLite cannot add a primary key to a table that exists.
struct Table {
    std::string name;
    std::vector<Column> columns;
};

// Every file has them in this order, by which one that lost its first page is still read (DatabaseSalvage.cpp).
std::vector<Table> Tables() {
    const std::string text = "TEXT";
    // The default is needed, because SQLite refuses to add a NOT NULL column without one. Old rows
    // then read as 0.
    const std::string number = "INT NOT NULL DEFAULT 0";
    const std::string optionalNumber = "INT";
    const std::string list = "TEXT NOT NULL DEFAULT '[]'"; // as JSON
    const std::string textKey = "TEXT PRIMARY KEY";
    const std::string numberKey = "INT PRIMARY KEY"; // unlike INTEGER, this leaves rowid the order of arrival
    const std::vector<Column> child{{"_id", numberKey},
                                    {"name", text},
                                    {"gender", text},
                                    {"ageCategory", text},
                                    {"tags", list},
                                    {"birthDate", number},
                                    {"totalGamesDifficulty", text}};
    return {
        {"BoolPersistedData", {{"_id", textKey}, {"data", number}}},
        {"CommandQueuePersistedData", {{"id", text}, {"data", text}}},
        {"DifficultyOfGamesPersistedData", {{"childId", numberKey}, {"data", text}}},
        {"DifficultyOfGamesPersistedDataUid", {{"uid", numberKey}, {"data", text}}},
        {"IntPersistedData", {{"_id", textKey}, {"data", number}}},
        {"LongPersistedData", {{"_id", textKey}, {"data", number}}},
        {"StringPersistedData", {{"_id", textKey}, {"data", text}}},
        {"UidUserPersistedData", child},
        {"UserChildPersistedData", child},
        {"UserParentPersistedData",
         {{"_id", numberKey},
          {"name", text},
          {"email", text},
          {"phone", text},
          {"timezoneOffset", number},
          {"defaultChildId", optionalNumber},
          {"childsIdsList", list},
          {"acceptTermsOfUse", number},
          {"country", text},
          {"language", text}}},
        {"WebGlGamePersistedData",
         {{"_id", textKey},
          {"data", text},
          {"timeStampSeconds", number},
          {"continues", text},
          {"savesSince", number}, // only files of version 7 have it filled
          {"sent", text},
          {"continuesSince", number}}},
    };
}

// SQLite answers 0 for a file in which no version was ever set, so a new file passes through the
// same steps as the oldest one, on empty tables.
int StoredVersion(Sqlite& database) {
    return int(database.First("PRAGMA user_version").value().Integer(0).value());
}

// New and old tables take the same way: one column first, then each that the table lacks. A queue
// table that had only "data" is left as it is by CREATE, and gets "id" from the loop, with NULL in
// its rows.
void AddWhatIsMissing(Sqlite& database, const Table& table) {
    const Column& first = table.columns.front();
    database.Run(Format("CREATE TABLE IF NOT EXISTS {0} ({1} {2})", table.name, first.name, first.type));
    for (const Column& column : table.columns)
        if (!database.First("SELECT 1 FROM pragma_table_info(?) WHERE name = ?", {table.name, column.name}))
            database.Run(Format("ALTER TABLE {0} ADD COLUMN {1} {2}", table.name, column.name, column.type));
}

void GuessBirthDates(Sqlite& database) {
    const int usualAge = AgeCategoryUtils::GetAge(AgeCategoryV2_0::Age_3_4);
    for (const SqlRow& child : database.All("SELECT _id, ageCategory FROM UserChildPersistedData")) {
        // An age below 0 means that the category gave none, and the usual age takes its place. On
        // 1 March 2026, a child of age 6 gets 1 March 2020, and one with an unreadable category 1
        // March 2022, as the usual age is 4.
        const int age = AgeCategoryUtils::GetAge(child.Text(1).value_or(""));
        const DateTime born = DateTime::UtcNow().AddYears(age < 0 ? -usualAge : -age);
        database.Run("UPDATE UserChildPersistedData SET birthDate = ? WHERE _id = ?", {born.Ticks(), child.Integer(0)});
    }
}

// A file of version 0 gets both changes, one of version 5 only the second. A birth date that is
// already stored must not be replaced by a guess, hence the first check.
void MigrateChildren(Sqlite& database, int oldVersion) {
    if (oldVersion < AddBirthdateVersion) GuessBirthDates(database);
    if (oldVersion < AddTotalGamesDifficultyVersion) database.Run("UPDATE UserChildPersistedData SET totalGamesDifficulty = ''");
}

void MigrateCommandQueues(Sqlite& database, int oldVersion) {
    // Rows from before the ids have NULL there, and a search by id would not find them.
    if (oldVersion < COMMAND_QUEUE_VERSION_WITH_ID) database.Run("UPDATE CommandQueuePersistedData SET id = 'blocking'");
}

// Earlier versions marked progress that was saved without knowing the server's copy: by a time below 0, and by a record "…:began"
// beside it. Later ones merged nothing, and kept the second of two copies in a record "…:set-aside".
void MigrateProgress(Sqlite& database, int oldVersion) {
    if (oldVersion < ProgressMergesVersion) database.Run("DELETE FROM WebGlGamePersistedData WHERE _id LIKE '%:set-aside'");
    // A file of version 7 stops here, having lost only its set-aside copies. An older one goes on,
    // and a time of -1234 becomes 1234.
    if (oldVersion >= ProgressContinuesVersion) return;
    database.Run("DELETE FROM WebGlGamePersistedData WHERE _id LIKE '%:began'");
    database.Run("UPDATE WebGlGamePersistedData SET timeStampSeconds = abs(timeStampSeconds) WHERE timeStampSeconds < 0");
}

// Runs the steps one after the other, so that one that fails does not keep the rest from their
// work. The names end up in the log, at the start of the line for the failure.
std::vector<FailedStep> FillNewFields(Sqlite& database, int oldVersion) {
    const std::pair<const char*, void (*)(Sqlite&, int)> steps[] = {
        {"UserChildPersistedData.UserChildPersistedDataMigration", MigrateChildren},
        {"CommandQueuePersistedData.Migrate", MigrateCommandQueues},
        {"WebGlGamePersistedData.Migrate", MigrateProgress},
    };
    std::vector<FailedStep> failed;
    for (const auto& [name, step] : steps) {
        try {
            step(database, oldVersion);
        } catch (const SqlError&) {
            // After some errors, such as a full disk, SQLite may roll back the whole transaction
            // by itself. Going on would then store the new version in a file without the new
            // columns.
            if (!database.InTransaction()) throw; // all is undone, so the file must keep its old version
            failed.push_back({name, std::current_exception()});
        }
    }
    return failed;
}

}

std::vector<std::string> TableNames() {
    std::vector<std::string> names;
    for (const Table& table : Tables()) names.push_back(table.name);
    return names;
}

std::vector<FailedStep> Upgrade(Sqlite& database) {
    // The usual case, answered without a transaction, since this runs for each connection that a
    // DatabaseHandle opens.
    if (StoredVersion(database) == Version) return {};
    Sqlite::Transaction transaction(database);
    const int oldVersion = StoredVersion(database); // another thread may have been first
    if (oldVersion == Version) return {};
    if (oldVersion > Version)
        throw common::Exception(Format("The database has version {0}, newer than {1}.", oldVersion, Version));

    for (const Table& table : Tables()) AddWhatIsMissing(database, table);
    std::vector<FailedStep> failed = FillNewFields(database, oldVersion);
    database.Run(Format("PRAGMA user_version = {0}", Version));
    transaction.Commit();
    // The version has gone up in spite of these failures, so the steps are not tried again. The
    // caller logs them once its connection is in place.
    return failed;
}

}
