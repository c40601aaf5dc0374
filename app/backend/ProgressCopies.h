// Each of a family's devices has a copy of a game's progress, and the server has one. Beside ours lies which of the server's
// copies it has grown from. So when the two meet, the later of them is known, whatever any clock said; and where both have gone
// on, they are merged from there (ProgressMerge.h).
#pragma once
#include "app/data/RealmDatabase.h"
#include "app/wire/AppModels.h"

namespace app::ProgressCopies {

using Copy = RealmDatabase::WebGlGameSave;

std::string KeyOf(std::int64_t accountId, const std::string& gameId);

// The device's copy; empty if there is none.
engine::Result<Copy> Read(const std::string& key);

// Keeps what a game has reached. `grownFrom` is what it had from here last: another device's may have come in since.
bool Keep(const std::string& key, const std::string& progress, const std::optional<std::string>& grownFrom);
// Call this whenever the server's copy was read; it is empty if there is none. It brings the device's copy up to date, and
// answers what is to be sent to the server now, if anything. `unkept` is progress that the device had no room to store.
std::optional<std::string> Meet(const std::string& key, const GameProgressResponse& server,
                                const std::optional<std::string>& unkept = std::nullopt);

// Sends the progress of all games that the server is not known to have.
void SendWhatWaits(std::int64_t accountId, bool isSecondLook = false);

}
