// What the operations of RealmDatabase share. Nobody else needs it, but tools and tests.
#pragma once
#include "engine/storage/Sqlite.h"
#include <mutex>

namespace app {

// The local database for one call. It borrows the thread's connection, which is opened and upgraded on first use, or throws.
// Where there is no room even for that, as on a full disk, the call gets a connection of its own that only reads.
class DatabaseHandle {
public:
    static std::filesystem::path File();
    static void CloseThreadConnection();
    // Blocks until all that was committed before outlasts a power cut.
    static bool Sync();
    // At the app's start, before anybody uses the database: a damaged page would fail the same operations for good. A new file
    // takes the damaged one's place, with all that can still be read of it; the rest may come back from the back end.
    static void MendDamagedFile();
    // Whether a damaged file lies beside the one that took its place.
    static bool WasDamaged();
    static void DeleteDamagedFile();

    DatabaseHandle();
    engine::Sqlite& operator*() const { return *connection; }
    engine::Sqlite* operator->() const { return connection.get(); }

    [[nodiscard]] engine::Sqlite::Transaction BeginWrite() const { return engine::Sqlite::Transaction(*connection); }
    // A statement in a transaction of its own. Answers whether it changed a record.
    bool Write(std::string_view sql, engine::Sqlite::Arguments arguments) const;

private:
    void ReadWithoutRoom();

    std::unique_lock<std::mutex> turn; // held while only one connection can be open
    std::shared_ptr<engine::Sqlite> connection;
};

// A line for the crash report: these pieces, then the thread's number.
void LeaveBreadcrumb(std::initializer_list<std::string_view> pieces);
// Logs a failure, by default the one that is being caught, behind the given start of the line.
void ReportDatabaseFailure(std::string_view start, std::exception_ptr error = std::current_exception());

}
