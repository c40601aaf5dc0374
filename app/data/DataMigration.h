// Copies what a child had under its id of the older account scheme to the signed-in user's id. The old records stay.
#pragma once
#include "engine/flow/Task.h"
#include <cstdint>
#include <string>

// Each answers whether it copied anything.
namespace app::RealmDatabase::DataMigration {

// A record that the user has already is kept, and logged as a failure.
engine::Task<bool> MigrateChildSave(std::optional<int> oldUserId, std::int64_t newUserId);
engine::Task<bool> MigrateGameDifficulties(std::optional<int> oldUserId, std::int64_t newUserId);
// A save that the user has already is kept if it is newer. Done when it returns; fails if the old saves cannot be listed.
engine::Task<bool> MigrateGameData(std::optional<std::string> oldUserId, std::string newUserId);

}
