// Keeps the whole bundle of static content in a file, which is good for one hash of that content.
// Only its test uses it today.
#pragma once
#include "app/wire/GameStatic.h"

namespace app::CachedStaticDataHelper {

void Save(const std::string& hash, std::string_view serializedStaticData);
// None if the file belongs to another hash, or cannot be read.
std::optional<GameStatic> Load(const std::string& hash);

// "empty" while there is no file.
std::string GetCachedHash();
void SaveHash(const std::string& hash);
std::string GetFilePath();

}
