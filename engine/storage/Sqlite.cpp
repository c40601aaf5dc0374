/*
 * Runs SQL on one SQLite connection and throws the failures it checks for as SqlError. Run, First
 * and All each hold an Execution, which fetches the compiled statement, binds the arguments, steps
 * through the rows and resets the statement at its end. Statements are shared by their SQL text,
 * so one must have ended before the same text runs again on this connection. Commits are synced by
 * SQLite itself until LeaveSyncTo hands that over.
 */
#include "engine/storage/Sqlite.h"
#include <chrono>
#include <sqlite3.h>
#include <thread>

using namespace std::chrono_literals;

namespace engine {

namespace {

// How long a connection waits for others to finish writing.
constexpr std::chrono::milliseconds patience = 20s;

}

// A column number outside the row makes at() throw std::out_of_range; only null or the other kind
// gives none.
std::optional<std::string> SqlRow::Text(int column) const {
    if (const auto* text = std::get_if<std::string>(&columns.at(column))) return *text;
    return std::nullopt;
}

std::optional<std::int64_t> SqlRow::Integer(int column) const {
    if (const auto* number = std::get_if<std::int64_t>(&columns.at(column))) return *number;
    return std::nullopt;
}

// A statement while it runs. Its end lets go of the statement's locks.
class Sqlite::Execution {
public:
    Execution(Sqlite& database, std::string_view sql, Arguments arguments)
        : database(database), statement(database.Compiled(sql)) {
        // A reset keeps the old bindings, so with too few arguments a statement would silently run
        // with values from an earlier call.
        if (int(arguments.size()) != sqlite3_bind_parameter_count(statement)) database.Check(SQLITE_RANGE);
        int place = 0;
        for (const SqlArgument& argument : arguments) database.Check(Bind(++place, argument));
    }
    // The code this returns only repeats a failure that Step has already thrown.
    ~Execution() { sqlite3_reset(statement); }

    bool Step() {
        const int code = sqlite3_step(statement);
        if (code != SQLITE_ROW && code != SQLITE_DONE) database.Check(code);
        return code == SQLITE_ROW;
    }

    // Copies the values, since SQLite's own pointers end with the next step or reset.
    // Floating-point numbers and blobs stay empty, as null does.
    SqlRow Row() const {
        SqlRow row;
        row.columns.resize(sqlite3_column_count(statement));
        for (int column = 0; column < int(row.columns.size()); column++) {
            const int kind = sqlite3_column_type(statement, column);
            if (kind == SQLITE_INTEGER) row.columns[column] = std::int64_t(sqlite3_column_int64(statement, column));
            if (kind == SQLITE_TEXT) row.columns[column] = Text(column);
        }
        return row;
    }

private:
    int Bind(int place, const SqlArgument& argument) {
        if (const auto* number = std::get_if<std::int64_t>(&argument.value)) return sqlite3_bind_int64(statement, place, *number);
        const auto* text = std::get_if<std::string_view>(&argument.value);
        if (!text) return sqlite3_bind_null(statement, place);
        const char* bytes = text->empty() ? "" : text->data(); // a null pointer would be stored as null
        // SQLITE_STATIC makes SQLite keep the pointer, so the text must live until the last step.
        // The caller's arguments do: they outlast the call, and the next Execution binds anew
        // before it steps.
        return sqlite3_bind_text64(statement, place, bytes, text->size(), SQLITE_STATIC, SQLITE_UTF8);
    }

    std::string Text(int column) const {
        // The text must be fetched before its length, as fetching may convert it to UTF-8. The
        // length also keeps zero bytes inside a text.
        const auto* bytes = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
        return {bytes, std::size_t(sqlite3_column_bytes(statement, column))};
    }

    Sqlite& database;
    sqlite3_stmt* statement;
};

Sqlite::Sqlite(const std::filesystem::path& file) {
    Open(file);
    UseWriteAheadLog();
    Run("PRAGMA synchronous = FULL"); // a commit outlasts a power cut
    // Deleted content is overwritten with zeros. The setting belongs to the connection, so each
    // one needs it.
    Run("PRAGMA secure_delete = ON");
    // The last to close would wait for the disk.
    sqlite3_db_config(connection.get(), SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
}

Sqlite Sqlite::ReadingAlone(const std::filesystem::path& file) {
    Sqlite database;
    database.Open(file);
    // This has to come before the first access: only then does SQLite keep the log's index in its
    // own memory instead of a shared file.
    database.Run("PRAGMA locking_mode = EXCLUSIVE");
    database.Run("PRAGMA query_only = ON");
    return database;
}

void Sqlite::Open(const std::filesystem::path& file) {
    sqlite3* opened = nullptr;
    const int code =
        sqlite3_open_v2(file.c_str(), &opened, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX, nullptr);
    // SQLite usually hands out a connection even when opening fails. It is stored before the
    // check, which reads the message from it, and so it also gets closed.
    connection.reset(opened);
    Check(code);
    sqlite3_busy_timeout(opened, patience.count());
}

int Sqlite::Run(std::string_view sql, Arguments arguments) {
    Execution execution(*this, sql, arguments);
    while (execution.Step()) {
    }
    // Other kinds of statement leave this count as it was, so after them it still tells of an
    // earlier change.
    return sqlite3_changes(connection.get());
}

std::optional<SqlRow> Sqlite::First(std::string_view sql, Arguments arguments) {
    Execution execution(*this, sql, arguments);
    if (!execution.Step()) return std::nullopt;
    return execution.Row();
}

std::vector<SqlRow> Sqlite::All(std::string_view sql, Arguments arguments) {
    Execution execution(*this, sql, arguments);
    std::vector<SqlRow> rows;
    while (execution.Step()) rows.push_back(execution.Row());
    return rows;
}

bool Sqlite::InTransaction() const {
    return !sqlite3_get_autocommit(connection.get());
}

void Sqlite::LeaveSyncTo(std::function<void()> told) {
    Run("PRAGMA synchronous = OFF");
    // On the heap the function keeps its address, which the hook holds, even if this object is
    // moved.
    committed = std::make_unique<std::function<void()>>(std::move(told));
    const auto tell = [](void* listener, sqlite3*, const char*, int) {
        (*static_cast<std::function<void()>*>(listener))();
        return SQLITE_OK;
    };
    // SQLite's automatic checkpoint uses this same hook, so setting it turns that off.
    sqlite3_wal_hook(connection.get(), tell, committed.get());
}

void Sqlite::EmptyLog(const std::filesystem::path& file) {
    Sqlite database(file);
    // Without waiting, a checkpoint that meets a reader fails at once instead of holding writers
    // up meanwhile.
    sqlite3_busy_timeout(database.connection.get(), 0);
    int pages = 0, moved = 0;
    const auto checkpoint = [&](int mode) {
        return sqlite3_wal_checkpoint_v2(database.connection.get(), nullptr, mode, &pages, &moved);
    };
    // Passive passes repeat until the log's length holds still: if the first finds 40 pages and
    // the second 40 again, all moved, the log is cut to nothing. Only the sleeps use up patience,
    // so the passes themselves come on top of the second.
    for (auto patience = 1000ms; patience > 0ms;) {
        const int pagesBefore = pages;
        int code = checkpoint(SQLITE_CHECKPOINT_PASSIVE);
        if (code == SQLITE_OK && pages != pagesBefore) continue; // more may have come meanwhile
        // This one keeps writers out, so it must find nothing left that has to be synced first.
        if (code == SQLITE_OK && pages == moved) code = checkpoint(SQLITE_CHECKPOINT_TRUNCATE);
        if (code != SQLITE_BUSY && pages == moved) return;
        std::this_thread::sleep_for(1ms);
        patience -= 1ms;
    }
}

sqlite3_stmt* Sqlite::Compiled(std::string_view sql) {
    if (const auto kept = statements.find(sql); kept != statements.end()) return kept->second.get();
    sqlite3_stmt* statement = nullptr;
    // A failure throws before anything is stored, so the map holds only statements that compiled.
    Check(sqlite3_prepare_v2(connection.get(), sql.data(), int(sql.size()), &statement, nullptr));
    statements[std::string(sql)].reset(statement);
    return statement;
}

// When several open a new file at once, SQLite refuses this switch at once instead of waiting.
void Sqlite::UseWriteAheadLog() {
    const auto deadline = std::chrono::steady_clock::now() + patience;
    while (true) {
        try {
            Run("PRAGMA journal_mode = WAL");
            return;
        } catch (const SqlError& error) {
            if (!error.busy || std::chrono::steady_clock::now() > deadline) throw;
            std::this_thread::sleep_for(1ms);
        }
    }
}

void Sqlite::Check(int code) const {
    if (code == SQLITE_OK) return;
    // The connection's message is more exact, but fits only if the connection itself reported this
    // code. The SQLITE_RANGE from Execution is our own, and gets the general text.
    const bool explained = sqlite3_errcode(connection.get()) == code;
    const bool unreadable = explained && sqlite3_extended_errcode(connection.get()) == SQLITE_IOERR_READ;
    throw SqlError(explained ? sqlite3_errmsg(connection.get()) : sqlite3_errstr(code), code == SQLITE_BUSY,
                   code == SQLITE_NOTADB || code == SQLITE_CORRUPT || unreadable);
}

// Statements are declared after the connection and therefore destroyed before it; sqlite3_close
// would refuse while one is left.
void Sqlite::Release::operator()(sqlite3* connection) const {
    sqlite3_close(connection);
}

void Sqlite::Release::operator()(sqlite3_stmt* statement) const {
    sqlite3_finalize(statement);
}

// Nested ones can share one savepoint name, because SQLite takes the latest of that name.
Sqlite::Transaction::Transaction(Sqlite& database) : database(database), inner(database.InTransaction()) {
    database.Run(inner ? "SAVEPOINT nested" : "BEGIN IMMEDIATE");
}

Sqlite::Transaction::~Transaction() {
    // The result below goes unchecked, since throwing from a destructor would end the program.
    // ROLLBACK TO keeps the savepoint itself, hence the RELEASE after it.
    if (committed) return;
    // Some failures have rolled everything back already, so this one may fail too.
    sqlite3_exec(database.connection.get(), inner ? "ROLLBACK TO nested; RELEASE nested" : "ROLLBACK", nullptr, nullptr, nullptr);
}

void Sqlite::Transaction::Commit() {
    database.Run(inner ? "RELEASE nested" : "COMMIT");
    // Set only after success: if COMMIT throws, the destructor still rolls back.
    committed = true;
}

}
