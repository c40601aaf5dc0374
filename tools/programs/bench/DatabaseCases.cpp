/*
 * Compares reading and saving text records through the app's database with direct SQLite calls on
 * the same file. The app's side writes the records first, and the bare side then opens the file
 * and keeps its connection and statements for all turns.
 */
#include "app/data/DatabaseHandle.h"
#include "app/data/RealmDatabase.h"
#include "tools/programs/bench/Bench.h"
#include <sqlite3.h>

using namespace app;

namespace bench {

namespace {

// The same file, opened once, with its two statements compiled once.
class BareTexts {
public:
    BareTexts() {
        // Without the flag for creating, this opens only a file that exists, and the statements
        // below need its table too. A BareTexts can therefore be made only after the app has saved
        // something.
        sqlite3_open_v2(DatabaseHandle::File().c_str(), &database, SQLITE_OPEN_READWRITE | SQLITE_OPEN_NOMUTEX, nullptr);
        sqlite3_busy_timeout(database, 1000); // a worker of ours still brings the log into the file
        sqlite3_exec(database, "PRAGMA synchronous = FULL", nullptr, nullptr, nullptr);
        select = Compile("SELECT data FROM StringPersistedData WHERE _id = ?");
        upsert = Compile("INSERT INTO StringPersistedData (_id, data) VALUES (?1, ?2) ON CONFLICT DO UPDATE SET data = ?2");
    }
    ~BareTexts() {
        // The statements go first, since sqlite3_close refuses to close a connection that still
        // has some.
        sqlite3_finalize(select);
        sqlite3_finalize(upsert);
        sqlite3_close(database);
    }

    std::string Read(const std::string& key) {
        Bind(select, 1, key);
        Expect(sqlite3_step(select), SQLITE_ROW);
        // The text belongs to SQLite and is valid only until the statement is reset, so it is
        // copied before that.
        std::string text = reinterpret_cast<const char*>(sqlite3_column_text(select, 0));
        sqlite3_reset(select);
        return text;
    }

    void Save(const std::string& key, const std::string& text) {
        Bind(upsert, 1, key);
        Bind(upsert, 2, text);
        Expect(sqlite3_step(upsert), SQLITE_DONE);
        sqlite3_reset(upsert);
    }

private:
    sqlite3_stmt* Compile(const char* sql) {
        sqlite3_stmt* statement = nullptr;
        Expect(sqlite3_prepare_v2(database, sql, -1, &statement, nullptr), SQLITE_OK);
        return statement;
    }
    static void Bind(sqlite3_stmt* statement, int place, const std::string& text) {
        // SQLITE_STATIC makes SQLite keep the pointer instead of a copy. The string must outlive
        // the step, which holds here because the callers bind and step within one call.
        sqlite3_bind_text(statement, place, text.data(), int(text.size()), SQLITE_STATIC);
    }
    void Expect(int code, int wanted) const {
        if (code != wanted) throw std::runtime_error(sqlite3_errmsg(database));
    }

    sqlite3* database = nullptr;
    sqlite3_stmt* select = nullptr;
    sqlite3_stmt* upsert = nullptr;
};

}

void DatabaseCases(Bench& bench) {
    const std::string text(200, 'x');
    std::vector<std::string> keys;
    for (int number = 0; number < 20; ++number) keys.push_back("User_" + std::to_string(number));
    for (const std::string& key : keys) RealmDatabase::SaveString(key, text);
    BareTexts bare;

    // Turns either reader into work that goes through all 20 keys, so one measured time stands for
    // 20 reads. The keys are held by reference and must outlive the work.
    const auto reading = [&](auto read) {
        return [&keys, read] {
            for (const std::string& key : keys) Use(read(key).data());
        };
    };
    bench.Compare("database: reading a text record", 2.5,
                  reading([](auto& key) { return RealmDatabase::ReadString(key).Or(""); }),
                  reading([&](auto& key) { return bare.Read(key); }));

    int version = 0; // an unchanged value would never reach the disk
    // The sides write to different keys but share the counter, so the text differs from turn to
    // turn: ours ends in 1, 3, 5 and the bare one in 2, 4, 6.
    bench.Compare(
        "database: writing a text record", 2.5, [&] { RealmDatabase::SaveString(keys[0], text + std::to_string(++version)); },
        [&] { bare.Save(keys[1], text + std::to_string(++version)); });
}

}
