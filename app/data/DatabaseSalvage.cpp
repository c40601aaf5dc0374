#include "app/data/DatabaseSalvage.h"
#include "app/data/DatabaseSchema.h"
#include "engine/base/Strings.h"
#include "engine/storage/Files.h"
#include <set>

using namespace engine;

namespace app {

namespace {

// Or a file that was cut short would not be opened.
constexpr std::string_view readAllTheSame = "PRAGMA writable_schema = ON";

// Reads from both ends of the table, up to the damage on either side. The search for the next row trusts their order, which the
// damage may have broken. So "+rowid" compares once more, without the search, and no row comes twice.
std::set<std::int64_t> ReadableRows(Sqlite& database, const std::string& table, const std::string& key) {
    const struct {
        const char* next;
        std::int64_t end;
    } directions[] = {{"SELECT min(rowid) FROM damaged.{0} WHERE rowid > ?1 AND +rowid > ?1", INT64_MIN},
                      {"SELECT max(rowid) FROM damaged.{0} WHERE rowid < ?1 AND +rowid < ?1", INT64_MAX}};
    std::set<std::int64_t> rows;
    for (const auto& [next, end] : directions) {
        const std::string sql = Format(next, table);
        try {
            std::optional<std::int64_t> row = end;
            while ((row = database.First(sql, {row})->Integer(0))) rows.insert(*row);
        } catch (const SqlError&) {
        }
    }
    // The key's index has pages of its own, and so knows what lies between two damaged ones of the table.
    for (const char* order : {"ASC", "DESC"}) {
        const std::string sql = Format("SELECT rowid FROM damaged.{0} ORDER BY {1} {2} LIMIT 1 OFFSET ?", table, key, order);
        try {
            for (std::int64_t count = 0; const std::optional<SqlRow> row = database.First(sql, {count}); ++count)
                rows.insert(row->Integer(0).value());
        } catch (const SqlError&) {
        }
    }
    return rows;
}

void SalvageTable(Sqlite& database, const std::string& table) {
    std::vector<std::string> columns;
    for (const SqlRow& column : database.All("SELECT name FROM pragma_table_info(?, 'damaged')", {table}))
        columns.push_back(column.Text(0).value_or(""));
    if (columns.empty()) return;
    const std::string copy =
        Format("INSERT OR IGNORE INTO main.{0} ({1}) SELECT {1} FROM damaged.{0} WHERE rowid = ?", table, Join(columns, ", "));
    for (const std::int64_t row : ReadableRows(database, table, columns.front())) {
        try {
            database.Run(copy, {row});
        } catch (const SqlError& error) {
            if (!error.damaged) throw;
        }
    }
}

bool ListsItsTables(const std::filesystem::path& file) {
    Sqlite database(":memory:");
    try {
        database.Run(readAllTheSame);
        database.Run("ATTACH ? AS damaged", {file.native()});
        const auto lists = [&](const std::string& table) {
            return database.First("SELECT 1 FROM damaged.sqlite_master WHERE name = ?", {table}).has_value();
        };
        return std::ranges::all_of(DatabaseSchema::TableNames(), lists);
    } catch (const SqlError&) {
        return false;
    }
}

// The list lies in the first page, and says in every file that the tables begin at the same places.
void CopyWithListOf(const std::filesystem::path& fresh, const std::filesystem::path& damaged, const std::filesystem::path& copy) {
    std::string page = ReadFile(fresh).Or("").substr(0, 4096);
    page.replace(28, 4, 4, '\0'); // the number of pages: the file's size tells
    const Result<std::string> content = ReadFile(damaged);
    if (!content) throw std::runtime_error(content.Why());
    const Result<> written = WriteFile(copy, page + content->substr(std::min(page.size(), content->size())));
    if (!written) throw std::runtime_error(written.Why());
}

void FillFrom(const std::filesystem::path& damaged, Sqlite& database) {
    database.Run(readAllTheSame);
    database.Run("ATTACH ? AS damaged", {damaged.native()});
    for (const std::string& table : DatabaseSchema::TableNames()) SalvageTable(database, table);
}

}

void SalvageDatabase(const std::filesystem::path& damaged, const std::filesystem::path& into) {
    const std::filesystem::path copy = into.native() + ".copy";
    std::filesystem::remove(into);
    try {
        {
            Sqlite database(into);
            // One damaged row would spoil a transaction of all, and a sync for each would take long.
            database.Run("PRAGMA synchronous = OFF");
            database.Run("PRAGMA journal_mode = MEMORY"); // on a full disk, closing a log fails unheard
            DatabaseSchema::Upgrade(database);
            const bool listed = ListsItsTables(damaged);
            if (!listed) CopyWithListOf(into, damaged, copy);
            FillFrom(listed ? damaged : copy, database);
        }
        std::filesystem::remove(copy);
        if (const Result<> safe = SyncFiles({into}); !safe) throw std::runtime_error(safe.Why());
    } catch (...) {
        std::filesystem::remove(copy);
        std::filesystem::remove(into);
        throw;
    }
}

}
