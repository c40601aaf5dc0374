#include "app/data/DatabaseHandle.h"
#include "app/crash/CrashlyticsHelper.h"
#include "app/data/DatabaseSalvage.h"
#include "app/data/DatabaseSchema.h"
#include "common/Exception.h"
#include "common/log/DebugTarv.h"
#include "engine/flow/Threads.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include <atomic>
#include <fcntl.h>
#include <unistd.h>

using namespace common;
using namespace engine;

namespace app {

namespace {

// Static objects still save after the main thread's own variables have gone.
thread_local bool threadIsEnding = false;

struct ThreadConnection {
    ~ThreadConnection() { threadIsEnding = true; }
    std::string dataFolder;
    std::shared_ptr<Sqlite> connection;
};
thread_local ThreadConnection kept;

constexpr const char* parts[] = {"", "-wal", "-shm"}; // the endings of a database's files

std::string DamagedFile() {
    return DatabaseHandle::File().native() + ".damaged";
}

std::mutex readingAlone;
thread_local std::weak_ptr<Sqlite> reader; // a call inside another would have to wait for itself, so it shares this

// What was never stored reads as missing, not as a failure: the new tables lie in memory, and take no writes either.
std::shared_ptr<Sqlite> OpenWithoutRoom() {
    auto database = std::make_shared<Sqlite>(Sqlite::ReadingAlone(DatabaseHandle::File()));
    if (database->First("SELECT 1 FROM sqlite_master")) return database;
    database = std::make_shared<Sqlite>(":memory:");
    DatabaseSchema::Upgrade(*database);
    database->Run("PRAGMA query_only = ON");
    return database;
}

std::string SalvagedFile() {
    return DatabaseHandle::File().native() + ".salvaged";
}

// The damaged file's log goes before the new file comes, which it would spoil.
void Replace() {
    for (const char* part : parts) {
        std::error_code absent;
        std::filesystem::rename(DatabaseHandle::File().native() + part, DamagedFile() + part, absent);
    }
    std::filesystem::rename(SalvagedFile(), DatabaseHandle::File());
}

std::string LogFile() {
    return DatabaseHandle::File().native() + "-wal";
}

// Without a log all of it lies in the file, which was synced then.
bool SyncLog(const std::string& log) {
    return SyncFiles({log}) || !std::filesystem::exists(log);
}

// So that a child's progress is still saved when others have filled the disk.
void KeepRoomFor(const std::string& log) {
    constexpr int bytes = 256 * 1024;
    const int file = open(log.c_str(), O_WRONLY | O_CLOEXEC);
    if (file < 0) return;
    fallocate(file, FALLOC_FL_KEEP_SIZE, 0, bytes);
    close(file);
}

// One round serves all commits before it.
void SettleSoon() {
    static std::atomic<bool> roundComes = false;
    if (roundComes.exchange(true)) return;
    StartOnWorker([file = DatabaseHandle::File(), log = LogFile()] {
        static std::mutex others;
        const std::lock_guard turn(others);
        roundComes = false;
        SyncLog(log);
        try {
            Sqlite::EmptyLog(file);
        } catch (const SqlError&) { // the next commit or start tries again
        }
        KeepRoomFor(log);
    });
}

int ThreadNumber() {
    static std::atomic<int> count = 0;
    thread_local const int number = ++count;
    return number;
}

}

std::filesystem::path DatabaseHandle::File() {
    return PrivateFolder() / "records.db";
}

void DatabaseHandle::CloseThreadConnection() {
    if (!threadIsEnding) kept.connection.reset();
}

bool DatabaseHandle::Sync() {
    return SyncLog(LogFile());
}

void DatabaseHandle::MendDamagedFile() {
    if (!exists(File()) && std::filesystem::exists(SalvagedFile())) Replace(); // the run before was killed between the two
    try {
        const std::string found = DatabaseHandle()->First("PRAGMA integrity_check(1)")->Text(0).value_or("");
        if (found == "ok") return SettleSoon(); // a run that was killed has left its log; the thread keeps this connection
        throw SqlError(found, false, true);
    } catch (const std::exception& failure) {
        const auto* error = dynamic_cast<const SqlError*>(&failure);
        if (!error || !error->damaged) return; // each operation will tell
        ReportDatabaseFailure("[MendDamagedFile] ");
    }
    CloseThreadConnection();
    try {
        SalvageDatabase(File(), SalvagedFile());
        Replace();
    } catch (const std::exception&) {
        ReportDatabaseFailure("[MendDamagedFile] the next start tries again. ");
    }
}

bool DatabaseHandle::WasDamaged() {
    return std::filesystem::exists(DamagedFile());
}

void DatabaseHandle::DeleteDamagedFile() {
    for (const char* part : parts) {
        std::error_code absent;
        std::filesystem::remove(DamagedFile() + part, absent);
    }
}

DatabaseHandle::DatabaseHandle() {
    const std::filesystem::path dataFolder = DataFolder();
    if (!threadIsEnding && kept.connection && kept.dataFolder == dataFolder.native()) {
        connection = kept.connection;
        return;
    }
    if ((connection = reader.lock())) return;
    std::vector<DatabaseSchema::FailedStep> failedSteps;
    try {
        connection = std::make_shared<Sqlite>(File());
        failedSteps = DatabaseSchema::Upgrade(*connection);
        connection->LeaveSyncTo(SettleSoon);
    } catch (const SqlError& error) {
        connection = nullptr; // or it would be in the way
        if (error.busy || error.damaged) throw;
        ReadWithoutRoom();
        return;
    }
    if (!threadIsEnding) {
        kept.dataFolder = dataFolder.native();
        kept.connection = connection;
    }
    // Only now, because a listener of the log may use the database.
    for (const auto& [name, error] : failedSteps) ReportDatabaseFailure("[" + name + "] ", error);
}

void DatabaseHandle::ReadWithoutRoom() {
    turn = std::unique_lock(readingAlone);
    reader = connection = OpenWithoutRoom();
}

bool DatabaseHandle::Write(std::string_view sql, Sqlite::Arguments arguments) const {
    auto transaction = BeginWrite();
    const int changed = connection->Run(sql, arguments);
    transaction.Commit();
    return changed > 0;
}

void LeaveBreadcrumb(std::initializer_list<std::string_view> pieces) {
    std::string line;
    line.reserve(128);
    for (const std::string_view piece : pieces) line += piece;
    line += " thread:";
    line += std::to_string(ThreadNumber());
    CrashlyticsHelper::LogCustomKey("RealmDB", line);
}

void ReportDatabaseFailure(std::string_view start, std::exception_ptr error) {
    const Exception failure = Exception::From(error);
    DebugTarv::LogErrorFormat(DebugTag::Critical, "{0}Exception message = {1}; StackTrace = {2}", start, failure.Message(),
                              failure.StackTrace());
    if (!failure.inner) return;
    const Exception inner = Exception::From(failure.inner);
    DebugTarv::LogErrorFormat(DebugTag::Critical, "InnerException message = {0}; InnerException {1}.  StackTrace = {2}",
                              inner.Message(), inner.ToString(), inner.StackTrace());
}

}
