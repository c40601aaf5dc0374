/*
 * Copies rows from an old id to a new one. The child's record and the difficulties each take one
 * SQL statement on a worker thread, and an exception there is logged and answered with false.
 * Saves are copied one by one through SaveWebGlGameData, which compares their times.
 */
#include "app/data/DataMigration.h"
#include "app/data/DatabaseHandle.h"
#include "app/data/RealmDatabase.h"
#include "common/log/DebugTarv.h"
#include "engine/flow/Threads.h"

using namespace common;
using namespace engine;

namespace app::RealmDatabase::DataMigration {

namespace {

// The texts are literals, so the pointers stay valid while the coroutine waits. In the statement,
// the first placeholder takes the new id and the second the old one.
Task<bool> CopyRecord(const char* operation, const char* copy, std::optional<int> oldUserId, std::int64_t newUserId) {
    if (!oldUserId || *oldUserId < 0) co_return false;
    try {
        co_return co_await OnWorker([=] { return DatabaseHandle().Write(copy, {newUserId, oldUserId}); });
    } catch (const std::exception& failure) {
        DebugTarv::LogErrorFormat(DebugTag::Critical, "[RealmDatabase.DataMigration.{0}] {1}", operation, failure.what());
    }
    co_return false;
}

bool CopySaves(const std::string& oldPrefix, const std::string& newPrefix) {
    // instr compares literally. LIKE would take the "_" of a prefix for any character and ignore
    // the case of Latin letters. Saves with empty or NULL data are left out.
    const std::vector<SqlRow> saves = DatabaseHandle()->All(
        "SELECT _id, data, timeStampSeconds FROM WebGlGamePersistedData WHERE instr(_id, ?) = 1 AND data <> ''", {oldPrefix});
    bool copied = false;
    for (const SqlRow& save : saves) {
        // Only the leading id is exchanged: from "7_" to "900_", "7_game7" becomes "900_game7".
        const std::string newId = newPrefix + save.Text(0).value().substr(oldPrefix.size());
        copied |= SaveWebGlGameData(newId, save.Text(1), save.Integer(2).value_or(0), Overwrite::UnlessNewer);
    }
    return copied;
}

}

Task<bool> MigrateChildSave(std::optional<int> oldUserId, std::int64_t newUserId) {
    return CopyRecord("MigrateChildSave",
                      "INSERT INTO UidUserPersistedData (_id, name, gender, ageCategory, tags, birthDate, totalGamesDifficulty) "
                      "SELECT ?, name, gender, ageCategory, tags, birthDate, totalGamesDifficulty "
                      "FROM UserChildPersistedData WHERE _id = ?",
                      oldUserId, newUserId);
}

Task<bool> MigrateGameDifficulties(std::optional<int> oldUserId, std::int64_t newUserId) {
    return CopyRecord("MigrateGameDifficulties",
                      "INSERT INTO DifficultyOfGamesPersistedDataUid (uid, data) "
                      "SELECT ?, data FROM DifficultyOfGamesPersistedData WHERE childId = ?",
                      oldUserId, newUserId);
}

Task<bool> MigrateGameData(std::optional<std::string> oldUserId, std::string newUserId) {
    if (IsNullOrEmpty(oldUserId) || newUserId.empty()) co_return false;
    // Both copies run before the answers are combined; a direct || would skip the local saves once
    // a server save was copied.
    const bool serverCopies = CopySaves("server_" + *oldUserId + "_", "server_" + newUserId + "_");
    const bool localCopies = CopySaves(*oldUserId + "_", newUserId + "_");
    co_return serverCopies || localCopies;
}

}
