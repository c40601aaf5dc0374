// RealmDatabase: the queues of back-end commands, a record for each command.
#include "app/data/DatabaseHandle.h"
#include "app/data/RealmDatabase.h"
#include "common/log/DebugTarv.h"
#include "engine/base/DateTime.h"

using namespace common;
using namespace engine;

namespace app::RealmDatabase {

namespace {

// Logs the report if the condition is wrong and passes the condition on, so a guard fits into one
// if.
bool Refuses(bool wrong, std::string_view report) {
    if (wrong) DebugTarv::LogError(DebugTag::Critical, report);
    return wrong;
}

// Append numbers each record above all present ones, so the order of rowid is the order of the
// queue. A NULL text is read as an empty one.
std::vector<QueuedCommand> Records(Sqlite& database, std::string_view queue) {
    std::vector<QueuedCommand> records;
    for (const SqlRow& row :
         database.All("SELECT rowid, data FROM CommandQueuePersistedData WHERE id = ? ORDER BY rowid", {queue}))
        records.push_back({row.Integer(0).value(), row.Text(1).value_or("")});
    return records;
}

// After all others, and under a number that no record had before: who still knows an old one must not hit another command.
std::int64_t Append(Sqlite& database, std::string_view queue, std::string_view text) {
    // The highest number of all queues, since they share one table. Without records, max still
    // gives one row, which holds NULL and counts as 0.
    const std::int64_t last = database.First("SELECT max(rowid) FROM CommandQueuePersistedData")->Integer(0).value_or(0);
    // The clock passes the numbers of deleted records, which max no longer shows. last + 1 helps
    // when the clock has not moved on or was set back: with last = 500 and a clock at 400, the
    // record gets 501.
    const std::int64_t record = std::max(last + 1, DateTime::UtcNow().Ticks());
    database.Run("INSERT INTO CommandQueuePersistedData (rowid, id, data) VALUES (?, ?, ?)", {record, queue, text});
    return record;
}

void Delete(Sqlite& database, std::int64_t record) {
    database.Run("DELETE FROM CommandQueuePersistedData WHERE rowid = ?", {record});
}

// Earlier versions kept a queue as one list. An upgraded file may have it twice, and then the first counts.
bool Unpack(const DatabaseHandle& database, std::string_view queue, const std::vector<QueuedCommand>& records) {
    bool found = false;
    auto transaction = database.BeginWrite();
    for (const auto& [record, text] : records) {
        // Text that only looks like a list but does not parse as one stays where it is.
        if (!text.starts_with('[')) continue;
        const Result<Json> list = Json::Parse(text);
        if (!list || !list->IsList()) continue;
        if (!found)
            for (const Json& command : list->Items()) Append(*database, queue, command.Compact());
        // Later lists are deleted without being unpacked. Two records with the same [A,B] thus
        // leave one A and one B, each in a record of its own.
        Delete(*database, record);
        found = true;
    }
    // Without a list nothing was written, so there is nothing to commit.
    if (found) transaction.Commit();
    return found;
}

}

Result<std::vector<QueuedCommand>> LoadCommands(std::string_view queue) {
    try {
        const DatabaseHandle database;
        std::vector<QueuedCommand> records = Records(*database, queue);
        // Looks first, so that an ordinary load opens no write transaction.
        const bool hasLists = std::ranges::any_of(records, [](const QueuedCommand& one) { return one.text.starts_with('['); });
        // After unpacking, the records in hand still show the lists under deleted numbers, so they
        // are read again.
        return hasLists && Unpack(database, queue, records) ? Records(*database, queue) : records;
    } catch (const std::exception& failure) {
        ReportDatabaseFailure("[RealmDatabase.LoadCommands] Exception on read. ");
        // A failure rather than an empty list, so the caller can tell an unreadable queue from one
        // without commands.
        return Failure{failure.what()};
    }
}

// The number returned is what ChangeCommand and RemoveCommands take. Without a value the command
// was not stored.
std::optional<std::int64_t> AddCommand(std::string_view queue, std::string_view text) {
    LeaveBreadcrumb({"[SvCmdQ] START id: ", queue});
    try {
        const DatabaseHandle database;
        auto transaction = database.BeginWrite();
        const std::int64_t record = Append(*database, queue, text);
        transaction.Commit();
        LeaveBreadcrumb({"[SvCmdQ] END id:", queue});
        return record;
    } catch (const std::exception&) {
        ReportDatabaseFailure(Format("[RealmDatabase.AddCommand] Exception on save data = {0}; ", text));
        return std::nullopt;
    }
}

// Only the text changes; the number stays, and with it the place in the queue.
bool ChangeCommand(std::int64_t record, std::string_view text) {
    try {
        return DatabaseHandle().Write("UPDATE CommandQueuePersistedData SET data = ? WHERE rowid = ?", {text, record});
    } catch (const std::exception&) {
        ReportDatabaseFailure(Format("[RealmDatabase.ChangeCommand] Exception on save data = {0}; ", text));
        return false;
    }
}

// One transaction for the whole list, so either all records go or none. A number without a record
// deletes nothing and is no failure.
bool RemoveCommands(const std::vector<std::int64_t>& records) {
    try {
        const DatabaseHandle database;
        auto transaction = database.BeginWrite();
        for (const std::int64_t record : records) Delete(*database, record);
        transaction.Commit();
        return true;
    } catch (const std::exception&) {
        ReportDatabaseFailure("[RealmDatabase.RemoveCommands] Exception on remove! ");
        return false;
    }
}

// Replaces the whole queue by a single record with the given text. If that text is a list,
// LoadCommands later splits it into commands.
bool SaveCommandQueue(std::string_view id, std::optional<std::string_view> serializedCommands) {
    if (Refuses(id.empty(), "[RealmDatabase.SaveCommandQueue] id is null or empty")) return false;
    if (Refuses(!serializedCommands, "[RealmDatabase.SaveCommandQueue] serializedCommands is null")) return false;
    LeaveBreadcrumb({"[SvCmdQ] START id: ", id});
    bool saved = false;
    try {
        const DatabaseHandle database;
        // Delete and insert share a transaction, so a failed insert does not cost the old queue.
        auto transaction = database.BeginWrite();
        database->Run("DELETE FROM CommandQueuePersistedData WHERE id = ?", {id});
        Append(*database, id, *serializedCommands);
        transaction.Commit();
        saved = true;
    } catch (const std::exception&) {
        ReportDatabaseFailure(Format("[RealmDatabase.SaveCommandQueue] Exception on save data = {0}; ", serializedCommands));
    }
    LeaveBreadcrumb({"[SvCmdQ] END id:", id});
    return saved;
}

// Has three outcomes: the text, no value for an empty id or a queue without records, and a failure
// when reading throws.
Result<std::optional<std::string>> LoadCommandQueue(std::string_view id) {
    if (Refuses(id.empty(), "[RealmDatabase.LoadCommandQueue] id is null or empty")) return std::optional<std::string>();
    LeaveBreadcrumb({"[LdCmdQ] START id:", id});
    try {
        const std::vector<QueuedCommand> records = Records(*DatabaseHandle(), id);
        LeaveBreadcrumb({"[LdCmdQ] END id:", id});
        if (records.empty()) return std::optional<std::string>();
        // Anything but an object in front is a text that was saved whole, so it is returned as it
        // stands.
        if (!records[0].text.starts_with('{')) return std::optional(records[0].text);
        std::vector<std::string> commands;
        for (const QueuedCommand& one : records) commands.push_back(one.text);
        // Single commands are joined into a list: {"a":1} and {"b":2} give [{"a":1},{"b":2}].
        return std::optional("[" + Join(commands, ",") + "]");
    } catch (const std::exception& failure) {
        ReportDatabaseFailure("[RealmDatabase.LoadCommandQueue] Exception on read. ");
        return Failure{failure.what()};
    }
}

}
