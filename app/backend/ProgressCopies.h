// Each of a family's devices has a copy of a game's progress, and the server has one. Beside ours lies which of the server's
// copies it has grown from. So when the two meet, the later of them is known, whatever any clock said. Only where both have gone
// on are they compared: the one that is further on stays, and the other is set aside.
#pragma once
#include "app/data/RealmDatabase.h"

namespace app::ProgressCopies {

using Copy = RealmDatabase::WebGlGameSave;

std::string KeyOf(std::int64_t accountId, const std::string& gameId);

// How many more numbers are higher in the first, lists longer and entries there at all; below 0 if in the second.
// A fraction decides where these are even. 0 if neither is further on, or if they are no JSON.
double Lead(const std::string& one, const std::string& other);
// For what only ever grows: the higher levels, and all that either has.
std::string LaidTogether(const std::string& one, const std::string& other);

// The device's copy; empty if there is none.
engine::Result<Copy> Read(const std::string& key);
// The keys that begin so and hold what the server is not known to have.
std::vector<std::string> Unsent(const std::string& prefix);

// Keeps what a game has reached. `grownFrom` is what it had from here last: if another copy has come since, the two are compared.
bool Keep(const std::string& key, const std::string& progress, const std::optional<std::string>& grownFrom);
// To be told whenever the server's copy has been looked at; it is empty if there is none. Puts the device's in order, and answers
// what the server is to get now, if anything. `unkept` is what the device had no room for.
std::optional<std::string> Meet(const std::string& key, const std::string& server,
                                const std::optional<std::string>& unkept = std::nullopt);

}
