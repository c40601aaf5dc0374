// The preferences of web pages and the catalog, kept in the local database. Any thread may call.
// Pages choose the keys, so the app's own are refused: they load as empty and cannot be saved. `ownKeys` lists them.
#pragma once
#include "engine/base/Result.h"

namespace app::PlayerPrefsHelper {

// In bytes: what one preference may hold, and the database before no more of them fits in.
inline constexpr std::size_t largestPreference = 1 << 20, largestDatabase = 32 << 20;

// Empty if there is none. A text that an earlier version left in the engine's preferences moves into the database.
engine::Result<std::string> LoadPrefs(std::string_view key);
// Refused if there is no room for it; what is stored stays. Refused, too, if the latest load of this key has failed: a page takes
// that for "nothing there", and would write over what is.
bool SavePrefs(std::string_view key, std::optional<std::string_view> value);
// The stored integer in digits; empty if there is none.
engine::Result<std::string> LoadIntPrefs(std::string_view key);
// Empties the engine's preferences, not the database.
void DeleteAllPlayerPrefs();

}
