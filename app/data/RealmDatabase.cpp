// RealmDatabase: game saves, accounts, and the database as a whole.
#include "app/data/RealmDatabase.h"
#include "app/data/DatabaseHandle.h"
#include "app/data/DatabaseSchema.h"
#include "common/log/DebugTarv.h"
#include "engine/flow/Threads.h"

using namespace common;
using namespace engine;

namespace app::RealmDatabase {

namespace {

// The column numbers follow the order of the SELECT, so the two have to change together. Missing
// times become 0, while missing texts stay null.
std::optional<WebGlGameSave> FindSave(Sqlite& database, std::string_view id) {
    const auto row = database.First(
        "SELECT data, timeStampSeconds, continues, continuesSince, sent FROM WebGlGamePersistedData WHERE _id = ?", {id});
    if (!row) return std::nullopt;
    return WebGlGameSave{row->Text(0), row->Integer(1).value_or(0), row->Text(2), row->Integer(3).value_or(0), row->Text(4)};
}

// A null column is read as an empty list, and so is text that cannot be parsed. A damaged list
// thus costs only itself, not the whole record.
template <class Item> std::vector<Item> ListOf(const std::optional<std::string>& json) {
    return FromJsonText<std::vector<Item>>(json.value_or("[]")).Or({});
}

}

// Writes if there is no row yet, if told to overwrite always, or if the stored time is not later.
// Over a stored 100, a save from 100 is written and one from 99 is not. False can mean an older
// save or a failure; only the failure is reported.
static bool Save(std::string_view id, const WebGlGameSave& save, Overwrite overwrite) {
    LeaveBreadcrumb({"[SvWGD] START id:", id});
    LeaveBreadcrumb({"[SvWGD] 0:1 id:", id});
    try {
        const DatabaseHandle database;
        // The transaction begins before the stored time is read. Otherwise another writer could
        // put a newer save between the comparison and the write, and it would be lost.
        auto transaction = database.BeginWrite();
        const auto old = database->First("SELECT timeStampSeconds FROM WebGlGamePersistedData WHERE _id = ?", {id});
        LeaveBreadcrumb({"[SvWGD] 0:2 id:", id});
        const bool saving = !old || overwrite == Overwrite::Always || old->Integer(0).value_or(0) <= save.timeStamp;
        if (saving) {
            // In the breadcrumbs, A stands for replacing a row and B for a new one.
            const std::string_view branch = old ? "A" : "B";
            LeaveBreadcrumb({"[SvWGD] ", branch, ":1 id:", id});
            // REPLACE deletes the old row and inserts a new one, so a column missing from this
            // list would lose its value instead of keeping it.
            database->Run("REPLACE INTO WebGlGamePersistedData (_id, data, timeStampSeconds, continues, continuesSince, sent) "
                          "VALUES (?, ?, ?, ?, ?, ?)",
                          {id, save.data, save.timeStamp, save.continues, save.continuesSince, save.sent});
            transaction.Commit();
            LeaveBreadcrumb({"[SvWGD] ", branch, ":2 id:", id});
        }
        LeaveBreadcrumb({"[SvWGD] END saved:", ToText(saving), " id:", id});
        return saving;
    } catch (const std::exception&) {
        ReportDatabaseFailure(Format("[RealmDatabase.SaveWebGlGameData] Exception on save game id = {0} and value = {1} on "
                                     "date time stamp in seconds = {2}. ",
                                     id, save.data, save.timeStamp));
        return false;
    }
}

// Sets only data and time. The other fields keep their defaults, so a save that replaces a row
// also resets what it held in continues, continuesSince and sent.
bool SaveWebGlGameData(std::string_view id, std::optional<std::string_view> data, std::int64_t timeStamp, Overwrite overwrite) {
    return Save(id, {data ? std::optional(std::string(*data)) : std::nullopt, timeStamp}, overwrite);
}

// Writes the complete record whatever its age, so the caller has to know that it should win.
bool SaveWebGlGameData(std::string_view id, const WebGlGameSave& save) {
    return Save(id, save, Overwrite::Always);
}

// An id without a save gives an empty optional; a Failure means that the database could not be
// read.
Result<std::optional<WebGlGameSave>> ReadWebGlGameData(std::string_view id) {
    LeaveBreadcrumb({"[RdWGD] START id:", id});
    try {
        // The temporary handle lives to the end of this statement, so the connection outlasts the
        // lookup.
        std::optional<WebGlGameSave> save = FindSave(*DatabaseHandle(), id);
        LeaveBreadcrumb({"[RdWGD] END id:", id});
        return save;
    } catch (const std::exception& failure) {
        ReportDatabaseFailure(Format("[RealmDatabase.ReadWebGlGameData] Exception on read id = {0}. ", id));
        return Failure{failure.what()};
    }
}

Result<std::vector<std::string>> FindUnsentGameData(std::string_view idPrefix) {
    try {
        std::vector<std::string> ids;
        // The prefix is matched literally: "7_" finds "7_12" but not "17_1", where it stands at
        // position 2. LIKE would take the underscore for any character. A null or empty save drops
        // out through the comparison with ''. IS NOT also works with null, so a save that
        // continues nothing is included.
        for (const SqlRow& row : DatabaseHandle()->All("SELECT _id FROM WebGlGamePersistedData "
                                                       "WHERE instr(_id, ?) = 1 AND data <> '' AND data IS NOT continues",
                                                       {idPrefix}))
            ids.push_back(row.Text(0).value());
        return ids;
    } catch (const std::exception& failure) {
        ReportDatabaseFailure("[RealmDatabase.FindUnsentGameData] Exception on read. ");
        return Failure{failure.what()};
    }
}

// The id in the answer is the one asked for; it is not among the selected columns. The numbers
// below count from name as 0.
Result<std::optional<UserChildSave>> GetUserChildSave(std::int64_t id) {
    LeaveBreadcrumb({"[GtUCS] START id:", ToText(id)});
    try {
        const auto row = DatabaseHandle()->First(
            "SELECT name, gender, ageCategory, tags, birthDate, totalGamesDifficulty FROM UidUserPersistedData WHERE _id = ?",
            {id});
        LeaveBreadcrumb({"[GtUCS] END id:", ToText(id)});
        if (!row) return std::optional<UserChildSave>();
        return std::optional(UserChildSave{.id = id,
                                           .name = row->Text(0),
                                           .gender = row->Text(1),
                                           .ageCategory = row->Text(2),
                                           .tags = ListOf<std::string>(row->Text(3)),
                                           .birthDate = row->Integer(4).value_or(0),
                                           .totalGamesDifficulty = row->Text(5)});
    } catch (const std::exception& failure) {
        ReportDatabaseFailure(Format("[RealmDatabase.GetUserChildSave(int id)] Exception on read. Id = {0}", id));
        return Failure{failure.what()};
    }
}

Result<std::optional<UserParentData>> GetUserParentSave() {
    LeaveBreadcrumb({"[GtUPS] START"});
    try {
        // Only the first row is used. The order by rowid keeps the choice the same on each call if
        // there are several.
        const auto row =
            DatabaseHandle()->First("SELECT _id, email, name, phone, timezoneOffset, defaultChildId, childsIdsList, "
                                    "acceptTermsOfUse, country, language FROM UserParentPersistedData ORDER BY rowid");
        LeaveBreadcrumb({row ? "[GtUPS] END" : "[GtUPS] END (data==null)"});
        if (!row) return std::optional<UserParentData>();
        // Missing numbers become 0, but a missing default child stays empty, so it cannot be
        // mistaken for an id. A language name that is missing or unknown falls back to Eng.
        return std::optional(UserParentData{.Id = int(row->Integer(0).value_or(0)),
                                            .Email = row->Text(1),
                                            .Name = row->Text(2),
                                            .Phone = row->Text(3),
                                            .TimezoneOffset = std::int16_t(row->Integer(4).value_or(0)),
                                            .DefaultChildId = row->Integer(5),
                                            .ChildsIdsList = ListOf<int>(row->Text(6)),
                                            .AcceptTermsOfUse = row->Integer(7).value_or(0) != 0,
                                            .Country = row->Text(8),
                                            .Language = FromName<Language>(row->Text(9).value_or("")).value_or(Language::Eng)});
    } catch (const std::exception& failure) {
        ReportDatabaseFailure("[RealmDatabase.GetUserParentSave] Exception on read. ");
        return Failure{failure.what()};
    }
}

// Counts the pages in use, not the size of the file. With pages of 4096 bytes, 100 in all and 20
// of them free, the answer is 4096 * 80 = 327,680. Deleted content makes room at once this way,
// although SQLite keeps the free pages in the file.
Result<std::size_t> UsedSize() {
    constexpr std::string_view pages = "SELECT page_size * (page_count - freelist_count) "
                                       "FROM pragma_page_size, pragma_page_count, pragma_freelist_count";
    try {
        return std::size_t(DatabaseHandle()->First(pages)->Integer(0).value_or(0));
    } catch (const std::exception& failure) {
        ReportDatabaseFailure("[RealmDatabase.UsedSize] Exception. ");
        return Failure{failure.what()};
    }
}

bool RemoveAll() {
    LeaveBreadcrumb({"[RmAll] START"});
    const DatabaseHandle database;
    auto transaction = database.BeginWrite();
    try {
        // All tables are emptied in one transaction, and the commit follows the last of them, so a
        // failure on the way does not leave only some of them cleared for good.
        for (const std::string& table : DatabaseSchema::TableNames()) database->Run("DELETE FROM " + table);
        transaction.Commit();
    } catch (const std::exception& failure) {
        DebugTarv::LogErrorFormat(DebugTag::Critical, "[RealmDatabase.RemoveAll] Exception: {0}", failure.what());
        return false;
    }
    // This and the next step wait for the commit. Before it, the log could not yet hold the
    // finished deletion, and a failed one returns without touching either file.
    Sqlite::EmptyLog(DatabaseHandle::File()); // the parent asked for the device to be cleared
    DatabaseHandle::DeleteDamagedFile();
    LeaveBreadcrumb({"[RmAll] END"});
    return true;
}

// Waiting for the disk can take long, so it happens on a worker thread. The task's answer is that
// of Sync.
Task<bool> Synced() {
    return OnWorker(DatabaseHandle::Sync);
}

void Dispose() {
    DatabaseHandle::CloseThreadConnection();
}

}
