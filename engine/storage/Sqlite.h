// One connection to an SQLite file with a write-ahead log, for one thread at a time.
// Every failure is thrown as SqlError: whoever offers an operation on a database catches it once, at its edge.
#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <variant>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace engine {

struct SqlError : std::runtime_error {
    SqlError(const std::string& message, bool busy, bool damaged = false)
        : runtime_error(message), busy(busy), damaged(damaged) {}
    bool busy;    // another connection was in the way
    bool damaged; // the file is no database any more, or the disk does not give it back
};

// What goes in for a "?". A text is not copied.
struct SqlArgument {
    SqlArgument(std::int64_t number) : value(number) {}
    template <std::convertible_to<std::string_view> Text> SqlArgument(const Text& text) : value(std::string_view(text)) {}
    template <class T> SqlArgument(const std::optional<T>& maybe) {
        if (maybe) value = SqlArgument(*maybe).value;
    }

    std::variant<std::monostate, std::int64_t, std::string_view> value;
};

// A column that is null, or of the other kind, reads as none.
struct SqlRow {
    std::optional<std::string> Text(int column) const;
    std::optional<std::int64_t> Integer(int column) const;

    std::vector<std::variant<std::monostate, std::int64_t, std::string>> columns;
};

class Sqlite {
public:
    using Arguments = std::initializer_list<SqlArgument>;

    // Makes the file if there is none.
    explicit Sqlite(const std::filesystem::path& file);
    // For a full disk. It only reads, and keeps all other connections out: what they would share needs a file of its own.
    static Sqlite ReadingAlone(const std::filesystem::path& file);

    // Each takes one statement, which is compiled once and kept: values belong in the arguments.
    // Run answers how many rows an INSERT, UPDATE or DELETE changed.
    int Run(std::string_view sql, Arguments arguments = {});
    std::optional<SqlRow> First(std::string_view sql, Arguments arguments = {});
    std::vector<SqlRow> All(std::string_view sql, Arguments arguments = {});

    bool InTransaction() const;
    // From now on no commit waits for the disk: it outlasts the program, but a power cut only once the log (FILE-wal) is synced.
    // That is up to whoever is told of each commit, on its thread, and so is keeping the log short.
    void LeaveSyncTo(std::function<void()> told);
    // Brings all that was committed into the file itself, safe on the disk, and empties the log: a damaged log loses what lies in
    // it, and lays old pages over newer ones. Nor is any trace left of overwritten or deleted values. This blocks, but keeps no
    // other connection waiting, and gives up after a second if one still reads in the log.
    static void EmptyLog(const std::filesystem::path& file);

    // Takes the write lock at once, and is rolled back unless it is committed. One inside another lasts only if that does.
    class Transaction {
    public:
        explicit Transaction(Sqlite& database);
        Transaction(const Transaction&) = delete;
        ~Transaction();
        void Commit();

    private:
        Sqlite& database;
        const bool inner;
        bool committed = false;
    };

private:
    Sqlite() = default;

    struct Release {
        void operator()(sqlite3* connection) const;
        void operator()(sqlite3_stmt* statement) const;
    };
    class Execution;

    void Open(const std::filesystem::path& file);
    sqlite3_stmt* Compiled(std::string_view sql);
    void UseWriteAheadLog();
    void Check(int code) const;

    std::unique_ptr<std::function<void()>> committed;
    std::unique_ptr<sqlite3, Release> connection;
    std::map<std::string, std::unique_ptr<sqlite3_stmt, Release>, std::less<>> statements;
};

}
